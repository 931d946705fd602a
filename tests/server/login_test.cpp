/*
 * Checks how phones reach their accounts and what the server then tells friends about each other:
 * logins, names, codes, invitations, saved data and chat lines. Each test has a new server and two
 * phones that already have players. It sends messages as a phone would, or changes the account
 * directly, and then looks at what the phones heard and what the server holds.
 */
#include <gmock/gmock.h>

#include <ctime>
#include <set>

#include "engine/characters.h"
#include "engine/files.h"
#include "server/buddies.h"
#include "server/new_player.h"
#include "server/presence.h"
#include "tests/server/test_phone.h"
#include "wire/account/profile.h"
#include "wire/social/buddy.h"
#include "wire/social/lobby_chat.h"
#include "wire/social/presence.h"
#include "wire/social/referral.h"

namespace server {
namespace {

// A server, and how its clients come to it.
struct LoginTest : testing::Test {
  // Returns the first account heard, or an empty one if the server sent none, so a test can also
  // ask where no answer is due.
  wire::UserPayload Fetch(TestPhone& phone, const wire::UserGet& wanted = {}) {
    phone.Say("us", "UG", wanted);
    auto accounts = phone.Heard<wire::UserPayload>("UG");
    return accounts.empty() ? wire::UserPayload() : accounts.at(0);
  }
  static void Join(TestPhone& phone, const wire::RouterJoin& join) {
    phone.server.LogIn(phone, *phone.player);
    // Without its player the phone has to be recognised anew, from what the join message says.
    phone.player = nullptr;
    phone.Say("jo", "", join);
  }

  // Members are made in this order: the phones need the server, and the reference needs the world
  // that holds it.
  ClubServer world;
  Server& server = world.server;
  TestPhone anna{server, "phone of anna"}, bram{server, "phone of bram"};
};

// Everybody sees the ids of guests.
TEST_F(LoginTest, AGuestIsKnownByTheDevice) {
  wire::Text fbid = anna.player->user.fbid, id = anna.player->user.userId;
  Player* thief = bram.player;
  // Shows the id and fbid of anna on the device of bram. The device decides, so he gets his own
  // account, by either way of asking.
  Join(bram, {.userId = id, .deviceId = "phone of bram", .fbid = fbid});
  EXPECT_EQ(Fetch(bram, {.fbid = fbid}).userId, thief->user.userId);
  EXPECT_EQ(Fetch(bram, {.fbDeviceLogin = true}).userId, thief->user.userId);
  EXPECT_TRUE(anna.player);
  // Whom the server has forgotten gets in again.
  Join(anna, {.userId = "77", .deviceId = "a phone from before", .fbid = "guest-77"});
  // A new account with the next number, not the 77 that was asked for.
  EXPECT_EQ(Fetch(anna).userId, "3");
}

TEST_F(LoginTest, LongIdsGetNoAccount) {
  size_t players = server.players.All().size();
  Fetch(anna, {.fbid = std::string(100'000, 'y')});
  Join(anna, {.deviceId = std::string(100'000, 'x')});
  Fetch(anna);
  // Neither the long fbid nor the long device id may have added a player.
  EXPECT_EQ(server.players.All().size(), players);
}

// Otherwise a busy server does little else.
TEST_F(LoginTest, WhatManyAreToldAtOnceIsKeptOnce) {
  auto kept = [&] {
    auto file = engine::files::Read(server.folder + "/players.json");
    return file && file->find(anna.player->user.name) != file->npos;
  };
  // Both numbers are drawn before the change. Keeping the first writes everything up to then, so
  // the second finds its news already written and writes nothing. Only a new number gets the later
  // name into the file.
  int64_t first = server.Tell(), second = server.Tell();
  anna.player->user.name = "Anna";
  server.Keep(first);
  EXPECT_TRUE(kept());
  anna.player->user.name = "Nobody was told";
  server.Keep(second);
  EXPECT_FALSE(kept());
  server.Keep(server.Tell());
  EXPECT_TRUE(kept());
}

TEST_F(LoginTest, ManyFriendsDontHoldTheServerUp) {
  std::string friends;
  for (int i = 0; i < 100'000; ++i) friends += std::to_string(i) + "|";
  std::clock_t start = std::clock();  // of work, however busy the machine is
  anna.Say("st", "SG", wire::StatusGet{.friends = friends});
  EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 10);
  // Each id gets its entry, also those that no player has.
  EXPECT_EQ(anna.Heard<wire::StatusUpdate>("SU").at(0).list.size(), 100'000u);
}

TEST_F(LoginTest, AnInvitationIsNewsOnce) {
  int64_t gems = bram.player->user.gems;
  wire::UserGet throughLink{.referrer = anna.player->user.userId};
  wire::UserPayload first = Fetch(bram, throughLink);
  EXPECT_TRUE(first.referralInstall && first.installClaimed);
  // The bonus is already in the account that brings the news.
  EXPECT_EQ(first.gems, gems + first.referralBonus);
  EXPECT_FALSE(Fetch(bram, throughLink).referralInstall);
  EXPECT_EQ(anna.player->user.gems, gems) << "her phone knows nothing yet";
  // Her own login tells her of one invitation and pays for it; the next has nothing new to tell.
  EXPECT_EQ(Fetch(anna).referralCount, 1);
  EXPECT_EQ(Fetch(anna).referralCount, 0);
  EXPECT_EQ(anna.player->user.gems, gems + first.referralBonus);
}

// New accounts cost nothing.
TEST_F(LoginTest, InvitationsMakeNobodyRich) {
  auto paid = [&] {
    // Each call brings a hundred new accounts. The second hundred must add nothing, so the limit
    // lies within the first.
    for (int i = 0; i < 100; ++i) RewardInvitation(anna.player, server.players.Add("", "new"));
    return anna.player->inviteGems;
  };
  int gems = paid();
  EXPECT_GT(gems, 0);
  EXPECT_EQ(paid(), gems);
}

TEST_F(LoginTest, AWrongCodeOfAFriendSaysWhy) {
  auto enter = [&](const wire::Text& code) {
    wire::ReferralCode entered{.referralCode = code};
    return bram.Ask<wire::ReferralReward>("RC", "RC", entered).errorMessage;
  };
  EXPECT_EQ(enter("PAWN9999"), "INVALID_INVITE_CODE");
  EXPECT_EQ(enter(bram.player->user.gameCode), "INVALID_INVITE_CODE") << "their own";
  // Case doesn't matter, and an empty message means that the code was accepted. After that even a
  // right code is refused.
  EXPECT_EQ(enter(engine::characters::Lower(anna.player->user.gameCode)), "");
  EXPECT_EQ(enter(anna.player->user.gameCode), "ALREADY_USED_INVITE");
}

// Phones take codes of eight characters.
TEST_F(LoginTest, EverybodyHasACodeThatCanBeTyped) {
  std::set<std::string> codes;
  // The numbers lie on both sides of where they gain a digit, and the set shows that no two share
  // a code.
  for (int number : {1, 1'000, 9'999, 10'000, 100'001}) {
    std::string code = NewPlayer(number).gameCode;
    EXPECT_EQ(code.size(), 8u);
    codes.insert(code);
  }
  EXPECT_EQ(codes.size(), 5u);
}

// On a bad line, that of a connection which the phone gave up arrives after that of the next one.
TEST_F(LoginTest, ALateLoginDoesNotThrowThePlayerOut) {
  // Leaves the old connection without a player, while the next one gets the account through the
  // same device.
  Player* me = std::exchange(bram.player, nullptr);
  TestPhone next(server, "phone of bram");
  bram.Say("jo", "", wire::RouterJoin{.userId = me->user.userId, .deviceId = "phone of bram"});
  bram.Say("us", "UG", wire::UserGet());
  EXPECT_EQ(next.player, me);
  // The newer connection keeps the player and hears nothing of the late login.
  EXPECT_EQ(next.Codes(), "");
  EXPECT_EQ(bram.player, nullptr);
}

// Its phones are let in twice, and send their last lines each time.
TEST_F(LoginTest, AServerThatLostItsKeyTellsNoLineTwice) {
  Befriend(anna.player->user, bram.player->user);
  wire::LobbyChatMessage line{
      .message = "Hi", .timeDifference = 1, .RecipientFbid = bram.player->user.fbid};
  anna.Say("ch", "SLC", line);
  wire::YRMessage sealed;
  sealed.RouterHeader = "us";
  sealed.PayloadURI = "UG";
  // A payload the server has no key for, as from a phone that missed the change of key.
  sealed.EncryptedPayload = "for the old key";
  server.Receive(anna, engine::crypto::ToBase64(wire::ToJson(sealed)));
  // The same line again, as phones send it after being let in anew. The friend must hear it once
  // in all.
  anna.Say("ch", "SLC", line);
  EXPECT_EQ(bram.Heard<wire::LobbyChatMessage>("SLC").size(), 1u);
}

TEST_F(LoginTest, NobodyFloodsAFriend) {
  Befriend(anna.player->user, bram.player->user);
  auto write = [&](int lines) {
    for (int i = 0; i < lines; ++i) {
      anna.Say("ch", "SLC",
               wire::LobbyChatMessage{.message = std::to_string(i),
                                      .RecipientFbid = bram.player->user.fbid});
    }
    return bram.Heard<wire::LobbyChatMessage>("SLC").size();
  };
  EXPECT_EQ(write(100), 100u) << "as after a break";
  // Far fewer than a thousand get through; the rest are dropped.
  EXPECT_LT(write(1'000), 250u);
  TestPhone again(server, "another phone");
  // Moves the player to another connection, and the swap gives it back to the phone that writes.
  // The allowance has to stay with the player.
  server.LogIn(again, *std::exchange(anna.player, nullptr));
  std::swap(anna.player, again.player);
  EXPECT_LT(write(1'000), 250u) << "also on a new connection";
  world.clock.Pass(600);
  // Forgets the earlier lines, so that the last hundred are counted alone. Ten minutes were enough
  // to allow them again.
  bram.heard.clear();
  EXPECT_EQ(write(100), 100u);
}

TEST_F(LoginTest, LinesOfFriendsWaitUntilTheyAreConfirmed) {
  Befriend(anna.player->user, bram.player->user);
  auto write = [&](const char* text) {
    anna.Say("ch", "SLC",
             wire::LobbyChatMessage{.message = text, .RecipientFbid = bram.player->user.fbid});
  };
  auto fetch = [&] {
    bram.Say("ch", "FLC", wire::Text());
    std::string lines;
    auto page = bram.Heard<wire::List<wire::Box<wire::LobbyChatMessage>>>("FLCA").at(0);
    for (const auto& line : page) {
      // Each line is followed by its age in seconds, so "one 60" was written a minute before it
      // was fetched.
      lines += line->message + " " + std::to_string(line->timeDifference) + " ";
    }
    return lines;
  };
  write("one");
  world.clock.Pass(60);
  EXPECT_EQ(fetch(), "one 60 ");
  write("two");  // crosses the confirmation
  // Confirms only what the last fetch brought. The second line came after it and has to be there
  // still.
  bram.Say("ch", "LCD", wire::Text());
  EXPECT_EQ(fetch(), "two 0 ");
}

TEST_F(LoginTest, AFriendIsHeardUnlessMuted) {
  Befriend(anna.player->user, bram.player->user);
  wire::LobbyChatMessage line{.message = "Hi", .RecipientFbid = bram.player->user.fbid};
  for (size_t lines : {1, 0, 1}) {
    anna.Say("ch", "SLC", line);
    EXPECT_EQ(bram.Heard<wire::LobbyChatMessage>("SLC").size(), lines);
    // The same message mutes and unmutes, so the line is heard, then not, then heard again.
    bram.Say("us", "LMU", wire::LobbyChatUserPref{.fbID = anna.player->user.fbid});
  }
}

// The server reads all of it when it starts.
TEST_F(LoginTest, ALineKeepsNoMoreThanItsWords) {
  Befriend(anna.player->user, bram.player->user);
  std::string much(100'000, 'x');
  anna.Say(
      "ch", "SLC",
      wire::LobbyChatMessage{
          .name = much, .fbID = much, .message = "hello", .RecipientFbid = bram.player->user.fbid});
  ASSERT_EQ(anna.player->lastLines.size(), 1u);
  for (const TestPhone* phone : {&anna, &bram}) {
    // A whole account must be shorter than the name alone that was sent with the line.
    EXPECT_LT(wire::ToJson(*phone->player).size(), much.size());
  }
}

TEST_F(LoginTest, ANameIsChosenOnce) {
  for (const char* name : {"Anna", "Bea"}) anna.Say("us", "NC", wire::NameChange{.name = name});
  // Neither a second change nor the name sent with a login replaces the first choice.
  EXPECT_EQ(Fetch(anna, {.name = "Pawn"}).name, "Anna") << "whatever the phone is called";
}

TEST_F(LoginTest, ANameMovesNoOtherPartOfABuddy) {
  Join(anna, {.deviceId = "phone of anna"});
  Fetch(anna, {.name = "a:b"});
  Befriend(anna.player->user, bram.player->user);
  const wire::Text& known = bram.player->user.gameBuddy[anna.player->user.fbid];
  // Two colons part the fields of a buddy. The one in the name "a:b" would make a third and shift
  // what follows it.
  EXPECT_EQ(std::ranges::count(known, ':'), 2) << known;
}

TEST_F(LoginTest, WhoIsNoFriendAnyMoreLearnsIt) {
  Befriend(anna.player->user, bram.player->user);
  bram.Say("us", "RB", wire::RemoveBuddyUserserver{.buddyFbid = anna.player->user.fbid});
  // She asked for nothing: the server sends her the account, now without the buddy, of its own
  // accord.
  ASSERT_FALSE(anna.Heard<wire::UserPayload>("UG").empty());
  EXPECT_TRUE(anna.Heard<wire::UserPayload>("UG").back().gameBuddy.empty());
}

}  // namespace
}  // namespace server
