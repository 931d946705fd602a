/*
 * Takes the text of a link from opening to action. It comes in either through the opened event,
 * where OnLinkOpened first checks the link's id, or straight from shareTextOpened. Both ways lead
 * to SaveMessage, which parses the text and keeps a single payload for ProcessPendingMessage to
 * turn into a stored referrer or an invite toast. While the loading scene is active the payload
 * only waits, and the lobby calls ProcessPendingMessage again when it starts.
 */
#include "home/deep_link_manager.h"

#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/deep_links.h"
#include "foundation/prefs.h"
#include "foundation/singleton_steps.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "home/invites.h"
#include "services/moments.h"
#include "wire/social/club_roles.h"
#include "wire/social/game_invite.h"

namespace game {

template class Singleton<DeepLinkManager>;

namespace {

// Far more than an invite needs.
constexpr size_t kLongestText = 4096;

const Hearer keep(shareTextOpened,
                  [](std::string_view text) { The<DeepLinkManager>().SaveMessage(text); });

}  // namespace

void DeepLinkManager::Initialize() {
  DeepLinks& links = *ThePhone().deepLinks;
  // Dropping the earlier listener first keeps a second Initialize from handling one link twice.
  links.opened.Ignore(*this);
  links.opened.Listen(*this, [this](const OpenedLink& link) { OnLinkOpened(link); });
  // Comes after Listen, so that a link reported during this call already finds its listener.
  links.Initialize();
}

void DeepLinkManager::OnLinkOpened(const OpenedLink& link) {
  // Cleared before any check: even a link that proves unusable displaces the one that was waiting.
  pendingPayload_.reset();
  isToastAlreadyShown_ = false;
  if (!link.error.empty() || !link.data) return;
  auto text = link.data->find("PY");
  auto id = link.data->find("~id");
  if (text == link.data->end() || id == link.data->end()) return;
  if (id->second.size() > kLongestText) return;
  linkID_ = id->second;
  // The stored id is that of the last link whose offer succeeded. Opening that link again does
  // nothing, while one that was refused or had expired can be tried anew.
  if (linkID_ != YRPlayerPrefs::GetString(Prefs::DeepLinkId)) SaveMessage(text->second);
}

void DeepLinkManager::SaveMessage(std::string_view msg) {
  if (msg.size() > kLongestText) return;
  auto payload = wire::ReadShareText(msg);
  if (!payload) return;
  pendingPayload_ = std::move(payload);
  if (World::Current()->ActiveScene() != "LoadingScene") ProcessPendingMessage();
}

void DeepLinkManager::ProcessPendingMessage() {
  if (isToastAlreadyShown_ || !pendingPayload_ || pendingPayload_->userID.empty()) return;
  const wire::DeepLinkPayload& link = *pendingPayload_;
  // The expiry second itself is already too late: with an expiry of 1000, the link works at 999
  // and not at 1000.
  if (YRTime::UnixTimeNow() >= link.expiry) return;
  bool isReferral = link.type == wire::DeepLinkType::Referral;
  // An invite waits for the player whom it is for.
  if (!isReferral && !The<UserManager>().GetUser()) return;
  // Set before the offer is made, so a refused offer is not repeated for this link. The returns
  // above leave it unset, which lets an invite that came before the player be tried again later.
  isToastAlreadyShown_ = true;

  if (isReferral) return YRPlayerPrefs::SetString(Prefs::DeepLinkReferrer, link.userID);
  if (link.userID == CurrentUser().id) return;
  bool isOffered = link.type == wire::DeepLinkType::GameInvite   ? OfferGame(link)
                   : link.type == wire::DeepLinkType::ClubInvite ? OfferClub(link)
                                                                 : false;
  if (isOffered) YRPlayerPrefs::SetString(Prefs::DeepLinkId, linkID_);
}

bool DeepLinkManager::OfferGame(const wire::DeepLinkPayload& link) {
  if (link.roomId.empty() || link.name.empty()) return false;
  return invites::OfferGame({.roomCost = link.roomCost,
                             .gameMode = link.gameMode,
                             .gameType = link.gameType,
                             .roomType = link.roomType,
                             .roomId = link.roomId,
                             .name = link.name,
                             .avatarId = link.avatarId,
                             .userId = link.userID},
                            invites::Source::Link);
}

bool DeepLinkManager::OfferClub(const wire::DeepLinkPayload& link) {
  return invites::OfferClub({.name = link.name,
                             .senderID = link.senderID,
                             .avatarId = link.avatarId,
                             .userId = link.userID,
                             .clubCode = link.clubCode,
                             .badgeId = link.badgeID});
}

}  // namespace game
