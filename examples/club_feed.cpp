/*
 * Shows the club screens with made-up data, each under a name that Examples::Find can look up. An
 * example first fills the shared state, which is the current user and the ClubManager, and then
 * opens a page or modal, or places layouts by hand. The feed, the join requests and the coin
 * animation come afterwards as events, because they are meant for a screen that is already open.
 * FillClub is the common ground: most examples start from its club and change what they need.
 */
#include "account/user_manager.h"
#include "clubs/members/club_member_options.h"
#include "clubs/members/club_member_scroll_item.h"
#include "clubs/modals.h"
#include "engine/resources.h"
#include "engine/scroll_view.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "wire/social/club_chat.h"
#include "wire/social/club_donation.h"
#include "wire/social/club_join.h"

namespace examples {
namespace {

using game::CurrentUser;
using game::ModalManager;
using game::The;

// The user id is made from the code, so "O" gives "id-O". ShowMembers relies on this when it opens
// the options for Omar.
wire::MemberData Member(const char* code, const char* name, const char* avatar,
                        wire::ClubMemDesignation role, int points, int donations) {
  return {.userID = std::string("id-") + code,
          .gameCode = code,
          .name = name,
          .Designation = role,
          .ClubPoints = points,
          .Donations = donations,
          .AvatarID = avatar};
}

// The player leads a club.
wire::ClubData& FillClub() {
  using enum wire::ClubMemDesignation;
  // The user's own record of the club and the ClubManager's club are separate objects. Code, name,
  // badge and the leader's role are written to both and have to agree.
  game::UserData& player = CurrentUser();
  player.clubMaxMembers = 50;
  player.clubData = wire::UserClubData{
      .clubCode = "K7PD2", .designation = LEADER, .ClubName = "Midnight Pawns", .BadgeID = 9};
  // Code and avatar are left blank here and, with the id, taken from the current user below, so
  // that this entry is the player's own. It goes first in the member list, which OpenNewClub
  // depends on.
  wire::MemberData self = Member("", player.name.c_str(), "", LEADER, 1'240, 38);
  self.gameCode = player.gameCode;
  self.userID = player.id;
  self.AvatarID = player.avatarId;
  auto& clubs = The<game::ClubManager>();
  clubs.clubData =
      wire::ClubData{.name = "Midnight Pawns",
                     .clubCode = "K7PD2",
                     .type = wire::ClubType::CLOSE,
                     .badgeID = 9,
                     .size = 38,
                     .switchAskGems = true,
                     .switchAskCoins = true,
                     .switchAskDices = true,
                     .ClubMaxCoinReq = 500,
                     .ClubMaxDiceReq = 5,
                     .ClubMaxGemReq = 5,
                     .memberData = {self, Member("M", "Mariam", "avatar_5", COLEADER, 1'105, 52),
                                    Member("O", "Omar", "avatar_12", MEMBER, 870, 24),
                                    Member("S", "Sofia", "avatar_2", MEMBER, 742, 9),
                                    Member("N", "Noah", "avatar_1", MEMBER, 655, 31),
                                    Member("R", "Rosa", "avatar_19", MEMBER, 310, 6)}};
  clubs.onlineCount = 12;
  // A reference to the manager's own club, not a copy: changes made through it, as in OpenNewClub,
  // reach the screens.
  return *clubs.clubData;
}

// Puts a layout into the layer tagged "ModalLayer" of the current world, which must already have
// one. The place is relative to that layer.
engine::Object& Place(const char* layout, engine::Vec2 place) {
  engine::Object* layer = engine::World::Current()->FindByTag("ModalLayer");
  engine::Template source = engine::resources::FindTemplate(layout);
  engine::Object& object = engine::Instantiate(source, layer);
  object.SetLocalPosition(place);
  return object;
}

// The list of members, with the popup of its third row.
void ShowMembers() {
  // Each row moves down by 99 before it is placed, so the six rows stand at 301, 202, 103, 4, -95
  // and -194.
  float y = 400;
  for (const auto& member : FillClub().memberData) {
    auto row = std::make_shared<game::ClubMemberScrollData>();
    row->gameCode = member->gameCode;
    row->name = member->name;
    row->designation = member->Designation;
    row->donations = member->Donations;
    row->clubPoints = member->ClubPoints;
    row->avatarID = member->AvatarID;
    row->hisClub = true;
    // Only Rosa's row, the last one, gets the other kind of card, so both kinds can be seen
    // together.
    row->isOtherCard = member->name == "Rosa";
    Place("Prefabs/Clubs/ClubMemberScrollItem", {0, y -= 99})
        .Get<game::ClubMemberScrollItem>()
        ->SetInfo(row);
  }
  using enum wire::ClubMemDesignation;
  // Omar is the third member, with the id that Member built from his code. The two roles match the
  // player's and his in FillClub.
  Place("Prefabs/Clubs/ClubMemberOptions", {320, 40})
      .Get<game::ClubMemberOptions>()
      ->Initialize("id-O", LEADER, MEMBER, 0);
}

// --- The feed ---

using Kind = wire::ChatMessageType;

// The fields that all kinds of line share. Result and Request start from it with an empty text and
// add their own.
wire::ClubChatMessage Line(Kind type, const char* code, const char* name, const char* text) {
  return {.type = type, .name = name, .gameCode = code, .Text = text};
}

// Every result is sent by Mariam and is about Ludo. The players are appended in the order given,
// and their ranks come from the caller, not from that order.
wire::ClubChatMessage Result(wire::RoomType room, int cost,
                             std::initializer_list<wire::ClubPlayerInfo> players) {
  wire::ClubChatMessage line = Line(Kind::GameResult, "M", "Mariam", "");
  line.gameType = wire::GameType::Ludo;
  line.roomType = room;
  line.roomCost = cost;
  line.result = wire::List<wire::Box<wire::ClubPlayerInfo>>::Empty();
  for (const auto& player : players) line.result.push_back(player);
  return line;
}

// The dice and face are filled for each kind of request, also for coins, where count and of are
// amounts, such as 200 of 500.
wire::ClubChatMessage Request(Kind type, const char* code, const char* name, int count, int of) {
  wire::ClubChatMessage line = Line(type, code, name, "");
  line.count = count;
  line.maxAmt = of;
  line.diceID = "15";
  line.faceID = 3;
  return line;
}

// From the newest to the oldest, with every kind of line.
wire::List<wire::ClubChatMessage> FeedLines() {
  // A named copy, so that the pointers from c_str() stay valid while the lines are built. Lines
  // with this code are the player's own, and their name is left empty.
  std::string self = CurrentUser().gameCode;
  // An offer uses the common fields differently: the name holds an avatar id and the text holds a
  // number. The donors are listed by member code.
  wire::ClubChatMessage offer = Line(Kind::ClubOffer, "O", "avatar_12", "1700000000");
  offer.count = 5;
  offer.maxAmt = 8;
  offer.donors = {"M", "S", "N"};
  wire::ClubChatMessage invite = Line(Kind::GameInvite, "48213", "Noah", "");
  invite.gameMode = wire::GameMode::Private;
  invite.gameType = wire::GameType::Ludo;
  invite.roomType = wire::RoomType::Classic;
  invite.roomID = "48213";
  return {
      offer,
      Request(Kind::RequestDice, "S", "Sofia", 3, 5),
      invite,
      Line(Kind::Text, self.c_str(), "", "Give me two minutes"),
      Line(Kind::Text, "M", "Mariam", "Great game! One more?"),
      Line(Kind::Info, "N", "Noah", "JO:Mariam"),
      Result(wire::RoomType::Classic, 5'000,
             {{.clubName = "Midnight Pawns", .badgeID = 9, .name = "Nour", .Rank = 1},
              {.clubName = "River Kings", .badgeID = 3, .name = "Rahim", .Rank = 2}}),
      Line(Kind::Emoji, "M", "Mariam", "3"),
      Line(Kind::Info, "G", "Greta", "LF"),
      Request(Kind::RequestCoin, self.c_str(), "", 200, 500),
      Result(wire::RoomType::QuickClassic, 0,
             {{.clubName = "Old Oaks", .badgeID = 4, .name = "Tomas", .Rank = 1},
              {.clubName = "Midnight Pawns", .badgeID = 9, .name = "Omar", .Rank = 2},
              {.badgeID = 6, .name = "Christopher", .Rank = 3},
              {.clubName = "Grey Wolves", .badgeID = 5, .name = "Ida", .Rank = 4}}),
      Line(Kind::Text, "R", "Rosa", "See you tonight, everyone. I bring the cake and the dice!"),
      Line(Kind::Emoji, self.c_str(), "", "11"),
      Line(Kind::Info, "S", "Sofia", "PM"),
      Line(Kind::Text, "O", "Omar", "Three wins in a row!")};
}

// All that was ever said there.
void ShowLines(const wire::List<wire::ClubChatMessage>& lines) {
  // The event holds a pointer to the list and no copy, so the list has to live until the event is
  // handled.
  game::EventSendChatMessageListData page;
  page.list = &lines;
  game::Raise("send-chatdata-list", page);
  auto& chats = The<game::ChatManager>();
  // Set after the event, so these values stand whatever its handlers did to the flags.
  chats.requestSend = false;
  chats.noNewMessages = true;
}

// The order matters: the scene provides the TableManager, the club must be filled before its page
// opens, and the lines and requests are sent to the open page. The size of joinRequests and the
// "3" in the event are the same count and should change together.
void OpenClubPage() {
  Examples::Find("HomeScene")->open();
  FillClub();
  game::TableManager::InScene()->OpenClub(false);
  ShowLines(FeedLines());
  The<game::UserManager>().joinRequests.resize(3);
  game::Raise("show-requests", "3");
}

// The part must be the name of an object that exists once the club page is open; it is then
// switched on.
void OpenClubPageAt(const char* part) {
  OpenClubPage();
  engine::World::Current()->FindByName(part)->SetActive(true);
}

// Just founded: nobody has said anything yet.
void OpenNewClub() {
  Examples::Find("HomeScene")->open();
  auto& members = FillClub().memberData;
  // The first member, the player, is copied before the assignment replaces the list that holds it.
  // The online count drops from 12 to 1 to match.
  members = {wire::MemberData(*members[0])};
  The<game::ClubManager>().onlineCount = 1;
  game::TableManager::InScene()->OpenClub(false);
  ShowLines(wire::List<wire::ClubChatMessage>::Empty());
}

// The lambdas capture nothing, so they serve as plain functions just like the named ones. Helpers
// with parameters are wrapped in a lambda that fixes the argument.
const Examples clubFeed = {
    {"ClubFounded", &OpenNewClub},
    {"ClubActivitySubPage", &OpenClubPage},
    {"ClubChatScrollItem",
     [] {
       OpenClubPage();
       auto* feed = engine::World::Current()->FindByName("feed")->Get<engine::ScrollView>();
       // Scrolls only after the lines have been sent, so the position applies to a filled feed.
       feed->SetNormalisedPosition({0, 1});
     }},
    {"AskPopup", [] { OpenClubPageAt("askPopup"); }},
    {"ClubEmojiLayer", [] { OpenClubPageAt("emojiLayer"); }},
    {"DonationReceiveModal",
     [] {
       // The type goes with the field that is filled: 6 with coins, 7 with gems, 8 with a dice and
       // its face.
       auto coins = [](const char* name, const char* avatar, int count) {
         return wire::DonationsReceived{
             .type = 6, .donorName = name, .donorAvatarID = avatar, .coins = count};
       };
       auto dice = [](const char* name, const char* avatar, int face) {
         return wire::DonationsReceived{
             .type = 8, .donorName = name, .donorAvatarID = avatar, .DiceId = "15", .FaceId = face};
       };
       // Kinds repeat on purpose: coins come three times, 250, 100 and 250, and dice 15 comes with
       // two different faces.
       game::modals::OpenDonationRecieveModal(
           {coins("Mariam", "avatar_5", 250),
            {.type = 7, .donorName = "Rahim", .donorAvatarID = "avatar_1", .gems = 5},
            dice("Sofia", "avatar_2", 3),
            coins("Omar", "avatar_12", 100),
            dice("Foxy", "avatar_15", 5),
            coins("Hannah", "avatar_9", 250)});
     }},
    {"ClubOfferPurchaseModal",
     [] {
       FillClub();
       game::modals::OpenClubOfferPaymentModal("100", "club_pack_1", {});
     }},
    {"DonationAnimController",
     [] {
       // The scene is opened first, so its objects are there when the event is raised.
       Examples::Find("HomeScene")->open();
       game::Raise("show-anim-coins",
                   game::EventClubDonationReceive{.donorName = "Mariam", .amt = 100});
     }},
    {"ChooseDiceRequestModal",
     [] {
       FillClub();
       // The last value is 1,048,576, far above the 1 and 5 beside it.
       CurrentUser().myDices = {{"1", 1}, {"15", 5}, {"8", 1 << 20}};
       game::modals::OpenChooseDiceRequestModal();
     }},
    {"ClubMemberScrollItem", &ShowMembers},
    {"ClubJoinRequestModal",
     [] {
       // The modal opens before the requests are sent, since they reach it by event.
       game::modals::OpenClubRequestsModal(FillClub());
       // The name doubles as the game code, so each name in the list must be different.
       auto request = [](const char* name, int level, const char* country, const char* avatar) {
         return wire::ClubJoinRequests{.GameCode = name,
                                       .PersonName = name,
                                       .MinimumLevel = level,
                                       .Country = country,
                                       .AvatarID = avatar};
       };
       wire::List<wire::ClubJoinRequests> requests = {
           request("Frog Prince", 14, "FR", "avatar_22"), request("Ayesha", 31, "PK", "avatar_3"),
           request("Panda", 22, "CN", "avatar_16"),       request("Hannah", 11, "AT", "avatar_9"),
           request("Jaspreet", 18, "IN", "avatar_4"),     request("Lucía", 9, "ES", "avatar_7")};
       // The event only points to the local list, which lives until the end of this function.
       game::Raise("send-requests-list", game::EventClubRequestsData{.list = &requests});
     }},
};

}  // namespace
}  // namespace examples
