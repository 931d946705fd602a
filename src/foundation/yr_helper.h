#pragma once

#include <string>
#include <string_view>

namespace engine {
class Object;
}

namespace game {

using namespace engine;

// Small steps that many screens share.
class YrHelper {
 public:
  // What stands before the first `stopAt`; empty without one.
  static std::string GetUntilOrEmpty(std::string_view text, std::string_view stopAt);
  // A text that is longer than `limit` characters loses its end to three dots.
  static std::string GetTextThreeDotFormat(std::string_view text, int limit);

  // Move by this much.
  static void ChangeLocalPosX(Object& object, float x);
  static void ChangeLocalPosY(Object& object, float y);
  // Move there.
  static void UpdateLocalPosX(Object& object, float x);
  static void UpdateLocalPosY(Object& object, float y);

  // Shows the row of three share buttons below this object.
  static void ShowCorrectThreeBtnView(Object& parent);
};

}  // namespace game
