#pragma once

#include <optional>

#include "engine/phone/support_desk.h"
#include "foundation/singleton.h"

namespace game {

// The way to customer support.
class SupportManager : public Singleton<SupportManager> {
 public:
  void Initialize();
  // Whether there is anybody to ask.
  bool CanOpenSupport() const;
  // The questions and answers of the support service. Players whom the server sends there, and
  // devices without the service, get a mail instead.
  void OpenSupport();
  // The next player is somebody else.
  void Reload();

 private:
  // Unknown before Initialize.
  std::optional<bool> hasService_;
  std::optional<SupportDesk::Customer> customer_;
};

}  // namespace game
