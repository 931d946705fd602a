/*
 * Hands club answers from the server to the game, one message code at a time, and checks what
 * follows from them. After delivers a payload and returns an Outcome with the changes to the
 * player, the events raised and the messages sent; fields left out of the expected Outcome must
 * keep their defaults, so comparing whole Outcomes also rules out side effects. Texts for the
 * player are checked apart from that, through Says and Messages. Two states must stay in step: the
 * membership in Me().clubData and the club itself in clubs.clubData. Within a test an answer
 * builds on what earlier ones left behind, so steps can't be reordered freely.
 */
#include "tests/support/game/answers.h"
#include "clubs/club_league_manager.h"
#include "foundation/awaited.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"
#include "tests/support/game/lobby_pages.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/pending_reward.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_donation.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"
#include "wire/social/presence.h"

namespace game {
namespace {

using wire::ClubData;
using wire::MemberData;
using wire::UserClubData;

// Puts the player into CLUB1 as its sole member, with the user id user-1 and the game code AMINA1.
// Answers that name one of these mean the player, while user-9 or BRAM stand for somebody else.
class ClubAnswersTest : public AnswersTest {
 protected:
  ClubAnswersTest() {
    // The status message SS carries this id, which Created checks after a club has been founded.
    YRPlayerPrefs::SetString(Prefs::Fbid, "fb-1");
    clubs.clubData = ClubData{.clubCode = "CLUB1",
                              .size = 1,
                              .memberData = {MemberData{.userID = "user-1", .gameCode = "AMINA1"}}};
    lobby = &AddLobbyPages(game);
  }
  // Whether the last answer has opened the lobby's page of the club.
  bool ClubOpens() {
    // Reading also resets the page to HomePage. A second call therefore returns false unless
    // another answer has opened the club page in between.
    return std::exchange(lobby->activePage, TableManager::PageType::HomePage) ==
           TableManager::PageType::clubPage;
  }
  // Default member initialisers run before the constructor body, so clubs can already be used
  // there, whereas lobby is null until the body has added the pages.
  ClubManager& clubs = *ClubManager::Instance();
  TableManager* lobby = nullptr;
};

// CGA answers the founding of a club. An error code, an error text or a missing club makes it a
// refusal, which raises club-refused and leaves the player as before.
TEST_F(ClubAnswersTest, Created) {
  // Without a membership at the start, the fields of the new one show up as changes from nothing,
  // such as "clubCode ->NEW".
  Me().clubData = nullptr;
  const Outcome refused{.events = "club-refused"};
  // The error code counts more than the club that comes with it: the membership stays empty and no
  // gems are taken.
  EXPECT_EQ(After("CGA", wire::ClubGetAck{.ucd = UserClubData{.clubCode = "NEW"}, .errorCode = 1}),
            refused);
  EXPECT_TRUE(Says("CREATE_ERROR"));
  EXPECT_EQ(After("CGA", wire::ClubGetAck{.ErrorMsg = "Name is taken"}), refused);
  EXPECT_THAT(Messages(), testing::ElementsAre("Name is taken"));
  EXPECT_EQ(After("CGA", wire::ClubGetAck()), refused);

  // Founding costs 100 gems here, 340 down to 240, and they are taken when the answer arrives.
  EXPECT_EQ(After("CGA", wire::ClubGetAck{.ucd = UserClubData{.clubCode = "NEW"}}),
            (Outcome{.player = "BadgeID ->0, clubCode ->NEW, clubLeague ->0, "
                               "clubPoints ->0, designation ->0, donations ->0, gems 340>240",
                     .events = "hud-update, send-clubupdate",
                     .sent = "SS"}));
  EXPECT_EQ(Sent<wire::StatusSet>("SS").clubid, "NEW");
  EXPECT_EQ(Sent<wire::StatusSet>("SS").fbid, "fb-1");
}

// CEA changes the player's own club, while CDA may describe any club and is told apart by its
// code. Lists of clubs are just passed on as events.
TEST_F(ClubAnswersTest, OwnClubAndOthers) {
  // This payload has no club code and is still applied to the player's club.
  EXPECT_EQ(After("CEA", ClubData{.name = "Pawns", .badgeID = 4}),
            (Outcome{.player = "BadgeID 0>4, ClubName Rooks>Pawns", .events = "send-clubupdate"}));
  EXPECT_EQ(clubs.clubData->name, "Pawns");

  auto& league = *ClubLeagueManager::Instance();
  // The standings hold the same 30 points as the club data below, so the first CDA asks for
  // nothing. With 31 against 30 the game sends CLM.
  league.selfData = wire::ClubLeagueData{.clubPoints = 30};
  ClubData own{.name = "Rooks",
               .clubCode = "CLUB1",
               .memberData = {MemberData{.gameCode = "BRAM"}, nullptr},
               .weeklyClubPoints = 30};
  // The null member is skipped, and the game code of the other one reaches the chat's name map.
  EXPECT_EQ(After("CDA", own),
            (Outcome{.player = "BadgeID 4>0, ClubName Pawns>Rooks",
                     .events = "send-clubupdate, get-club-requests, update-self-score"}));
  EXPECT_EQ(clubs.clubData->weeklyClubPoints, 30);
  EXPECT_TRUE(ChatManager::Instance()->gameCodeNameMap.contains("BRAM"));
  // The standings are older than that.
  own.weeklyClubPoints = 31;
  After("CDA", own);
  game.Run(0.1f);
  EXPECT_EQ(SentCodes(), "CLM");

  // A foreign code leads to the event alone; the stored club remains CLUB1.
  EXPECT_EQ(After("CDA", ClubData{.clubCode = "CLUB2"}),
            (Outcome{.events = "send-club-data(CLUB2)"}));
  EXPECT_EQ(clubs.clubData->clubCode, "CLUB1");
  Me().clubData = nullptr;
  clubs.clubData = nullptr;
  // Once membership and club are gone, CLUB1 is treated like a foreign club too.
  EXPECT_EQ(After("CDA", own), (Outcome{.events = "send-club-data(CLUB1)"}));
  EXPECT_EQ(After("CEA", own), (Outcome{.events = "send-clubupdate"}));

  // Null entries are dropped before counting, so three entries are announced as 2.
  wire::List<wire::Box<ClubData>> list{own, nullptr, own};
  EXPECT_EQ(After("CLA", list), (Outcome{.events = "send-clubdata-list(2)"}));
  EXPECT_EQ(After("CSEA", list), (Outcome{.events = "search-club(2)"}));
  EXPECT_EQ(After("CSEA", wire::List<wire::Box<ClubData>>()),
            (Outcome{.events = "search-club(0)"}));
}

// Covers both sides of joining: the reply to the player's own request (CR), then the requests of
// others (CLJR, CRS) and invitations (CIA).
TEST_F(ClubAnswersTest, Requests) {
  // Each reply ends the joining state. Response 1 also takes the club off the list, and the
  // unknown response 9 has a null message, for which no text is checked.
  struct {
    const char* response;
    const char* events;
    const char* message;
  } cases[] = {{"1", "joining-state(0), remove-club(CLUB2)", "CLUB_DELETED"},
               {"2", "joining-state(0)", "REQUEST_SENT"},
               {"3", "joining-state(0)", "REQUEST_FAILED"},
               {"9", "joining-state(0)", nullptr}};
  for (const auto& c : cases) {
    EXPECT_EQ(After("CR", wire::ClubRequestAck{.JoinResponse = c.response, .ClubCode = "CLUB2"}),
              (Outcome{.events = c.events}));
    EXPECT_TRUE(!c.message || Says(c.message)) << c.response;
  }
  // With null in place of the ack, the joining state still has to end, or the player would go on
  // waiting.
  EXPECT_EQ(AfterText("CR", R"({"PY":null})"), (Outcome{.events = "joining-state(0)"}));

  using Requests = wire::List<wire::Box<wire::ClubJoinRequests>>;
  EXPECT_EQ(After("CLJR", Requests{wire::ClubJoinRequests()}),
            (Outcome{.events = "show-requests(1)"}));
  EXPECT_EQ(users.joinRequests.size(), 1u);
  EXPECT_EQ(After("CLJR", Requests()), (Outcome{.events = "show-requests()"}));

  auto request = [](const char* code) { return wire::ClubJoinRequests{.GameCode = code}; };
  // Two open requests, of which the loop decides on BRAM's. From the second pass on BRAM may be
  // gone already, yet remove-user-item is raised again.
  After("CLJR", Requests{request("BRAM"), request("AMINA")});
  for (int status = 0; status <= 5; ++status) {
    EXPECT_EQ(
        After("CRS", wire::ClubRequestStatus{.userGameCode = "BRAM", .requestStatus = status}),
        (Outcome{.events = "remove-user-item(BRAM)"}));
    // Statuses 1 to 4 have meanings of their own; 0 and 5 lie just outside that range and give the
    // general error.
    EXPECT_EQ(Says("SOMETHING_WENT_WRONG"), status == 0 || status == 5) << status;
  }
  ASSERT_EQ(users.joinRequests.size(), 1u) << "who was decided on asks no more";
  EXPECT_EQ(users.joinRequests[0]->GameCode, "AMINA");
  for (const char* code : {"1", "2", "3", "4", "5", "6", "", "7"}) {
    EXPECT_EQ(After("CIA", wire::ClubInviteError{.errorCode = code}), Outcome());
    // Codes 1 to 6 are errors. An empty code and the unknown 7 both count as a sent invitation.
    EXPECT_EQ(Says("INVITE_SENT"), std::string_view(code).empty() || *code == '7') << code;
  }
}

// CJRA tells the player whether a club has let them in, RA that a request was accepted. Entering a
// club replaces the membership and opens the club page.
TEST_F(ClubAnswersTest, Joined) {
  // One ack serves the whole test. It names a club even while Error is set, so the error must win
  // over the membership.
  wire::ClubJoinRequestAck ack{.usercClubData = UserClubData{.clubCode = "CLUB2"}};
  // The codes 1, 4 and 7 also remove the club from the list, the others leave it there. Code 5 is
  // handled further down.
  struct {
    const char* error;
    const char* events;
  } errors[] = {{"1", "joining-state(0), remove-club(CLUB2)"},
                {"2", "joining-state(0)"},
                {"3", "joining-state(0)"},
                {"4", "joining-state(0), remove-club(CLUB2)"},
                {"6", "joining-state(0)"},
                {"7", "joining-state(0), remove-club(CLUB2)"},
                {"8", "joining-state(0)"}};
  for (const auto& c : errors) {
    ack.Error = c.error;
    EXPECT_EQ(After("CJRA", ack), (Outcome{.events = c.events})) << c.error;
    EXPECT_EQ(Messages().size(), 1u) << c.error;
  }
  // No membership, no join.
  EXPECT_EQ(After("CJRA", wire::ClubJoinRequestAck()), (Outcome{.events = "joining-state(0)"}));
  // Error 1 would remove the club, but without club data there is no code to remove, so that event
  // is missing.
  EXPECT_EQ(After("CJRA", wire::ClubJoinRequestAck{.Error = "1"}),
            (Outcome{.events = "joining-state(0)"}));
  // ClubOpens looks at the page after all the answers so far, hence none of them has opened the
  // club.
  EXPECT_FALSE(ClubOpens());

  ack.Error.SetNull();
  // League, points and designation fall to 0 because the membership is replaced as a whole, not
  // merged with that of CLUB1.
  EXPECT_EQ(After("CJRA", ack),
            (Outcome{.player = "ClubName Rooks>-, clubCode CLUB1>CLUB2, clubLeague 2>0, "
                               "clubPoints 50>0, designation 2>0",
                     .events = "joining-state(0), send-clubupdate",
                     .sent = "SS"}));
  // The stored data described the old club, so it must go along with the old membership.
  EXPECT_FALSE(clubs.clubData);
  EXPECT_TRUE(ClubOpens());
  ack.Error = "5";
  // A player who hides the online status sends no SS.
  YRPlayerPrefs::SetBool(Prefs::HideOnlineStatus, true);
  EXPECT_EQ(After("CJRA", ack).sent, "");
  EXPECT_FALSE(ClubOpens());

  EXPECT_EQ(After("RA", wire::ClubRequestAccept{.clubName = "Pawns"}),
            (Outcome{.events = "show-request-accepted-toast"}));
  // The lobby has told the player.
  EXPECT_EQ(clubs.nameOfAcceptedClub, "");
  EXPECT_TRUE(ToastManager::Instance()->AnyPendingToasts());
  // After an invitation there is no toast event; the club page opens at once.
  EXPECT_EQ(After("RA", wire::ClubRequestAccept{.throughInvite = true}), Outcome());
  EXPECT_TRUE(ClubOpens());
}

// CLRA reports that a member has left. The user id decides whether that was somebody else, which
// changes the club's points, or the player, who then loses both membership and club.
TEST_F(ClubAnswersTest, Left) {
  // Another member.
  EXPECT_EQ(After("CLRA", wire::ClubLeaveRequestAck{.userID = "user-9", .clubPoints = 20}),
            (Outcome{.events = "update-self-score"}));
  EXPECT_EQ(clubs.clubData->weeklyClubPoints, 20);
  // Error 1 asks for the members' points again with MCP and shows a text, error 2 does neither.
  EXPECT_EQ(After("CLRA", wire::ClubLeaveRequestAck{.userID = "user-9", .errorCode = 1}),
            (Outcome{.sent = "MCP"}));
  EXPECT_TRUE(Says("EARNED_MIN_CP"));
  EXPECT_EQ(After("CLRA", wire::ClubLeaveRequestAck{.userID = "user-9", .errorCode = 2}),
            Outcome());

  // The other fields of this membership are 0, yet league 2 and 50 points survive, because UCD for
  // the current club changes nothing.
  EXPECT_EQ(After("UCD", UserClubData{.clubCode = "CLUB1"}), Outcome());
  EXPECT_EQ(After("CPDRA", wire::ClubMemDesignation::COLEADER).player, "designation 2>1");

  // The status sent on leaving must carry an empty club id, so that the player no longer appears
  // as a member.
  Outcome left = After("CLRA", wire::ClubLeaveRequestAck{.userID = "user-1"});
  EXPECT_EQ(left.events, "send-clubupdate");
  EXPECT_EQ(left.sent, "UU, SS");
  EXPECT_EQ(Sent<wire::StatusSet>("SS").clubid, "");
  EXPECT_FALSE(Me().clubData);
  EXPECT_FALSE(clubs.clubData);

  // Nothing of this needs a club.
  EXPECT_EQ(After("CLRA", wire::ClubLeaveRequestAck{.userID = "user-9"}).player, "");
  EXPECT_EQ(After("CPDRA", wire::ClubMemDesignation::COLEADER), Outcome());
  EXPECT_EQ(After("CLM", wire::ClubLeagueMember{.gems = -1, .coins = -1}).player, "");
  EXPECT_FALSE(gaveUp);

  // A UCD without a club code ends the membership and leads from the open club page back to
  // HomePage.
  LogIn(RichPayload());
  lobby->OpenClub(false);
  After("UCD", UserClubData());
  EXPECT_FALSE(Me().clubData);
  EXPECT_EQ(lobby->activePage, TableManager::PageType::HomePage);
}

// Lists of members (CMLA), a single new one (MD) and points by game code (MCP) all feed the same
// club data. Sums and the player's membership have to follow from them.
TEST_F(ClubAnswersTest, Members) {
  using Members = wire::List<wire::Box<MemberData>>;
  Members others{MemberData{.gameCode = "BRAM"}, nullptr};
  EXPECT_EQ(After("CMLA", others), (Outcome{.events = "send-clubmember-list(1)"}));
  EXPECT_EQ(clubs.clubData->memberData.size(), 1u);
  // An entry with the player's own id also updates the membership, here the designation from 2 to
  // 0, and raises a second event.
  others.push_back(MemberData{.userID = "user-1",
                              .gameCode = "AMINA1",
                              .Designation = wire::ClubMemDesignation::LEADER,
                              .Donations = 4});
  EXPECT_EQ(After("CMLA", others),
            (Outcome{.player = "designation 2>0",
                     .events = "send-clubmember-list(2), send-self-clubmember-list"}));
  EXPECT_EQ(After("MD", MemberData{.gameCode = "CHLOE"}),
            (Outcome{.events = "send-self-clubmember-list, send-club-status-update"}));
  // The new member comes on top of the two from the list, which makes 3.
  EXPECT_EQ(clubs.clubData->size, 3);
  EXPECT_TRUE(ChatManager::Instance()->gameCodeNameMap.contains("CHLOE"));
  EXPECT_EQ(After("MCP", wire::OrderedMap<wire::Text, int32_t>{{"AMINA1", 70}}),
            (Outcome{.player = "clubPoints 50>70",
                     .events = "club-league-data, send-self-clubmember-list"}));
  // The club's points are 70 because AMINA1 is the one member with points; likewise the donation
  // of 4 is the player's own.
  EXPECT_EQ(clubs.clubData->weeklyClubPoints, 70);
  EXPECT_EQ(clubs.clubData->donation, 4);
  // The standings are older than that.
  ClubLeagueManager::Instance()->selfData = wire::ClubLeagueData{.clubPoints = 50};
  After("CMLA", others);
  game.Run(0.1f);
  EXPECT_EQ(SentCodes(), "CLM");
  // A value of -1 for gems and coins leaves the balances alone, so the league is the only change
  // to the player.
  EXPECT_EQ(After("CLM", wire::ClubLeagueMember{.currentLeague = wire::ClubLeague::Gold1,
                                                .ClubLeagueTimeLeft = 60,
                                                .gems = -1,
                                                .coins = -1}),
            (Outcome{.player = "clubLeague 2>4", .events = "club-league-data"}));
  // The 60 seconds left are kept as a point in Unix time. The tolerance of 128 is the distance
  // between neighbouring float values of that size.
  EXPECT_NEAR(Me().clubData->LeagueTimeLeft, YRTime::UnixTimeNow() + 60, 128);
}

// CDMA reports gifts in both directions: a positive amount or face was received, a negative one
// was given away by the player.
TEST_F(ClubAnswersTest, Donations) {
  wire::DiceValue almost;
  // Faces 1 to 5 once each, packed as 111110, so that a single face 6 completes the set.
  for (int face = 1; face <= 5; ++face) almost.Add(face, 1);
  Me().myDices = {{"ice", almost.Packed()}};
  wire::DonationsReceived face{.type = 8, .DiceId = "ice", .FaceId = 6};
  // With face 6 the dice becomes 111111 and counts as ready, and the game sends CMDR for it.
  EXPECT_EQ(After("CDMA", face),
            (Outcome{.player = "myDices ice:111110>ice:111111, readyBasicDices ->ice",
                     .events = "dice-notif-update, update_dice_collection_ui(ice)",
                     .sent = "CPR, CMDR"}));
  EXPECT_EQ(Sent<wire::CollectMultipleDiceReward>("CMDR").Type, 2);
  face.FaceId = -6;
  // Giving the face away undoes that: ice is no longer ready, and the donation counts for the
  // membership as well as for the entry in the member list.
  EXPECT_EQ(
      After("CDMA", face),
      (Outcome{.player = "donations 0>1, myDices ice:111111>ice:111110, readyBasicDices ice>-",
               .events = "dice-notif-update, update_dice_collection_ui(ice)",
               .sent = "CPR"}));
  EXPECT_EQ(clubs.clubData->memberData[0]->Donations, 1);
  // More than there are, and faces that no dice has.
  for (int faceId : {-6, 0, -7, 9}) {
    face.FaceId = faceId;
    After("CDMA", face);
    EXPECT_EQ(Me().myDices["ice"], almost.Packed()) << faceId;
  }

  EXPECT_EQ(After("CDMA", wire::DonationsReceived{.type = 7, .donorName = "Bram", .gems = 3}),
            (Outcome{.player = "gems 340>343",
                     .events = "hud-update, show-anim-gems(Bram 3)",
                     .sent = "CPR"}));
  EXPECT_EQ(
      After("CDMA", wire::DonationsReceived{.type = 6, .donorName = "Bram", .coins = 30}).events,
      "hud-update, show-anim-coins(Bram 30)");
  // The 30 coins received before had made 12000 into 12030. Giving 30 away restores that and
  // counts as one donation, whatever the amount.
  EXPECT_EQ(
      After("CDMA", wire::DonationsReceived{.type = 6, .coins = -30}),
      (Outcome{
          .player = "donations 4>5, gold 12030>12000", .events = "hud-update", .sent = "CPR"}));
  EXPECT_EQ(After("CDMA", wire::DonationsReceived{.type = 5}), (Outcome{.sent = "CPR"}));
  Me().clubData = nullptr;
  EXPECT_EQ(After("CDMA", wire::DonationsReceived{.type = 7}).events, "hud-update");

  // What comes during a game, also one that the player only returned to, is told after it, but for
  // what the player has given.
  GameManager::Instance()->gameState = wire::GameState(1);
  EXPECT_EQ(After("CDMA", wire::DonationsReceived{.type = 7, .gems = 3}), Outcome());
  // The flag remembers that a gift is still to be told once the game is over.
  EXPECT_TRUE(users.checkPendingReward);
  // What the player gives is deducted at once, even during a game, and CPR is not sent.
  EXPECT_EQ(After("CDMA", wire::DonationsReceived{.type = 7, .gems = -3}),
            (Outcome{.player = "gems 343>340", .events = "hud-update"}));
}

// PRA brings the gifts that were held back during a game. The flag checkPendingReward drops with
// an answer, even an unreadable one, but stays set if another game is already running.
TEST_F(ClubAnswersTest, DonationsOfAGame) {
  users.checkPendingReward = true;
  // Without a list of donations, the single coin changes nothing.
  EXPECT_EQ(After("PRA", wire::PendingRewardAck{.coins = 1}), Outcome());
  EXPECT_FALSE(users.checkPendingReward);
  users.checkPendingReward = true;
  AfterText("PRA", "{");
  EXPECT_FALSE(users.checkPendingReward);
  // The next game has begun before the answer came.
  users.checkPendingReward = true;
  GameManager::Instance()->gameState = wire::GameState::Active;
  After("PRA", wire::PendingRewardAck());
  EXPECT_TRUE(users.checkPendingReward);
  GameManager::Instance()->gameState = wire::GameState::InActive;
  wire::DiceValue faces(Me().myDices["2"]);
  int cards = Me().GetDiceDataById("2").count;
  // The answer carries whole balances, not differences: the dice packed here are the present ones
  // plus two, and gold and gems become exactly 5 and 6.
  faces.Add(1, 2);
  wire::PendingRewardAck gifts{.donationReceived = {wire::DonationsReceived()},
                               .coins = 5,
                               .gems = 6,
                               .myDices = {{"2", faces.Packed()}}};
  EXPECT_EQ(After("PRA", gifts).queued, "4");
  EXPECT_EQ(Me().gold, 5);
  EXPECT_EQ(Me().gems, 6);
  EXPECT_EQ(Me().GetDiceDataById("2").count, cards + 2);
  // Told once more after a break, they are the same ones.
  Awaited::OnConnected();
  // Since the balances are absolute, repeating the answer after a reconnect neither adds the two
  // dice again nor queues anything.
  EXPECT_EQ(After("PRA", gifts), (Outcome{.events = "hud-update"}));
  EXPECT_EQ(Me().GetDiceDataById("2").count, cards + 2);
}

// GCDA lists the club offers as chat lines, and COCA answers the claim of one.
TEST_F(ClubAnswersTest, Offers) {
  auto line = [](const char* name, const char* donor, const char* expiry) {
    return wire::ClubChatMessage{.name = name, .donors = {donor}, .expiry = expiry};
  };
  // Lines with AMINA1 among the donors come first, d before b, and then a and c.
  wire::GetClubOfferDonationAck offers{
      .Payload = {line("a", "X", "3000000"), line("b", "AMINA1", "3000001"), line("c", "X", "soon"),
                  line("d", "AMINA1", "")}};
  std::vector<std::string> ends;
  Listen("send-message", [&](const EventData* data) {
    ends.push_back(PayloadOf<EventSendChatMessage>(data)->msg->expiry);
  });
  EXPECT_EQ(After("GCDA", offers).events,
            "send-message(d), send-message(b), send-message(a), send-message(c)");
  // 3000000 is taken as seconds from now and turned into a point in time. The larger 3000001, the
  // empty text and "soon" pass unchanged.
  EXPECT_THAT(ends, testing::ElementsAre(
                        "", "3000001", std::to_string(YRTime::UnixTimeNow() + 3'000'000), "soon"));

  wire::ClaimClubOfferDonationAck gift{.Payload = wire::ClubOfferCollectData{.gems = 4}};
  EXPECT_EQ(After("COCA", gift),
            (Outcome{.player = "gems 340>344", .events = "gems-update, show-club-gems-anim(4)"}));
  // The 4 gems stay in the payload, so an error has to keep them from being credited.
  for (const char* error : {"1", "2", "3", "4", "5"}) {
    gift.Payload->error = error;
    EXPECT_EQ(After("COCA", gift), Outcome()) << error;
    EXPECT_EQ(Messages().size(), 1u);
  }
  // The text belongs to error 5, the last of the loop. Its number depends on the player's league:
  // 40 before, 20 without a league.
  EXPECT_THAT(Messages()[0], testing::HasSubstr("40"));
  Me().clubData->clubLeague = wire::ClubLeague::None;
  After("COCA", gift);
  EXPECT_THAT(Messages()[0], testing::HasSubstr("20"));
}

}  // namespace
}  // namespace game
