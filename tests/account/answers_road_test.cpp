// What players ask for and what comes of it, against the real server.

#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "economy/purchase_manager.h"
#include "engine/phone/store.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/waitlist_manager.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "tests/support/game/game_fixture.h"
#include "tests/support/game/online_player.h"
#include "wire/competitions/lb_event.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/purchase.h"
#include "wire/economy/spin.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_donation.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"
#include "wire/social/referral.h"

namespace game {
namespace {

// Each test begins in an empty lobby as the player "fb-1". PlayAs signs in another account, or the
// same one anew, so values copied from Me() before it belong to the earlier session.
class AnswersRoadTest : public testing::Test, public tests::OnlinePlayer {
 protected:
  AnswersRoadTest() { OpenEmptyLobby(game); }
  // Sends a request, and waits for the event that its answer raises.
  template <class... Payload>
  void Ask(const char* code, std::string_view event, Payload... payload) {
    // A test makes many of these calls, and the trace names the request in whatever fails during
    // one.
    SCOPED_TRACE(code);
    bool isHeard = false;
    // Set before the request goes out, so that the answer cannot be missed. It refers to the local
    // isHeard, so it has to be taken away again before this method returns.
    EventManager::witness = [&](std::string_view raised, const EventData* data) {
      if (raised != event) return;
      isHeard = true;
      // Other payloads leave offerId as it was. The club test later sends it back to collect the
      // offer.
      if (auto* line = PayloadOf<EventSendChatMessage>(data)) offerId = line->msg->Text;
    };
    Network::Send("us", code, payload...);
    Wait([&] { return isHeard; });
    EventManager::witness = nullptr;
  }
  UserData& Me() { return CurrentUser(); }

  std::string offerId;  // of the last club pack heard of
};

TEST_F(AnswersRoadTest, Rewards) {
  int64_t gold = Me().gold;
  Ask("OC", "open-chest", wire::OpenChest{.type = wire::ChestType::KillChest});
  EXPECT_GT(Me().gold, gold);
  Ask("CDR", "collect-dice-ack", wire::UseDice{.diceId = "1"});  // which the chest completed
  EXPECT_TRUE(Me().isDiceCollectedBefore);
  gold = Me().gold;
  // A refused request raises its event as well, so the wait ends either way and only the unchanged
  // gold shows the refusal.
  Ask("OAKC", "open-chest", wire::OpenChest{.type = wire::ChestType::KillChest});  // is not full
  EXPECT_EQ(Me().gold, gold);
  Ask("CAR", "chest-ad-reward", wire::ChestType::KillChest);
  Ask("GAR", "ad-reward", wire::GetAdReward{.adNumber = Me().adNum});
  EXPECT_EQ(Me().adNum, 1);
  Ask("GGEAR", "game-end-ad-reward", wire::GetGameEndAdReward{.betAmount = 1000});

  // Taken before the requests, because each of them uses up one entry and the counts must drop by
  // exactly one.
  int spins = Me().GetSpinCount(), rolls = Me().GetMagicRollsCount();
  Ask("US", "use-spin-ack", wire::UseSpin{.info = Me().spins[0]});
  Ask("UMR", "use-mr-ack", wire::UseMagicRoll{.info = Me().magicRolls[0]});
  EXPECT_EQ(Me().GetSpinCount(), spins - 1);
  EXPECT_EQ(Me().GetMagicRollsCount(), rolls - 1);
  EXPECT_GT(Me().magicRolledVal[0], 0);

  gold = Me().gold;
  Ask("BGI", "gem-island-bought", wire::BuyGemIsland{.islandName = "Driftwood"});
  EXPECT_EQ(Me().gold, gold - 5000);
  Ask("GID", "gem-island-data-update");
  Ask("CIG", "claim-update");
  // Below one instead of exactly zero, which leaves room for what fills in after the claim.
  EXPECT_LT(Me().gemIslandData.fillCount, 1);

  // All of it is what the server remembers.
  gold = Me().gold;
  int64_t gems = Me().gems;
  // This is the player the test began with. Signing in again replaces the local account with the
  // server's, so equal sums show that the server booked the changes too.
  PlayAs("fb-1");
  EXPECT_EQ(Me().gold, gold);
  EXPECT_EQ(Me().gems, gems);

  Ask("CB", "hud-update");
  EXPECT_EQ(Me().cardBonus->quantity.size(), 3u);
  // Collects the bonus, after which no other one can be collected for now.
  Ask("CBS", "hud-update", wire::CardSelect{.multiplier = 1});
  EXPECT_FALSE(Me().CanCollectBonus());
  Ask("CBSA", "card-select-again", int32_t{1});
}

// Follows a purchase from the store's report to the account: the receipt is confirmed to the
// store, the dialog is closed, and the gold has grown. Packs paid for in the game's own currency
// take a shorter way, with one request.
TEST_F(AnswersRoadTest, Purchases) {
  auto& purchases = *PurchaseManager::Instance();
  phone.store.products = {{.id = "coins_1", .available = true}};
  purchases.InitializePurchasing();
  phone.store.initializing.back().answer(true);
  game.Run();
  int64_t gold = Me().gold;
  // Makes the receipt known to the server before the phone reports the purchase with the same
  // token.
  server.Sell("coins_1", "receipt");
  phone.store.Raise(phone.store.purchased,
                    engine::Purchase{.productId = "coins_1", .token = "receipt"});
  Wait([&] { return !phone.store.confirmed.empty(); });
  // The dialog comes through the waitlist, which is resumed by hand here; waiting for "Okay"
  // before this would not end.
  WaitlistManager::Instance()->Resume();
  Wait([&] { return game.Shows("Okay"); });
  game.Run(0.5f);
  game.Tap("Okay");
  EXPECT_EQ(Me().gold, gold + 10'000);
  Ask("IGP", "non-curr-buy-success", wire::InGamePurchase{.pkgID = "token_boost_1"});
  EXPECT_EQ(Me().newKillBoosterLeft, 3);
  // Failure raises an event of its own, so the name waited for already tells the outcome.
  Ask("IGP", "non-curr-buy-fail", wire::InGamePurchase{.pkgID = "unknown"});
}

TEST_F(AnswersRoadTest, Dices) {
  Ask("UD", "use-dice-ack", wire::UseDice{.diceId = "71"});
  EXPECT_EQ(Me().activeDice, "71");
  Ask("CDR", "collect-dice-ack", wire::UseDice{.diceId = "2"});  // is not complete
  Ask("CRD", "craft-dice-ack", wire::CraftDice{.baseDice = "1", .craftedDice = "32"});
  // The acknowledgement comes even though nothing was crafted; the empty list is what shows the
  // refusal.
  EXPECT_THAT(Me().craftDices, testing::IsEmpty());
  Ask("SD", "send-dice-ack", wire::SendDice{.diceId = "2", .faceId = 6, .snuId = "fb-9"});
  Ask("DU", "dice-upgrade", wire::DiceUpgrade{.diceId = "1"});
  Ask("DS", "dice-setting", wire::DiceSetting{.diceSettings = {{"1:1", "1"}}});
  EXPECT_EQ(*Me().diceSettings.Get("1:1"), "1");
}

TEST_F(AnswersRoadTest, Competitions) {
  Ask("LM", "league-data");
  EXPECT_GT(LeagueManager::Instance()->GetSelf()->rank, 0);
  Ask("LME", "league-data");  // no gift is reached yet
  EXPECT_EQ(LeagueManager::Instance()->GetSelf()->milestone, 0);
  Ask("LE", "lb-event-config");
  // Those that run come first.
  auto events = The<ConfigManager>().GetSortedLbEvent();
  // One event that can be joined and one that cannot yet be are needed. As the list is sorted, its
  // front and back serve as these.
  ASSERT_GE(events.size(), 2u);
  wire::Text open = events.front().first, later = events.back().first;
  int64_t gold = Me().gold;
  int cost = events.front().second->roomCost;
  // The refused one is tried first, while no event is joined. The gold was read before both
  // attempts, so the sum below also shows that the refusal cost nothing.
  Ask("LJ", "lb-event-join", later);
  EXPECT_EQ(Me().lbEventId, "");
  Ask("LJ", "lb-event-join", open);
  EXPECT_EQ(Me().lbEventId, open);
  EXPECT_EQ(Me().gold, gold - cost);
  Ask("LGI", "lb-event-info", open);
  Ask("LEH", "lb-event-hist");
  Ask("LS", "lb-event-streak", true);
  Ask("BBI", "big-bet-config-update");
}

TEST_F(AnswersRoadTest, Friends) {
  // Read before PlayAs, since Me() is the invited player afterwards.
  std::string inviter = Me().gameCode;
  PlayAs("fb-2");
  int64_t gems = Me().gems;
  Ask("RC", "referral-reward", wire::ReferralCode{.referralCode = inviter});
  EXPECT_EQ(Me().gems, gems + 50);
  Ask("RC", "referral-reward", wire::ReferralCode{.referralCode = inviter});  // only once
  // Still compared with the gems from before the first request, so both together bring 50.
  EXPECT_EQ(Me().gems, gems + 50);
  Ask("CS", "club-status-update");
  auto& friends = *FriendsManager::Instance();
  // Marked online by hand, so that the answer has something to change: fb-2 is playing now, and
  // the wait ends when fb-1 is reported as offline.
  friends.fbFriends["fb-1"] = {.online = true};
  friends.FetchStatus();
  Wait([&] { return !friends.fbFriends["fb-1"].online; });
}

// Two players take turns, and each finds on the server what the other left there. The order
// matters: the club comes before the request to join, the request before its acceptance, and
// membership before the gifts.
TEST_F(AnswersRoadTest, Clubs) {
  auto& clubs = *ClubManager::Instance();
  // The first one founds a club that needs her consent.
  int64_t gems = Me().gems;
  Ask("CG", "send-clubupdate", wire::ClubGet{.name = "ROOKS", .type = wire::ClubType::CLOSE});
  EXPECT_EQ(Me().gems, gems - 100);
  // A copy, because signing in as someone else replaces the account it comes from, while the code
  // is needed to the end.
  const wire::Text code = Me().clubData->clubCode;
  std::string founder = Me().gameCode;
  Ask("CD", "send-clubupdate", code);
  EXPECT_EQ(clubs.clubData->size, 1);
  Ask("CE", "send-clubupdate", wire::ClubGet{.type = wire::ClubType::CLOSE, .BadgeID = 3});
  EXPECT_EQ(Me().clubData->BadgeID, 3);
  Ask("CML", "send-clubmember-list", code);
  Ask("CLM", "club-league-data");

  // The second one asks.
  PlayAs("fb-2");
  Ask("CL", "send-clubdata-list", wire::ClubDataList());
  Ask("CSE", "search-club", wire::Text("ROO"));
  // The same request raised send-clubupdate for the founder; for someone outside the club the
  // event is another one.
  Ask("CD", "send-club-data", code);
  Ask("CJR", "joining-state", wire::ClubInviteAccept{.clubCode = code});
  // The club is of type CLOSE, so asking alone does not make the applicant a member.
  EXPECT_FALSE(Me().clubData);
  std::string applicant = Me().gameCode;

  PlayAs("fb-1");
  Ask("CUJR", "show-requests", code);
  ASSERT_EQ(UserManager::Instance()->joinRequests.size(), 1u);
  Ask("CJRAC", "remove-user-item", wire::ClubAcceptRejectRequest{.userGameCode = applicant});
  // The refusal is awaited as text on the screen, not as an event, so this goes out without Ask.
  // It also shows that the acceptance took effect.
  Network::Send("us", "CI", wire::Text("fb-2"));
  Wait([&] { return game.Shows("This player is already in your club"); });
  server.Sell("club_pack_1", "receipt");
  Network::Send("us", "PU",
                wire::CompletePurchase{.pkgId = "club_pack_1", .googleToken = "receipt"});
  // One record serves both sides: the founder posts it as a wish, and the other member sends it
  // back with CDM to give to it.
  const wire::ClubChatMessage wish{
      .type = wire::ChatMessageType::RequestCoin, .gameCode = founder, .maxAmt = 1000};
  Network::Send("us", "PM", wire::PostChat{.channelCode = code, .data = wish});

  // Now they can give to each other.
  PlayAs("fb-2");
  EXPECT_EQ(Me().clubData->clubCode, code);
  int64_t gold = Me().gold;
  Ask("CDM", "hud-update", wire::PostChat{.channelCode = code, .data = wish});
  EXPECT_EQ(Me().gold, gold - 100);
  Ask("GCD", "send-message", code);
  // Read again, because until here the variable held the founder's gems.
  gems = Me().gems;
  // The id was picked up from the chat message that answered GCD, so that request has to come
  // first.
  Ask("COC", "gems-update", wire::ClubOfferCollect{.clubCode = code, .timeStamp = offerId});
  EXPECT_EQ(Me().gems, gems + 5);
  Ask("MCP", "club-league-data");
  Ask("CLR", "send-clubupdate", wire::ClubLeaveRequest{.clubCode = code, .userID = Me().id});
  EXPECT_FALSE(Me().clubData);

  PlayAs("fb-1");
  EXPECT_TRUE(Me().clubData);
  // Nothing is requested here: the entry has to reach the founder's waitlist by itself after the
  // login.
  Wait([] { return WaitlistManager::Instance()->GetCountByType(WaitlistType::DiceReceive) > 0; });
}

}  // namespace
}  // namespace game
