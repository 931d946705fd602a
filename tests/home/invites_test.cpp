/*
 * Drives the game through a simulated phone and checks how it treats push messages, links, remote
 * flags and tokens that come from outside. A test raises a backend or link event, runs the game so
 * that the managers can react, and then looks at the pending toast, the game configuration, the
 * stored preferences or what was sent. The fixture starts the services and links and answers the
 * backend's start before a test body begins. The managers remember what they have already offered,
 * so the order of messages within a test is part of what it checks.
 */
#include <gmock/gmock.h>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "home/deep_link_manager.h"
#include "home/push_messages.h"
#include "lobby/table_manager.h"
#include "services/mobile_services_manager.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"
#include "tests/support/game/lobby_pages.h"
#include "tests/support/game/player.h"
#include "wire/social/club_join.h"
#include "wire/social/share_link.h"

namespace game {
namespace {

using Data = std::map<std::string, std::string>;

// Push messages and links: what other people can send to this phone.
class InvitesTest : public LoggedIn {
 protected:
  // The order matters: Initialize leaves its callback in the backend's initializing list, at(0)
  // answers it with success, and Run lets the game act on that. LoadingScene is defined empty
  // because a test below needs a scene that is not the lobby.
  InvitesTest() {
    game.world.DefineScene("LoadingScene", [](World&) {});
    services.Initialize();
    links.Initialize();
    phone.backend.initializing.at(0)(true);
    game.Run();
  }

  // openedApp stands for the player having tapped the message, as opposed to it merely arriving
  // while the game runs.
  void Push(const Data& data, bool openedApp = false) {
    phone.backend.Raise(phone.backend.messageReceived, PushMessage{data, openedApp});
    game.Run();
  }
  // The payload travels as text under "PY" and the link's own id beside it under "~id", so one
  // payload can be sent again under another id.
  void OpenLink(const wire::DeepLinkPayload& payload, const std::string& id) {
    LinkData data{{"PY", wire::WriteShareText(payload)}, {"~id", id}};
    phone.deepLinks.Raise(phone.deepLinks.opened, OpenedLink{{}, data});
    game.Run();
  }
  // Whether a toast came up since the last question; it is taken away.
  bool Toast() {
    // Asking uses up the answer: Reload clears what is pending, so a second call without a new
    // message gives false and one case can't leak into the next.
    bool isThere = ToastManager::Instance()->AnyPendingToasts();
    ToastManager::Instance()->Reload();
    return isThere;
  }
  // Takes the green button of the toast that waits.
  void Accept() {
    // The toast needs time to come up before its button can be tapped, and the tap needs time to
    // take effect.
    game.Run(1.5f);
    game.Tap("GameToast(Clone)/content/buttons/greenBtn");
    game.Run(1);
  }
  // Works on a copy and gives it a fresh ID, 101 for the first call, so that a refusal comes from
  // the changed field and not from the message being a repeat. The counter is static and runs on
  // across tests. The key is written after the ID, so changing "ID" itself would win.
  static Data Changed(Data data, const std::string& key, const std::string& value) {
    static int lastId = 100;
    data["ID"] = std::to_string(++lastId);
    data[key] = value;
    return data;
  }

  MobileServicesManager& services = *MobileServicesManager::Instance();
  DeepLinkManager& links = *DeepLinkManager::Instance();
  GameManager& games = *GameManager::Instance();

  // Must stay declared above the payloads below, since members are initialised in declaration
  // order and they read it.
  const int64_t later = YRTime::UnixTimeNow() + 600;
  const Data gamePush{{"ID", "1"},      {"EX", std::to_string(later)},
                      {"GT", "2"},      {"TY", "game-invite"},
                      {"GM", "3"},      {"RT", "1"},
                      {"RC", "500"},    {"RI", "room-1"},
                      {"NM", "Bram"},   {"UI", "user-9"},
                      {"fbid", "fb-1"}, {"AV", "avatar_2"}};
  // "UI" has another role here than in gamePush. There it is the sender, and the player's own
  // "user-1" is refused; here it is the invited player, and the sender is in "SID".
  const Data clubPush{{"ID", "1"},       {"EX", std::to_string(later)},
                      {"UI", "user-1"},  {"TY", "club-invite"},
                      {"NM", "Bram"},    {"CLC", "CLUB2"},
                      {"BID", "3"},      {"SID", "user-9"},
                      {"AV", "avatar_2"}};
  const wire::DeepLinkPayload gameLink{.expiry = later,
                                       .roomCost = 500,
                                       .gameMode = wire::GameMode::Teamup,
                                       .gameType = wire::GameType::Ludo,
                                       .roomType = wire::RoomType::Classic,
                                       .roomId = "room-2",
                                       .userID = "user-9",
                                       .name = "Bram",
                                       .senderID = "user-9",
                                       .type = wire::DeepLinkType::GameInvite};
  const wire::DeepLinkPayload clubLink{.expiry = later,
                                       .userID = "user-9",
                                       .name = "Bram",
                                       .senderID = "user-9",
                                       .badgeID = 3,
                                       .type = wire::DeepLinkType::ClubInvite,
                                       .clubCode = "CLUB2"};
};

// --- Push messages ---

TEST_F(InvitesTest, OnlyInvitesForThisPlayerAreShown) {
  Me().clubMinXPReq = 100;
  struct Case {
    Data data;
    bool isShown;
  };
  // Keeps the room, cost and sender of gamePush, so the three rows that use it differ only in
  // "CLC": empty or the player's own CLUB1 is shown, another club is not.
  Data clubGame = Changed(gamePush, "TY", "club-game-invite");
  // All rows run against the same game, so their order counts: the second gamePush is refused only
  // because the first came before it. An expiry equal to the current time already counts as past.
  // The long "RC" has twenty digits and does not fit in 64 bits, and "3; quit" shows that a number
  // followed by other text is not read as 3.
  for (const auto& [data, isShown] : std::vector<Case>{
           {gamePush, true},
           {gamePush, false},  // the same again
           {Changed(gamePush, "fbid", ""), true},
           {Changed(gamePush, "fbid", "fb-2"), false},
           {Changed(gamePush, "UI", "user-1"), false},
           {Changed(gamePush, "RI", ""), false},
           {Changed(gamePush, "NM", ""), false},
           {Changed(gamePush, "EX", std::to_string(YRTime::UnixTimeNow())), false},
           {Changed(gamePush, "EX", "soon"), false},
           {Changed(gamePush, "RC", "99999999999999999999"), false},
           {Changed(gamePush, "RC", "-5"), false},
           {Changed(gamePush, "GM", "3; quit"), false},
           {Changed(gamePush, "NM", std::string(100'000, 'x')), false},
           {Changed(clubGame, "CLC", ""), true},
           {Changed(clubGame, "CLC", "CLUB1"), true},
           {Changed(clubGame, "CLC", "CLUB2"), false},
           {clubPush, true},
           {clubPush, false},
           {Changed(clubPush, "UI", "user-2"), false},
           {Changed(clubPush, "CLC", "CLUB1"), false},
           {Changed(clubPush, "CLC", ""), false},
           {Changed(clubPush, "BID", ""), false},
       }) {
    Push(data);
    // The cut keeps a failure readable for the row whose name is 100,000 characters long.
    EXPECT_EQ(Toast(), isShown) << testing::PrintToString(data).substr(0, 300);
  }
  // One point more than the player has, so a club invite that is otherwise fine is refused.
  Me().clubMinXPReq = Me().xp + 1;
  Push(Changed(clubPush, "CLC", "CLUB3"));
  EXPECT_FALSE(Toast());
  // Showing or refusing invites must neither send anything nor start a game; that takes the
  // player's acceptance.
  EXPECT_EQ(SentCodes(), "");
  EXPECT_FALSE(games.gameConfiguration);
  // Puts the player in room-1, the room gamePush invites to. The new name brings a new ID, so the
  // refusal is due to the room.
  games.gameConfiguration = std::make_shared<rules::GameConfiguration>();
  games.gameData = std::make_unique<rules::GameData>(games);
  games.gameData->roomId = "room-1";
  Push(Changed(gamePush, "NM", "Ann"));
  EXPECT_FALSE(Toast()) << "the player sits there";
}

TEST_F(InvitesTest, MessagesWaitForTheLobby) {
  game.LoadScene("LoadingScene");
  // Lacks every field but its type, so it can't be used, yet it takes the first place in the queue
  // ahead of the good invite.
  Push({{"TY", "game-invite"}});
  Push(gamePush);
  EXPECT_FALSE(Toast());
  game.LoadScene("HomeScene");
  // One that can't be used holds up those behind it until the next time.
  ProcessPushMessages();
  EXPECT_FALSE(Toast());
  // The first call used up the broken message; this one reaches gamePush.
  ProcessPushMessages();
  EXPECT_TRUE(Toast());
}

TEST_F(InvitesTest, ATappedMessageTellsWhereToGo) {
  TableManager& tables = AddLobbyPages(game);
  // The expiry is "0", long past, and the messages below still take effect: unlike invites, they
  // are not dropped for their age.
  const Data any{{"ID", "1"}, {"EX", "0"}, {"FID", "fb-7"}, {"SCR", "40"}};
  auto with = [&](std::string_view type) {
    Data data = any;
    data["TY"] = type;
    return data;
  };
  // Nothing happens to a player who did not tap, whatever other players call themselves.
  Push(with("club-join-accepted"));
  Push(with("lobby-chat"));
  Push(with("online-status-notif"));
  // Tapped, but the type is unknown. The name another player chose must not be taken for the type.
  Push(Changed(with("other"), "NM", "lobby-chat"), true);
  EXPECT_EQ(tables.activePage, TableManager::PageType::HomePage);
  EXPECT_EQ(services.LobbyChatNotificationOpenedFbid, "");
  EXPECT_EQ(services.openedNotification.first, "");

  Push(with("club-join-accepted"), true);
  EXPECT_EQ(tables.activePage, TableManager::PageType::clubPage);
  Push(with("lobby-chat"), true);
  EXPECT_EQ(services.LobbyChatNotificationOpenedFbid, "fb-7");
  Push(Changed(with("lobby-chat"), "FID", ""), true);
  // The fallback for an empty "FID" is a fixed "1". It is not the message's ID, which Changed has
  // set above 100.
  EXPECT_EQ(services.LobbyChatNotificationOpenedFbid, "1");
  // Not tapped, and still the second part is filled in; the same untapped message above left the
  // first part empty.
  Push(with("online-status-notif"));
  EXPECT_THAT(services.openedNotification.second, testing::ElementsAre("fb-7", "40", ""));
  Push(with("user-joined-notif"));
  // The "40" from "SCR" is not passed on for this type, though the message carries it.
  EXPECT_THAT(services.openedNotification.second, testing::ElementsAre("fb-7", "", ""));
}

TEST_F(InvitesTest, AcceptingAPushedInvite) {
  Push(gamePush);
  // Set as soon as the invite arrives, while the configuration is created only on acceptance.
  EXPECT_TRUE(services.openedThroughGameInviteNotif);
  EXPECT_FALSE(games.gameConfiguration);
  Accept();
  ASSERT_TRUE(games.gameConfiguration);
  EXPECT_EQ(games.gameConfiguration->roomId, "room-1");
  EXPECT_EQ(games.gameConfiguration->roomCost, 500);
  EXPECT_TRUE(games.gameConfiguration->isRemoteGame);
  // No more toasts until the next lobby.
  Push(Changed(gamePush, "RI", "room-3"));
  // Longer than the 1.5 that Accept waits, so a toast that was going to appear would be on screen
  // by now.
  game.Run(2);
  EXPECT_FALSE(game.IsShown("GameToast(Clone)"));

  games.MoveToLobby();
  game.Run();
  // Accepting an invite stopped the toasts, and they have to be resumed before the next one can be
  // tapped.
  ToastManager::Instance()->Resume();
  Push(Changed(Changed(gamePush, "RI", "room-4"), "GT", "3"));
  Accept();
  ASSERT_TRUE(games.gameConfiguration);
  EXPECT_EQ(games.gameConfiguration->gameType, wire::GameType::SnakeAndLadder);

  games.MoveToLobby();
  game.Run();
  // Pushed before Resume this time: an invite that arrives while toasts are held back comes up
  // afterwards.
  Push(clubPush);
  ToastManager::Instance()->Resume();
  Me().clubData = nullptr;
  Accept();
  EXPECT_EQ(Sent<wire::ClubInviteAccept>("CJR").clubCode, "CLUB2");
  // Taken from "SID". "UI" would give user-1, the player.
  EXPECT_EQ(Sent<wire::ClubInviteAccept>("CJR").senderUserID, "user-9");
}

// --- Links ---

TEST_F(InvitesTest, ALinkIsOfferedOnce) {
  OpenLink(gameLink, "link-1");
  EXPECT_TRUE(Toast());
  // The link was offered already, so looking for pending ones again must not bring it back.
  links.ProcessPendingMessage();
  EXPECT_FALSE(Toast());
  OpenLink(gameLink, "link-1");
  EXPECT_FALSE(Toast());
  // The payload is the same and only the id is new, which shows that repeats are recognised by id
  // and not by content.
  OpenLink(gameLink, "link-2");
  Accept();
  ASSERT_TRUE(games.gameConfiguration);
  EXPECT_EQ(games.gameConfiguration->roomId, "room-2");
}

TEST_F(InvitesTest, LinksForOthersAreIgnored) {
  using wire::DeepLinkPayload;
  using Change = void (*)(DeepLinkPayload&);
  int id = 0;
  for (const auto& link : {gameLink, clubLink}) {
    OpenLink(link, "link-" + std::to_string(++id));
    EXPECT_TRUE(Toast());
  }
  // The id stored by the last link that was offered. None of the refused links below may replace
  // it.
  std::string shown = YRPlayerPrefs::GetString(Prefs::DeepLinkId);
  for (auto [link, change] : std::vector<std::pair<DeepLinkPayload, Change>>{
           {gameLink, [](DeepLinkPayload& link) { link.expiry = YRTime::UnixTimeNow(); }},
           {gameLink, [](DeepLinkPayload& link) { link.userID = ""; }},
           {gameLink, [](DeepLinkPayload& link) { link.userID = "user-1"; }},
           {gameLink, [](DeepLinkPayload& link) { link.roomId = ""; }},
           {gameLink, [](DeepLinkPayload& link) { link.name = ""; }},
           {gameLink, [](DeepLinkPayload& link) { link.name = std::string(100'000, 'x'); }},
           {gameLink, [](DeepLinkPayload& link) { link.type = wire::DeepLinkType(77); }},
           {clubLink, [](DeepLinkPayload& link) { link.clubCode = "CLUB1"; }},
           {clubLink, [](DeepLinkPayload& link) { link.userID = "user-1"; }},
       }) {
    // The loop holds copies, so changing one leaves gameLink and clubLink as they are. The nine
    // links get the ids link-3 to link-11, so none is refused as a repeat.
    change(link);
    OpenLink(link, "link-" + std::to_string(++id));
    EXPECT_FALSE(Toast()) << id;
  }
  // Broken JSON, valid JSON that is no object, a field of the wrong kind and bytes that are not
  // UTF-8 must all be dropped without a crash.
  for (const char* text : {"", "{", "[]", "\\u12", "null", "{\"EX\":\"a\"}", "\xff\xfe"}) {
    links.SaveMessage(text);
    EXPECT_FALSE(Toast()) << text;
  }
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::DeepLinkId), shown);
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::DeepLinkReferrer), "");
}

TEST_F(InvitesTest, AnInviteWaitsForItsPlayer) {
  auto payload = RichPayload();
  // Puts the game back to the state before login. The link has to be kept, and is offered once
  // LogIn has restored the player.
  users.userData = nullptr;
  OpenLink(gameLink, "link-1");
  EXPECT_FALSE(Toast());
  LogIn(payload);
  links.ProcessPendingMessage();
  EXPECT_TRUE(Toast());

  // Who invited the player is known before the player is.
  users.userData = nullptr;
  wire::DeepLinkPayload referral = gameLink;
  referral.type = wire::DeepLinkType::Referral;
  OpenLink(referral, "link-2");
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::DeepLinkReferrer), "user-9");
  // A referral stores the referrer but leaves the id of the last offered invite alone.
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::DeepLinkId), "link-1");
}

TEST_F(InvitesTest, ShortLinksCarryTheSame) {
  auto open = [&](const std::string& link) {
    phone.backend.Raise(phone.backend.linkReceived, link);
    game.Run();
  };
  // Empty keys, missing values and a lone percent sign must not break the parser or yield an
  // invite.
  open("https://example.org/invite?a=b&&=&%");
  EXPECT_FALSE(Toast());
  // Here the invite arrives through the backend as one plain text, without the separate id that
  // OpenLink passes.
  open(wire::WriteShareLink("https://example.org/invite", gameLink));
  EXPECT_TRUE(Toast());
  // Only a link of the other service makes room for the next one.
  open(wire::WriteShareLink("https://example.org/invite", gameLink));
  EXPECT_FALSE(Toast());
}

TEST_F(InvitesTest, ALinkLeavesARunningGameOnlyWhenAsked) {
  // Pushed invites also end a tournament between two games.
  games.gameConfiguration = std::make_shared<rules::GameConfiguration>();
  games.gameConfiguration->matchType = wire::MatchType::Tournament;
  Push(gamePush);
  Accept();
  // In a tournament, accepting only opens a question; until it is answered the player stays in the
  // present game.
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("CommonModal"));
  The<ModalManager>().CloseCommonModal();
  EXPECT_NE(games.gameConfiguration->roomId, "room-1");
  // Whoever stays hears of the next ones.
  OpenLink(gameLink, "link-1");
  Accept();
  EXPECT_EQ(games.gameConfiguration->roomId, "room-2");
}

// --- The backend ---

TEST_F(InvitesTest, RemoteFlagsHoldOnceFetched) {
  // Both flags are on, so the result is the same whichever of them is read. Until a fetch succeeds
  // they count as off, even though the backend already has them.
  phone.backend.flags = {{"fb_bypass_prod", true}, {"fb_bypass_dev", true}};
  EXPECT_FALSE(services.ShouldBypassFbAuth());
  phone.backend.fetches.at(0).answer(false);
  game.Run();
  EXPECT_FALSE(services.ShouldBypassFbAuth());
  // The same request is answered again, now with success. A failed fetch leaves the flags off but
  // does not keep a later success from counting.
  phone.backend.fetches.at(0).answer(true);
  game.Run();
  EXPECT_TRUE(services.ShouldBypassFbAuth());
  EXPECT_FALSE(services.GetRemoteConfigBool("other"));
}

TEST_F(InvitesTest, TheBackendStartsOnce) {
  // The fixture has called this once already; the second call must not register another callback.
  services.Initialize();
  EXPECT_EQ(phone.backend.initializing.size(), 1u);
  // Told again that it is there, the game does not hear everything twice.
  phone.backend.initializing[0](true);
  game.Run();
  EXPECT_EQ(phone.backend.fetches.size(), 1u);
  phone.backend.Raise(phone.backend.tokenReceived, std::string("token-1"));
  // An empty token must not overwrite the one already held.
  phone.backend.Raise(phone.backend.tokenReceived, std::string());
  game.Run();
  EXPECT_EQ(services.GetToken(), "token-1");
  EXPECT_EQ(phone.backend.tokenRequests, 1);
}

}  // namespace
}  // namespace game
