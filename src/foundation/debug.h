#pragma once

namespace game {

// Messages for developers. A release says nothing: what stands in them is neither shown nor kept.
class Debug {
 public:
  template <class... Parts>
  static void Log(const Parts&...) {}
  template <class... Parts>
  static void LogWarning(const Parts&...) {}
  template <class... Parts>
  static void LogError(const Parts&...) {}
  template <class... Parts>
  static void LogEngine(const Parts&...) {}
  template <class... Parts>
  static void LogFormat(const Parts&...) {}
};

}  // namespace game
