/*
 * Registers examples for the economy's screens: chests, rewards, cards, rolls, the wheel, the
 * vault, the store and sales. An entry usually sets fields of the current user or a manager, opens
 * a screen and, for a later state, plays on from there. To get that far it taps the screen through
 * Shown, feeds in by hand the answer a server would give, and lets Run pass the time that the
 * animations take. WithServer surrounds taps that would send something, so that the answer given
 * by hand is the one that counts.
 */
#include <functional>
#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/magic_chest_layer.h"
#include "economy/games/mini_game.h"
#include "economy/games/pick_card_layer.h"
#include "economy/modals.h"
#include "economy/quest_manager.h"
#include "economy/store_type.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/paged_help.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/purchase.h"
#include "wire/economy/reward_config.h"

namespace examples {
namespace {

using game::CurrentUser;
using game::ModalManager;
using game::StoreType;
using game::The;
using game::YRTime;

// In seconds, to be added to Unix times.
constexpr int kDay = 86'400;

void OpenSale(wire::SaleType type) {
  wire::Sale sale{.coins = 300'000,
                  .gems = 350,
                  .duration = YRTime::UnixTimeNow() + kDay + 6 * 3'600,
                  .saleType = type};
  // The same sale goes to the user and to the modal, so that the two agree on amounts and end.
  CurrentUser().saleOffer = sale;
  game::modals::OpenSaleModal(sale, false);
}

// Lives as long as the program, which lets the chest events below carry a plain pointer to it.
const wire::List<wire::ChestRewardData> kRewards = {
    {.diceId = "10", .type = wire::GameCurrencyType::ItemDice, .count = 3, .faceId = 4},
    {.type = wire::GameCurrencyType::Gem, .count = 12},
    {.type = wire::GameCurrencyType::Gold, .count = 2'500},
    {.diceId = "12", .type = wire::GameCurrencyType::ItemDice, .count = 2, .faceId = 6},
    {.type = wire::GameCurrencyType::ClubPoints, .count = 40}};

// Common ground for the bonus, card, advertisement and roll screens. Callers that need another
// value set it after this call, as it overwrites these fields without looking at them.
void FillRewards() {
  game::UserData& player = CurrentUser();
  player.magicRolls = {"a", "b", "c"};
  player.magicRolledVal = {5, 5, 0};
  player.adNum = 6;
  player.adRewardTimeLeft = 8'040;
  player.cardsCount = 1;
  player.dailyBonusTime = 3'600;
  // The same wait as `dailyBonusTime`, given as a moment; change the two together.
  player.nextBonusTime = YRTime::UtcAfter(3'600);
  player.cardBonus =
      wire::CardBonus{.quantity = {500, 3, 1},
                      .type = {wire::GameCurrencyType::Gold, wire::GameCurrencyType::Gem,
                               wire::GameCurrencyType::Boost}};
}

// Moves the world on in steps of a thirtieth of a second, so Run(1) is about 30 frames. Small
// steps let timers and animations that start one another follow in order, where one long frame
// could skip past them. Zero seconds draws no frame.
void Run(float seconds) {
  for (float time = 0; time < seconds; time += 1.0f / 30) {
    engine::World::Current()->Frame(1.0f / 30);
  }
}

// What the player taps goes to a server that says nothing.
void WithServer(const std::function<void()>& play) {
  // Keeps the handler that was there, so that nested calls also end with the right one. Whatever
  // `play` sends must be sent before it returns, because the earlier handler is back from then on.
  auto before = std::exchange(game::Network::standIn, [](std::string_view) {});
  play();
  game::Network::standIn = before;
}

template <class Screen>
Screen& Shown() {
  // Neither lookup is checked, so the screen must already be open beneath the object named
  // "Layer".
  return *engine::World::Current()->FindByName("Layer")->GetInChildren<Screen>();
}

// The left card is picked, and there are 500 coins on it.
void PickCard(bool isFree) {
  FillRewards();
  // FillRewards leaves an hour to wait, which stands for the paid pick; zero makes the card free.
  if (isFree) CurrentUser().dailyBonusTime = 0;
  game::modals::OpenPickCardLayer();
  WithServer([&] {
    // The order is that of a real pick: the set of cards arrives, a second passes for them to
    // appear, the card is tapped, and only then does its content come. The free pick answers with
    // 500 gold and the paid one with 5'000.
    The<game::UserManager>().OnGetCardSet();
    Run(1);
    Shown<game::PickCardLayer>().OnCard(0);
    The<game::UserManager>().OnGetSelectedCard({.quantity = isFree ? 500 : 5'000,
                                                .type = wire::GameCurrencyType::Gold,
                                                .pickAgainGems = 1});
  });
}

// The configuration has to be in place before the wheel opens. Its elements are pairs whose order
// matters to MiniGameWon, which names its prize by index.
void OpenWheel() {
  CurrentUser().spins = {"a", "b"};
  The<game::ConfigManager>().UpdateSpinConfig(wire::SpinConfig{
      .elements = {{2, 5}, {1, 500}, {2, 2}, {1, 1'000}, {2, 25}, {1, 250}, {2, 3}, {1, 2'500}}});
  game::modals::OpenMiniGame();
}

const Examples economy = {
    {"ChestBoxNew", [] { game::modals::OpenChestBox(wire::ChestType::KillChest, kRewards, 0); }},
    {"KillChestInfoModal",
     [] {
       // The meter is beyond the cap on purpose: 34 against 10 is three full rounds and 4 more.
       CurrentUser().chestData = {.ChestKillMeter = 34, .ChestKillMaxCap = 10};
       CurrentUser().killChestAutoTimeLeft = 17'952;
       game::modals::OpenKillChestInfoModal(1, false);
     }},
    {"RewardsReceived",
     [] {
       game::modals::OpenKillChestRewardsModal();
       // Raised once the modal is open, so that there is a screen to show the rewards.
       game::Raise("open-chest", game::EventChestData{.chestRewards = &kRewards});
     }},
    {"KillChestRewardAfterTimer",
     [] {
       game::modals::OpenKillChestRewardsAfterTimer();
       // The common modal has to go before the rewards come, or it would still be open with them.
       The<ModalManager>().CloseCommonModal();
       game::Raise("open-chest", game::EventChestData{.chestRewards = &kRewards});
     }},
    {"GemIslandLayer",
     [] {
       CurrentUser().gemIslandData = {.AllIslandData = {{"Driftwood", wire::IslandData()}},
                                      .fillCount = 86,
                                      .fillRate = 0.1f,
                                      .maxGemMiningCap = 100};
       game::modals::OpenGemIslandLayer();
     }},
    {"GemIslandInfoModal",
     [] {
       CurrentUser().chestData.ChestGoalMaxCap = 12;
       game::modals::OpenGemInfoModal();
     }},
    {"RewardsPage",
     [] {
       Examples::Find("HomeScene")->open();
       // After HomeScene, which sets `dailyBonusTime` to 8'040 and `cardsCount` to 2; this puts
       // 3'600 and 1 in their place.
       FillRewards();
       game::TableManager::InScene()->OpenRewardsPage();
     }},
    {"StoreItem",
     [] {
       Examples::Find("HomeScene")->open();
       game::TableManager::InScene()->OpenStore(3);
     }},
    {"RewardBox",
     [] {
       CurrentUser().adNum = 2;
       game::modals::OpenRewardBox();
     }},
    {"RewardedAdScreen",
     [] {
       FillRewards();
       // Replaces the 6 from FillRewards, so it must stay below that call.
       CurrentUser().adNum = 2;
       game::modals::OpenRewardedAdsLayer();
     }},
    {"MagicRollLayer",
     [] {
       FillRewards();
       game::modals::OpenMagicRollLayer();
     }},
    {"MagicRollWon",
     [] {
       FillRewards();
       game::modals::OpenMagicRollLayer();
       // The layer opens with 5, 5, 0 from FillRewards and gets its third 5 only now, just before
       // the acknowledgement, as if the last roll had just been made.
       CurrentUser().magicRolledVal = {5, 5, 5};
       game::Raise("use-mr-ack", game::EventDataMagicRollAck{.rewType = 4});
       Run(4);
     }},
    {"MagicRollInfoModal",
     [] {
       CurrentUser().newMagicRollEnabled = true;
       game::modals::OpenMagicRollInfoModal();
     }},
    {"PickCardLayer",
     [] {
       FillRewards();
       CurrentUser().dailyBonusTime = 0;
       game::modals::OpenPickCardLayer();
       The<game::UserManager>().OnGetCardSet();
     }},
    {"PickCardPicked", [] { PickCard(true); }},
    // An advertisement has opened the way to a second card.
    {"PickCardAgain",
     [] {
       PickCard(true);
       // Gives the first card two seconds to finish its reveal before a second pick is offered.
       Run(2);
       game::Raise("card-select-again", game::EventDataCSAAck{.quantity = 3, .type = 2});
     }},
    {"PickCardPaidPicked", [] { PickCard(false); }},
    {"PickCardPaid",
     [] {
       FillRewards();
       // FillRewards grants one card; with none left, and an hour still to wait, the layer has to
       // ask for payment.
       CurrentUser().cardsCount = 0;
       game::modals::OpenPickCardLayer();
     }},
    {"MagicChestLayer",
     [] {
       CurrentUser().magicChestCount = 2;
       game::modals::OpenMagicChestLayer();
     }},
    {"MagicChestWon",
     [] {
       CurrentUser().magicChestCount = 2;
       game::modals::OpenMagicChestLayer();
       Run(1);
       WithServer([] {
         Shown<game::MagicChestLayer>().OpenMagicChest();
         The<game::UserManager>().DailyBonus(750);
         // Inside WithServer, so that anything sent during these four seconds also goes to the
         // silent handler.
         Run(4);
       });
     }},
    {"VaultModal",
     [] {
       CurrentUser().vaultLevel = 1;
       CurrentUser().vaultCoins = 8'000;
       CurrentUser().vaultTimeLeft = 100'800;
       game::modals::OpenVault();
     }},
    {"VaultModalWon",
     [] {
       game::modals::OpenVault();
       wire::VaultRewardAck reward{.vaultCoins = 128'000,
                                   .vaultGems = 75,
                                   .chestRewardData = {wire::ChestRewardData{
                                       .type = wire::GameCurrencyType::Gold, .count = 70}}};
       // The event holds only a pointer to `reward`, which stays alive through the frames that
       // follow because both are in this scope.
       game::Raise("vault-reward", game::EventDataVaultRewardAck{&reward});
       // Until its goods have come.
       Run(2.5f);
     }},
    {"VaultInfoModal", [] { game::modals::OpenVaultInfoModal(); }},
    {"VaultInfoModalInside",
     [] {
       game::modals::OpenVaultInfoModal();
       Shown<game::PagedHelp>().OnNext();
     }},
    {"QuestModal",
     [] {
       wire::QuestData quests{.timeLeft = 26'400};
       // One quest has reached the number in its id and the other stands at 4, so a finished and
       // an unfinished one are seen together.
       quests.quest1 = wire::QuestItem{.id = "win_5", .progress = 5};
       quests.quest2 = wire::QuestItem{.id = "win_10", .progress = 4};
       The<game::QuestManager>().SetQuestData(quests);
       game::modals::OpenQuestModal();
     }},
    {"MiniGame", OpenWheel},
    {"MiniGameWon",
     [] {
       CurrentUser().fbid = "1002417";
       OpenWheel();
       WithServer([] {
         Shown<game::MiniGame>().OnSpinClicked();
         // Counted from zero, index 4 of the elements in OpenWheel is {2, 25}. The answer follows
         // the tap, and twelve seconds leave room for the spin to end.
         game::Raise("use-spin-ack", game::EventDataSpin{.index = 4});
         Run(12);
       });
     }},
    {"StoreModal", [] { game::modals::OpenStoreModal(StoreType::Gold, -1, false); }},
    {"StoreModalNew",
     [] {
       CurrentUser().experimentData = {{"ISXP", 1}};
       game::modals::OpenStoreModal(StoreType::Gem, -1, false);
     }},
    {"StoreModalNewBigBet",
     [] {
       // The store is opened on top of the big bet modal, whose example also supplies the tiers.
       Examples::Find("BigBetModal")->open();
       CurrentUser().experimentData = {{"ISXP", 1}};
       game::modals::OpenStoreModal(StoreType::BigBet, 0, true);
     }},
    {"ClubOfferInfoModal", [] { game::modals::OpenClubOfferInfoModal(1); }},
    {"ChristmasSaleModal", [] { OpenSale(wire::SaleType::XmasSale); }},
    {"NewYearSaleModal", [] { OpenSale(wire::SaleType::NewYearSale); }},
    {"RamadanSaleModal",
     [] {
       // The amounts are written twice, here and in the call that opens the modal; keep them
       // equal.
       CurrentUser().ramadanSaleOffer = wire::RamadanSale{.coins = 200'000, .gems = 250};
       CurrentUser().ramadanSaleEnd = YRTime::UnixTimeNow() + 2 * kDay;
       game::modals::OpenRamadanSaleModal(200'000, 250, "", false);
     }},
    {"NewbieOfferModal",
     [] {
       CurrentUser().newbieOffer = wire::NewbieOffer{.coins = 90'000, .gems = 100, .chestType = 1};
       // 2.6 days is 224'640 seconds, or 2 days, 14 hours and 24 minutes.
       CurrentUser().newBieOfferExpiryTime = YRTime::UtcAfter(2.6 * kDay);
       game::modals::OpenNewbieOfferModal(90'000, 100, 1, "", "", false);
     }},
};

}  // namespace
}  // namespace examples
