/*
 * Checks who may promote, demote or remove whom, which rows offer those choices, and how requests
 * to join are decided. Roles are given to the popup and the rows directly, whereas the limits on
 * places and co-leaders are read from the player's record and the club in ClubManager. An action
 * ends in a message to the server, in words for the player or in nothing, and the tests tell these
 * three apart. Rows of requests are addressed by their index, so a decision depends on what stands
 * there at that moment.
 */
#include "clubs/members/club_member_options.h"
#include "clubs/members/club_member_scroll_item.h"
#include "clubs/modals.h"

#include "account/config_manager.h"
#include "clubs/club_league_manager.h"
#include "social/club_manager.h"
#include "tests/support/game/answers.h"
#include "wire/social/club_config.h"
#include "wire/social/club_join.h"
#include "wire/social/club_rights.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

using wire::ClubMemDesignation;
using enum wire::ClubMemDesignation;

class ClubMembers : public AnswersTest {
 protected:
  ClubMembers() {
    // Three of four places are taken, which leaves room for exactly one newcomer in the test of
    // join requests.
    clubs.clubData = wire::ClubData{.clubCode = "CLUB1", .size = 3};
    Me().clubMaxMembers = 4;
    options.SetActive(false);
  }
  // What a tap on a button of the popup leads to: messages sent, or words.
  std::string Tap(void (ClubMemberOptions::*button)(), ClubMemDesignation me,
                  ClubMemDesignation other, int points = 0) {
    sent.clear();
    ModalManager::Instance()->Reload();
    options.SetActive(true);
    auto& popup = *options.Get<ClubMemberOptions>();
    popup.Initialize("user-9", me, other, points);
    (popup.*button)();
    // The popup closes after each tap, also when the action is refused.
    EXPECT_FALSE(options.IsActive());
    std::string texts;
    for (const std::string& text : Messages()) texts += text;
    // Codes and words are joined, so an empty string proves that neither a message nor a text came
    // of the tap.
    return SentCodes() + texts;
  }
  std::string Text(std::string_view tag) { return Localized(tag); }

  ClubManager& clubs = The<ClubManager>();
  // Opened by the initialiser, before the constructor's body runs, which is why the body can
  // already hide it.
  Object& options = game.Open("Clubs/ClubMemberOptions");
};

TEST_F(ClubMembers, WhoMayDoWhatToWhom) {
  using Button = void (ClubMemberOptions::*)();
  constexpr Button kPromote = &ClubMemberOptions::OnClick_Promote;
  constexpr Button kDemote = &ClubMemberOptions::OnClick_Demote;
  // An empty outcome is a refusal without words. Co-leaders may demote each other but never touch
  // the leader, and members may do nothing. Demoting a plain member is the one case here that is
  // explained to the player.
  struct {
    Button button;
    ClubMemDesignation me, other;
    std::string outcome;
  } cases[] = {
      {kPromote, LEADER, COLEADER, "CPDR"},
      {kPromote, LEADER, MEMBER, "CPDR"},
      {kPromote, COLEADER, MEMBER, "CPDR"},
      {kPromote, COLEADER, LEADER, ""},
      {kPromote, MEMBER, MEMBER, ""},
      {kDemote, LEADER, COLEADER, "CPDR"},
      {kDemote, COLEADER, COLEADER, "CPDR"},
      {kDemote, LEADER, MEMBER, Text("CANNOT_DEMOTE_MEMBER")},
      {kDemote, MEMBER, COLEADER, ""},
  };
  for (auto& c : cases) {
    EXPECT_EQ(Tap(c.button, c.me, c.other), c.outcome) << int(c.me) << " on " << int(c.other);
    if (c.outcome != "CPDR") continue;
    // Both directions share the code CPDR, so only this flag tells a promotion from a demotion.
    EXPECT_EQ(Sent<wire::ClubPromoteDemote>("CPDR").isPromoted, c.button == kPromote);
  }
  // Two co-leaders are the most.
  clubs.clubData->memberData = {wire::MemberData{.gameCode = "A", .Designation = COLEADER},
                                wire::MemberData{.gameCode = "B", .Designation = COLEADER}};
  EXPECT_EQ(Tap(kPromote, LEADER, MEMBER), Text("DEMOTE_FIRST"));
  // The limit holds back members only: someone who is a co-leader already can still be promoted.
  EXPECT_EQ(Tap(kPromote, LEADER, COLEADER), "CPDR");
}

TEST_F(ClubMembers, RemovingAsksOrCountsPoints) {
  constexpr auto kKick = &ClubMemberOptions::OnClick_Kick;
  // Before kickLogic is set, the tap only asks, and the message goes out after the YES.
  EXPECT_NE(Tap(kKick, LEADER, MEMBER).find(Text("KICK_MEMBER_SURE")), std::string::npos);
  EXPECT_EQ(SentCodes(), "");
  game.Run(1);
  game.Tap(Text("YES"));
  EXPECT_EQ(Sent<wire::ClubLeaveRequest>("CLR").userID, "user-9");

  // Now the points decide without a question: one below the minimum and the member is removed at
  // once, at the minimum he is protected. In a club without a league the minimum is the one stored
  // under "1".
  clubs.clubData->kickLogic = 1;
  The<ClubLeagueManager>().SetCurrentLeague(wire::ClubLeague::None);  // a new club
  int enough = *The<ConfigManager>().GetClubLeagueConfig().minClubPoints.Get("1");
  EXPECT_EQ(Tap(kKick, COLEADER, MEMBER, enough - 1), "CLR");
  EXPECT_EQ(Tap(kKick, COLEADER, MEMBER, enough), Text("EARNED_MIN_CP"));
  // A co-leader cannot remove another one, however few the points, though demoting him is allowed.
  EXPECT_EQ(Tap(kKick, COLEADER, COLEADER, 0), "");
}

TEST_F(ClubMembers, RowsOfferWhatTheRoleAllows) {
  Object& row = game.Open("Clubs/ClubMemberScrollItem");
  auto shows = [&](ClubMemDesignation me, ClubMemDesignation other, bool isOwnClub = true,
                   bool haveLeft = false) {
    Me().clubData->designation = me;
    auto data = std::make_shared<ClubMemberScrollData>();
    data->gameCode = "BRAM";
    data->userID = "user-9";
    data->designation = other;
    data->hisClub = isOwnClub;
    data->isOtherCard = haveLeft;
    row.Get<ClubMemberScrollItem>()->SetInfo(data);
    return game.IsShown("moreBtn");
  };
  EXPECT_TRUE(shows(LEADER, COLEADER));
  EXPECT_TRUE(shows(COLEADER, MEMBER));
  EXPECT_FALSE(shows(COLEADER, COLEADER));
  EXPECT_FALSE(shows(COLEADER, LEADER));
  EXPECT_FALSE(shows(MEMBER, MEMBER));
  EXPECT_FALSE(shows(LEADER, MEMBER, false));
  EXPECT_FALSE(shows(LEADER, MEMBER, true, true));
  row.Get<ClubMemberScrollItem>()->OpenProfile();
  EXPECT_EQ(SentCodes(), "") << "those who have left have no profile";
  // Called for its effect alone: it fills the row with a present member again, as the one before
  // had left.
  shows(LEADER, MEMBER);
  Raise("action-on-member", "user-9");
  EXPECT_TRUE(game.IsShown("spinnerLayer"));
}

TEST_F(ClubMembers, JoinRequestsAreDecidedOneByOne) {
  auto request = [](const char* code) { return wire::ClubJoinRequests{.GameCode = code}; };
  wire::List<wire::ClubJoinRequests> requests = {request("ONE"), request("TWO")};
  modals::OpenClubRequestsModal(*clubs.clubData);
  Raise("send-requests-list", EventClubRequestsData{.list = &requests});
  game.Run(1);
  Raise("accept-join-requests", 1);
  auto decision = Sent<wire::ClubAcceptRejectRequest>("CJRAC");
  EXPECT_EQ(decision.userGameCode, "TWO");
  EXPECT_EQ(decision.leaderName, Me().name);
  sent.clear();
  // The row is still there until the server has decided, but its request has been sent, so a
  // second tap must not repeat it.
  Raise("accept-join-requests", 1);
  EXPECT_EQ(SentCodes(), "") << "once";
  Raise("remove-user-item", "TWO");
  game.Run(1);
  EXPECT_TRUE(game.Shows("3/4"));
  // Taking the row away does not change the count. Only the arrival of the member turns 3/4 into
  // 4/4, and from then on accepting is refused while rejecting still works.
  Answer("MD", wire::MemberData{.gameCode = "TWO"});
  EXPECT_TRUE(game.Shows("4/4"));
  sent.clear();
  Raise("accept-join-requests", 0);
  EXPECT_TRUE(game.Shows(Text("CLUB_FULL")));
  EXPECT_EQ(SentCodes(), "");
  Raise("reject-join-requests", 0);
  EXPECT_EQ(SentCodes(), "CJRR");
  // Only one row is left, so index 7 points at nothing and has to be passed over.
  Raise("reject-join-requests", 7);
  Raise("remove-user-item", "ONE");
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpenByName("ClubJoinRequestModal"));
}

// Those who follow move up under the finger.
TEST_F(ClubMembers, SteadyTapsLetEverybodyInButNobodyUnseen) {
  auto request = [](const char* code) { return wire::ClubJoinRequests{.GameCode = code}; };
  wire::List<wire::ClubJoinRequests> first = {request("ONE")};
  // All three are to get in, and the fixture's limit of 4 would stop after the first.
  Me().clubMaxMembers = 50;
  modals::OpenClubRequestsModal(*clubs.clubData);
  Raise("send-requests-list", EventClubRequestsData{.list = &first});
  game.Run(1);
  // Others ask while it is open.
  Answer("CLJR", wire::List<wire::Box<wire::ClubJoinRequests>>{request("ONE"), request("TWO"),
                                                               request("THREE")});
  constexpr int kMost = 20;
  std::string accepted;
  int seen = 0;  // for how many taps the first row has stood there
  for (int tap = 0; tap < kMost; ++tap, ++seen) {
    sent.clear();
    Raise("accept-join-requests", 0);
    if (!sent.empty()) {
      // Taps come every 0.25 seconds. After an answer seen is 1 at the next tap and 2 at the one
      // after, so a row must have stood in its place for half a second before a tap on it counts.
      EXPECT_GE(seen, 2);
      std::string code = Sent<wire::ClubAcceptRejectRequest>("CJRAC").userGameCode;
      accepted += code + " ";
      // Status 1 takes the accepted row away, and the next request moves up to index 0, right
      // under the tapping finger.
      Answer("CRS", wire::ClubRequestStatus{.userGameCode = code, .requestStatus = 1});
      seen = 0;
    }
    game.Run(0.25f);
  }
  EXPECT_EQ(accepted, "ONE TWO THREE ");
}

}  // namespace
}  // namespace game
