/*
 * Exercises the club rules by letting test phones send coded messages to a server whose clock
 * moves only when a test passes time. The checks read the answer codes, the players' state and the
 * club's own lines. Each test builds its own server or data folder, so nothing carries over
 * between tests, but within a test the steps build on one another and their order matters. The
 * first group uses a club of players alone, the second passes time to watch rivals chat, donate,
 * join and answer requests. The last one needs no server: it saves clubs to a file and reads them
 * back.
 */
#include "server/clubs/clubs.h"

#include <gmock/gmock.h>

#include <set>

#include "server/clubs/club_chat.h"
#include "server/clubs/club_gifts.h"
#include "server/dices.h"
#include "tests/server/test_phone.h"
#include "wire/account/profile.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/pending_reward.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_donation.h"
#include "wire/social/club_roles.h"
#include "wire/social/presence.h"

namespace server {
namespace {

using enum wire::ClubMemDesignation;
using enum wire::ChatMessageType;

// Two tables drive the same pair of phones, one for changes of role and one for removals. A
// refused change shows as a role that stays as it was, so such rows repeat whom in becomes.
TEST(Clubs, ChecksWhoMayDoWhatToWhom) {
  struct {
    wire::ClubMemDesignation who, whom;
    bool promotes;
    wire::ClubMemDesignation becomes;
  } roles[] = {
      {LEADER, MEMBER, true, COLEADER},  {COLEADER, MEMBER, true, COLEADER},
      {MEMBER, MEMBER, true, MEMBER},    {MEMBER, COLEADER, false, COLEADER},
      {LEADER, COLEADER, false, MEMBER}, {LEADER, MEMBER, false, MEMBER},
      {COLEADER, LEADER, false, LEADER}, {COLEADER, LEADER, true, LEADER},
      {LEADER, COLEADER, true, LEADER},
  };
  ClubServer home;
  TestPhone one(home.server, "one"), other(home.server, "two");
  // Both players enter again before each row, because a removal that succeeded has left the other
  // one without a club. The roles are written after Enter so that they hold whatever role entering
  // gives.
  auto setRoles = [&](wire::ClubMemDesignation who, wire::ClubMemDesignation whom) {
    Enter(home.server, home.club, *one.player, "");
    Enter(home.server, home.club, *other.player, "");
    one.player->user.userClubData->designation = who;
    other.player->user.userClubData->designation = whom;
  };
  for (const auto& c : roles) {
    setRoles(c.who, c.whom);
    one.Say("us", "CPDR",
            wire::ClubPromoteDemote{.userID = other.player->user.userId, .isPromoted = c.promotes});
    EXPECT_EQ(other.player->user.userClubData->designation, c.becomes)
        << int(c.who) << " on " << int(c.whom);
    // Promoting a coleader hands the club over: in the last row the other becomes LEADER and the
    // sender drops to COLEADER, so a club never ends with two leaders. The rows that aim at a
    // LEADER also end in LEADER, but whom was that already, so the sender keeps their role.
    bool handedOver = c.becomes == LEADER && c.whom != LEADER;
    EXPECT_EQ(one.player->user.userClubData->designation, handedOver ? COLEADER : c.who);
  }
  struct {
    wire::ClubMemDesignation who, whom;
    bool removes;
  } removals[] = {{LEADER, COLEADER, true}, {COLEADER, MEMBER, true},  {COLEADER, COLEADER, false},
                  {MEMBER, MEMBER, false},  {COLEADER, LEADER, false}, {LEADER, MEMBER, true}};
  for (const auto& c : removals) {
    setRoles(c.who, c.whom);
    one.Say("us", "CLR", wire::ClubLeaveRequest{.userID = other.player->user.userId});
    // An empty Club() is the sign of a removal. The rows show that rank must be strictly higher: a
    // coleader removes a member, but neither another coleader nor the leader.
    EXPECT_EQ(other.player->Club().empty(), c.removes) << int(c.who) << " on " << int(c.whom);
    EXPECT_THAT(one.Codes(), testing::HasSubstr("CLRA")) << "the client waits for it";
  }
}

// The coleader inherits although the plain member is in the club too, and a club whose last player
// goes is dropped from the list.
TEST(Clubs, GoOnWhenTheirLeaderLeaves) {
  ClubServer home;
  TestPhone leader(home.server, "one", home.club, LEADER);
  TestPhone member(home.server, "two", home.club), second(home.server, "3", home.club, COLEADER);
  // A player leaves with the same CLR message that removes others, by naming their own userId.
  auto leave = [](TestPhone& who) {
    who.Say("us", "CLR", wire::ClubLeaveRequest{.userID = who.player->user.userId});
    EXPECT_EQ(who.Codes(), "CLRA");
  };
  leave(leader);
  EXPECT_EQ(second.player->user.userClubData->designation, LEADER);
  leave(second);
  // The code is taken before the last player leaves, since home.club must not be read once the
  // club is gone.
  wire::Text code = home.club.data.clubCode;
  leave(member);
  EXPECT_FALSE(home.server.clubs.Find(code)) << "nobody is left";
}

TEST(Clubs, OfNewcomersTakeTheirFriends) {
  ClubServer home;
  TestPhone founder(home.server, "one"), guest(home.server, "two");
  const wire::UserPayload& user = founder.player->user;
  // Noted before the club is founded, so that the next check can prove that the price was taken
  // exactly once.
  int64_t gems = user.gems;
  founder.Say("us", "CG", wire::ClubGet{.name = "PAIR", .MinimumLevel = 5});
  ASSERT_NE(founder.player->Club(), "");
  EXPECT_EQ(user.gems, gems - user.ClubCreationCost);
  // The limit is read from the joining player's own ClubMaxMembers. The founder already fills one
  // place, so with 1 the guest is refused and with 2 they get in.
  for (int places : {1, 2}) {
    guest.player->user.ClubMaxMembers = places;
    guest.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = founder.player->Club()});
    EXPECT_EQ(guest.player->Club() == founder.player->Club(), places == 2);
  }
  guest.Say("us", "CE", wire::ClubGet{.name = "MINE"});
  EXPECT_EQ(founder.player->user.userClubData->ClubName, "PAIR") << "only its leader changes it";
}

// Follows one request through each outcome: ignored from a plain member, turned down, accepted,
// and accepted too late.
TEST(Clubs, ClosedOnesAskALeader) {
  ClubServer home;
  home.club.data.type = wire::ClubType::CLOSE;
  TestPhone leader(home.server, "one", home.club, LEADER), member(home.server, "2", home.club);
  TestPhone guest(home.server, "three");
  const wire::Text& code = home.club.data.clubCode;
  // Saying so makes no invitation.
  guest.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = code, .throughInvite = true});
  // The guest hears that a request was made, the leader is asked to decide, and the plain member
  // hears nothing, as they have no say.
  EXPECT_EQ(guest.Codes(), "CR");
  EXPECT_EQ(leader.Codes(), "CLJR");
  EXPECT_EQ(member.Codes(), "");
  // A decision names the guest by gameCode, not by userId, and the same message serves for
  // accepting and for turning down.
  wire::ClubAcceptRejectRequest decision{.userGameCode = guest.player->user.gameCode};
  member.Say("us", "CJRAC", decision);
  EXPECT_EQ(guest.player->Club(), "");
  leader.Say("us", "CJRR", decision);
  // Turning down uses up the request, so this acceptance finds nothing to accept. The guest has to
  // ask again before the next one works.
  leader.Say("us", "CJRAC", decision);
  EXPECT_EQ(guest.player->Club(), "") << "they were turned down";
  guest.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = code});
  leader.Say("us", "CJRAC", decision);
  EXPECT_EQ(guest.player->Club(), code);
  // The guest is in by now and the request is spent, so a repeated acceptance changes nothing and
  // is answered with status 3.
  leader.Say("us", "CJRAC", decision);
  EXPECT_EQ(leader.Heard<wire::ClubRequestStatus>("CRS")[0].requestStatus, 3);
  // Who has found another club meanwhile stays there.
  TestPhone founder(home.server, "four");
  // The request is still open when the founder makes a club of their own. Accepting it afterwards
  // must not pull them out of that club.
  founder.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = code});
  founder.Say("us", "CG", wire::ClubGet{.name = "PAIR"});
  leader.Say("us", "CJRAC",
             wire::ClubAcceptRejectRequest{.userGameCode = founder.player->user.gameCode});
  EXPECT_EQ(founder.player->user.userClubData->ClubName, "PAIR");
}

TEST(Clubs, AnInvitationLeadsFromOneToAnother) {
  ClubServer home;
  home.club.data.type = wire::ClubType::CLOSE;
  const wire::Text& code = home.club.data.clubCode;
  TestPhone host(home.server, "one", home.club, LEADER);
  TestPhone founder(home.server, "two"), mate(home.server, "three");
  founder.Say("us", "CG", wire::ClubGet{.name = "PAIR"});
  wire::Text before = founder.player->Club();
  ASSERT_NE(before, "");
  // Gives the founder somebody to lead, which is what holds them back further down.
  mate.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = before});
  // Claims an invitation to the closed club and returns the club the guest is in afterwards, so a
  // refusal shows as the old code, or as an empty one for a guest without a club.
  auto accept = [&](TestPhone& guest) {
    guest.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = code, .throughInvite = true});
    return guest.player->Club();
  };
  EXPECT_EQ(accept(mate), before) << "nobody has asked them";
  // Invitations are addressed by fbid. Both are sent before either is used, so the refusal that
  // follows comes from the founder's role and not from a missing invitation.
  for (TestPhone* guest : {&founder, &mate}) host.Say("us", "CI", guest->player->user.fbid);
  EXPECT_EQ(accept(founder), before) << "a leader stays with the others";
  // The order matters: once the mate has moved, the founder is alone and may follow. Their
  // invitation has outlived the refused attempt, and their old club empties and disappears.
  EXPECT_EQ(accept(mate), code);
  EXPECT_EQ(accept(founder), code);
  EXPECT_FALSE(home.server.clubs.Find(before)) << "nobody is left";
  // Puts the founder out again to show that the invitation was used up. The same claim now leaves
  // them without a club.
  host.Say("us", "CLR", wire::ClubLeaveRequest{.userID = founder.player->user.userId});
  EXPECT_EQ(accept(founder), "") << "it counts once";
}

TEST(Clubs, DonationsMoveWhatTheDonorHas) {
  ClubServer home;
  TestPhone asker(home.server, "one", home.club), donor(home.server, "two", home.club);
  wire::UserPayload& from = donor.player->user;
  wire::UserPayload& to = asker.player->user;
  asker.Write({.type = RequestDice, .diceID = "2", .faceID = 1});
  // The gift carries the line just as the server posted it, so that the server can match it to the
  // request.
  wire::PostChat gift{.data = home.club.lines[0]};
  int before = wire::DiceValue(to.diceData["2"]).Copies(1);
  donor.player->donations.push_back({.type = 6, .coins = 5});  // while they were away
  // Takes two copies away and leaves one. The donation that follows must fail, since a donor keeps
  // the last copy of a face.
  GiveFaces(from, "2", 1, -2);
  donor.Say("us", "CDM", gift);
  ASSERT_EQ(wire::DiceValue(from.diceData["2"]).Copies(1), 1) << "the only one stays";
  // Now there are three copies, so one can go: the donor ends with 2 and the asker with one more
  // than before.
  GiveFaces(from, "2", 1, 2);
  donor.Say("us", "CDM", gift);
  EXPECT_EQ(wire::DiceValue(from.diceData["2"]).Copies(1), 2);
  EXPECT_EQ(wire::DiceValue(to.diceData["2"]).Copies(1), before + 1);
  EXPECT_EQ(donor.Heard<wire::DonationsReceived>("CDMA")[0].FaceId, -1);
  EXPECT_EQ(from.userClubData->donations, 1);
  // A gift waits for its own confirmation, not for that of what the player has given.
  donor.Say("us", "CPR", wire::Text());
  // The gift of 5 coins put in before is still pending, so confirming one's own donation has not
  // cleared what one is owed.
  EXPECT_EQ(donor.Ask<wire::PendingRewardAck>("PR", "PRA").donationReceived.size(), 1u);
  donor.Say("us", "CDM", gift);
  EXPECT_EQ(wire::DiceValue(from.diceData["2"]).Copies(1), 2) << "once for each request";

  // The server knows what was asked for.
  asker.player->clubRequestTime = 0;
  // With clubRequestTime back at 0 the asker can post a second request right after the first.
  asker.Write({.type = RequestGem});
  // The amount in the message is false on purpose. The donor must lose what the posted request
  // calls for, whatever maxAmt the message claims.
  gift.data = wire::ClubChatMessage{.type = RequestGem, .gameCode = to.gameCode, .maxAmt = -500};
  // With 0 gems the donation fails and the balance stays at 0 instead of going negative; with 1
  // gem it succeeds and also ends at 0.
  for (int gems : {0, 1}) {
    from.gems = gems;
    donor.Say("us", "CDM", gift);
    EXPECT_EQ(from.gems, 0);
  }
  // A complete request goes.
  home.club.lines.back().count = home.club.lines.back().maxAmt - 1;
  // The request lacks one gift, so this one completes it and its line is removed. The line that is
  // left is the request for dice.
  GiveTo(home.server, home.club, {.gameCode = "X"}, home.club.lines.back());
  EXPECT_EQ(home.club.lines.size(), 1u);
}

TEST(Clubs, GiftsAreClaimedOnceByAsManyAsThereAre) {
  ClubServer home;
  TestPhone buyer(home.server, "one", home.club), one(home.server, "two", home.club);
  TestPhone other(home.server, "three", home.club);
  PostOffer(home.server, home.club, MemberOf(*buyer.player), 5, 1);
  // Both offers are posted at the same moment of the clock. Their Text must still differ, because
  // a claim names its offer by that text.
  PostOffer(home.server, home.club, MemberOf(*buyer.player), 5, 1);
  EXPECT_NE(home.club.lines[0].Text, home.club.lines[1].Text);
  // Returns the error of the claim: empty for success, "1" for a second claim, "2" for the buyer's
  // own offer, "3" for an unknown one and "4" when no place is left.
  auto claim = [&](TestPhone& who, const std::string& time) {
    who.Say("us", "COC", wire::ClubOfferCollect{.timeStamp = time});
    return std::string(who.Heard<wire::ClubOfferCollectData>("COCA")[0].error);
  };
  const std::string time = home.club.lines[0].Text;
  int64_t gems = one.player->user.gems;
  EXPECT_EQ(claim(buyer, time), "2");
  EXPECT_EQ(claim(one, time), "");
  // The offer has no place left here either, so the check for an earlier claim has to come before
  // the one for free places, or the answer would be "4".
  EXPECT_EQ(claim(one, time), "1");
  EXPECT_EQ(claim(other, time), "4");
  EXPECT_EQ(claim(other, "7"), "3");
  EXPECT_EQ(one.player->user.gems, gems + 5);
}

// --- Rivals ---

TEST(ClubLife, ASinglePlayerFindsALivingPlace) {
  ClubServer home;
  TestPhone me(home.server, "one");
  me.Say("us", "CL", wire::ClubDataList{.languageCode = "ES", .countryCode = "MX"});
  auto clubs = me.Heard<wire::List<wire::Box<wire::ClubData>>>("CLA")[0];
  ASSERT_EQ(clubs.size(), 20u);
  EXPECT_EQ(clubs[0]->countryCode, "MX");
  me.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = clubs[0]->clubCode});
  EXPECT_EQ(me.Codes(), "CJRA");
  me.Read();
  auto page = me.Heard<wire::FetchChatsAck>("FLA")[0].list;
  std::set<wire::ChatMessageType> kinds;
  // Collecting the types in a set counts the different kinds of line, so a page of one kind
  // repeated would fail.
  for (const auto& line : page) kinds.insert(line->type);
  EXPECT_GE(kinds.size(), 5u);

  me.Write({.type = RequestCoin});
  int64_t coins = me.player->user.coins;
  home.clock.Pass(60);
  EXPECT_GT(me.player->user.coins, coins);
  // New lines must be numbered 1, 2, 3 and so on, without a gap or a repeat.
  int sequence = 0;
  for (const auto& line : me.Heard<wire::ClubChatMessage>("PMA")) {
    EXPECT_EQ(line.Sequence, ++sequence);
  }
  EXPECT_GT(sequence, 3);

  // Nobody is there to see it.
  me.Say("ch", "UU", wire::SubscribeUser());
  // Lines may still come in this first minute. The count is taken after it, and the ten minutes
  // that follow must add none.
  home.clock.Pass(60);
  Club& club = *home.server.clubs.Find(clubs[0]->clubCode);
  size_t lines = club.lines.size();
  home.clock.Pass(600);
  EXPECT_EQ(club.lines.size(), lines);
}

TEST(ClubLife, OnlyTheFirstReaderBringsAPast) {
  ClubServer home;
  auto club = std::ranges::find_if(home.server.clubs.All(), [](const auto& each) {
    return each->rivals.size() > 20 && each->data.type == wire::ClubType::OPEN;
  });
  TestPhone me(home.server, "one", **club);
  me.Read();
  TestPhone other(home.server, "two", **club);
  other.Read();
  // Had the second reader brought another past, its lines would have reached the first phone as
  // PMA after the page.
  EXPECT_EQ(me.Codes(), "FLA");
}

TEST(ClubLife, AllMembersSeeHowManyAreThere) {
  ClubServer home;
  auto club = std::ranges::find_if(home.server.clubs.All(),
                                   [](const auto& each) { return each->rivals.size() > 20; });
  TestPhone me(home.server, "one", **club), other(home.server, "two", **club);
  me.Read();
  home.clock.Pass(30);
  std::set<int> told;
  for (int i = 0; i < 5; ++i) {
    home.clock.Pass(15 * 60);
    // Counted at the same moment of the clock at which the last SU is checked, so both phones must
    // have been told of the latest change.
    int there = CountThere(home.server, **club);
    for (const auto* member : {&me, &other}) {
      auto news = member->Heard<wire::StatusUpdate>("SU");
      ASSERT_FALSE(news.empty());
      EXPECT_EQ(news.back().clubActiveCount, there);
    }
    told.insert(there);
  }
  EXPECT_GT(told.size(), 1u) << "they come and go";
}

TEST(ClubLife, YoungClubsGrow) {
  ClubServer home;
  TestPhone me(home.server, "one", home.club, LEADER);
  me.Read();
  home.clock.Pass(120);
  size_t members = home.club.rivals.size();
  EXPECT_GT(members, 2u);
  // Once the club is closed, newcomers land in requests instead of rivals, so the number of
  // members stands still until a leader accepts one.
  home.club.data.type = wire::ClubType::CLOSE;
  home.clock.Pass(60);
  EXPECT_EQ(home.club.rivals.size(), members);
  ASSERT_FALSE(home.club.requests.empty());
  me.Say("us", "CJRAC",
         wire::ClubAcceptRejectRequest{.userGameCode = home.club.requests[0]->GameCode});
  EXPECT_EQ(home.club.rivals.size(), members + 1);
  // The friend asks before hours of requests from rivals pile up. The list stays within 50, yet
  // trimming it must not drop a real player.
  TestPhone friendly(home.server, "friend");
  friendly.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = home.club.data.clubCode});
  home.clock.Pass(5 * 3600);
  EXPECT_LE(home.club.requests.size(), 50u) << "which the leaders get with each new one";
  auto isFriend = [&](const auto& request) {
    return request->GameCode == friendly.player->user.gameCode;
  };
  EXPECT_TRUE(std::ranges::any_of(home.club.requests, isFriend)) << "among all the others";
}

TEST(ClubLife, EveryMembersProfileTellsTheirClub) {
  ClubServer home;
  TestPhone me(home.server, "one");
  for (const auto& club : home.server.clubs.All()) {
    // A club of players alone, such as the one in the fixture, has no rivals[0] to ask about.
    if (club->rivals.empty()) continue;
    const wire::MemberData& leader = *club->rivals[0];
    me.Say("us", "GP", wire::GetProfile{.userId = leader.userID});
    auto profile = me.Heard<wire::Profile>("GP").back();
    EXPECT_EQ(profile.clubName, club->data.name);
    EXPECT_EQ(profile.BadgeID, club->data.badgeID);
    EXPECT_EQ(profile.Designation, int(leader.Designation));
  }
}

TEST(ClubLife, RivalsDecideWhoJoins) {
  ClubServer home;
  TestPhone me(home.server, "one");
  for (const auto& club : home.server.clubs.All()) {
    if (club->data.type != wire::ClubType::CLOSE) continue;
    me.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = club->data.clubCode});
    break;
  }
  EXPECT_EQ(me.Codes(), "CR");
  // No player leads this club, so the acceptance within these 20 seconds can only come from its
  // rivals.
  home.clock.Pass(20);
  EXPECT_EQ(me.Codes(), "CR CJRA RA");
}

TEST(Clubs, AreThereAgainAfterARestart) {
  tests::TemporaryData data;
  std::string file = data.Folder() + "/clubs.json";
  size_t count = 0;
  {
    // This object lives in its own scope and is gone before the second one reads the file, so what
    // comes back can only come from the disk.
    server::Clubs clubs(file);
    clubs.Add({.name = "ROOKS"}).lines.push_back({.Text = "hello"});
    count = clubs.All().size();
    clubs.Save();
  }
  server::Clubs clubs(file);
  EXPECT_EQ(clubs.All().size(), count);
  // The added club is still the last one, so the order of the clubs survives as well as their
  // lines.
  EXPECT_EQ(clubs.All().back()->lines[0].Text, "hello");
}

}  // namespace
}  // namespace server
