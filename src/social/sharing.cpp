/*
 * Turns the player's current table, club or own profile into an invitation, and then into a text
 * with a link. A caller first asks MakeInvitation, which gives none when there is no table or club
 * to name, and passes the result to MakeLink with a callback. MakeLink picks the way to a link by
 * the player's dynamicLinkMode. Whichever way it goes, an empty url tells the callback that there
 * is no link, and the text then doesn't speak of one.
 */
#include "social/sharing.h"

#include "account/user_data.h"
#include "engine/phone.h"
#include "engine/phone/deep_links.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/mobile_backend.h"
#include "engine/settings.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"
#include "social/club_manager.h"
#include "table/game_manager.h"

namespace game::sharing {
namespace {

// Seconds, added to the Unix time: a payload made at 10000 expires at 13600.
constexpr int kLifetime = 3600;
constexpr int kAndroidVersion = 31;

wire::DeepLinkPayload FromPlayer(wire::DeepLinkType type) {
  const UserData& user = CurrentUser();
  return {.expiry = YRTime::UnixTimeNow() + kLifetime,
          .fbid = user.fbid,
          .avatarId = user.GetAvatarId(),
          .userID = user.id,
          .name = user.name,
          .senderID = user.id,
          .type = type};
}

// Needs both halves of the running game: the configuration gives cost, mode and types, the data
// gives the room's id.
std::optional<Invitation> ToTable() {
  const GameManager& games = The<GameManager>();
  if (!games.gameConfiguration || !games.gameData) return {};
  const rules::GameConfiguration& game = *games.gameConfiguration;
  std::string room = games.gameData->roomId;
  Invitation invitation{.payload = FromPlayer(wire::DeepLinkType::GameInvite)};
  invitation.payload.roomCost = game.roomCost;
  invitation.payload.gameMode = game.gameMode;
  invitation.payload.gameType = game.gameType;
  invitation.payload.roomType = game.roomType;
  invitation.payload.roomId = room;
  bool isTeam = game.gameMode == wire::GameMode::Teamup;
  // The text and the name of its placeholder change together, since the room's id is filled in by
  // that name.
  invitation.message =
      Localized(isTeam ? "JOIN_MY_TEAM" : "JOIN_MY_TABLE", isTeam ? "TEAM_ID" : "ROOM_ID", room);
  return invitation;
}

// The badge comes from the club manager and the code from the user's own data, so both must be
// loaded. An empty code counts as no club.
std::optional<Invitation> ToClub() {
  const UserData& user = CurrentUser();
  const auto& club = The<ClubManager>().clubData;
  if (!club || !user.clubData || user.clubData->clubCode.empty()) return {};
  Invitation invitation{.message = user.name + " " + Localized("INVITE_CLUB"),
                        .payload = FromPlayer(wire::DeepLinkType::ClubInvite)};
  // FromPlayer has filled this in. A club invitation goes out without it and names its sender by
  // userID and senderID.
  invitation.payload.fbid.SetNull();
  invitation.payload.badgeID = club->badgeID;
  invitation.payload.clubCode = user.clubData->clubCode;
  return invitation;
}

}  // namespace

// A type other than these two, None included, goes out as Referral, whatever was asked for.
std::optional<Invitation> MakeInvitation(wire::DeepLinkType type) {
  if (type == wire::DeepLinkType::GameInvite) return ToTable();
  if (type == wire::DeepLinkType::ClubInvite) return ToClub();
  std::string game = ThePhone().device->AppName();
  return Invitation{.message = Localized("COME_PLAY", "GAME_NAME", game),
                    .payload = FromPlayer(wire::DeepLinkType::Referral)};
}

void MakeLink(Target& owner, const Invitation& invitation, Share share) {
  Phone& phone = ThePhone();
  // Holds its own copy of the text and the callback, because a link may arrive when the caller's
  // invitation is gone.
  auto hand = [message = invitation.message, share = std::move(share)](const std::string& url) {
    share(url.empty() ? message : message + Localized("CLICK_LINK"), url);
  };
  using settings::Get;
  switch (CurrentUser().dynamicLinkMode) {
    case 0:
      return phone.backend->MakeShortLink(
          {.longLink = wire::WriteShareLink(Get("invite_address"), invitation.payload),
           .domainPrefix = Get("invite_domain_prefix"),
           .androidPackage = Get("app_identifier"),
           .androidMinimumVersion = kAndroidVersion,
           .iphoneBundle = Get("invite_iphone_bundle"),
           .iphoneScheme = Get("invite_iphone_scheme"),
           .iphoneMinimumVersion = Get("invite_iphone_minimum_version"),
           .iphoneStoreId = Get("apple_id")},
          {owner, hand});
    case 1:
      return phone.deepLinks->MakeShortUrl(
          {{"PY", wire::WriteShareText(invitation.payload)}},
          {owner, [hand](const ShortUrl& made) { hand(made.error ? "" : made.url); }});
    default:
      // Calls back before MakeLink returns, so a caller must be ready for the answer by then.
      return hand("");
  }
}

}  // namespace game::sharing
