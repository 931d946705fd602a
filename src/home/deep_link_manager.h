#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/singleton.h"
#include "wire/social/share_link.h"

namespace engine {
struct OpenedLink;
}

namespace game {

// The one owner of the links that open the application. It keeps the last one until there is a
// player to offer its invite to.
class DeepLinkManager : public Singleton<DeepLinkManager> {
 public:
  void Initialize();
  // Keeps what a link carries. A text that is no such thing changes nothing.
  void SaveMessage(std::string_view msg);
  // Acts on the kept link, once.
  void ProcessPendingMessage();

 private:
  void OnLinkOpened(const OpenedLink& link);
  // False when the invite is not meant for this player.
  bool OfferGame(const wire::DeepLinkPayload& link);
  bool OfferClub(const wire::DeepLinkPayload& link);

  std::optional<wire::DeepLinkPayload> pendingPayload_;
  std::string linkID_;
  bool isToastAlreadyShown_ = false;
};

}  // namespace game
