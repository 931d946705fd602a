/*
 * Acts as a player who taps, asks and pays at random while the server's record and the phone's
 * picture of it are kept comparable. Begin opens the game and must come first, since the later
 * steps use the lobby and the account it prepares; Enrich then refills the server's record. Taps
 * and questions draw from one generator and add what they did to told, so that a failure can name
 * its steps. Leave closes whatever they opened, and WrongBelongings compares both sides.
 */
#include "tests/days/busy_life.h"

#include <algorithm>
#include <cmath>

#include "account/config_manager.h"
#include "account/ready_dices.h"
#include "account/user_manager.h"
#include "dice/modals.h"
#include "economy/games/pick_card_layer.h"
#include "economy/modals.h"
#include "engine/settings.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "server/chance.h"
#include "server/chests.h"
#include "social/friend_list_type.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "table/game_manager.h"
#include "tests/days/belongings.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/chest.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/purchase.h"
#include "wire/economy/spin.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_roles.h"
#include "wire/social/referral.h"

namespace game {
namespace {

// Needs a loaded scene with a table manager, for the pointer is not checked.
TableManager& Lobby() { return *TableManager::InScene(); }

// In the coordinates that both TapAt and the hit test in CanTap take.
Vec2 MiddleOf(Object& object) { return object.ToWorld() * object.LocalRect().Centre(); }

// Tap counts are kept by this name and not by pointer, so they outlast a screen that is closed and
// built again. The second child of "Panel" may be "Panel/greenBtn 1".
std::string NameOf(Button& button) {
  Object& object = button.Owner();
  std::string place = object.Parent() ? object.Parent()->name : "";
  return place + "/" + object.name + " " + std::to_string(object.SiblingIndex());
}

}  // namespace

// The server's generator is seeded with the first number of this one, so a single SEED sets both.
BusyLife::BusyLife() : random_(static_cast<unsigned>(Given("SEED", 1))) {
  server::Chance().Seed(random_());
  engine::settings::Set("ads_rewarded_unit", "film");
  // Each entry looks up the lobby and the user only when it is opened, so the list stays usable
  // after a scene is loaded anew. Enrich supplies the dice "58" and "2" that some of them show.
  const std::initializer_list<Screen> more = {
      {"store", [] { Lobby().OpenStore(0); }},
      {"reward box", [] { modals::OpenRewardBox(); }},
      {"dices", [] { Lobby().OpenDiceCollection(); }},
      {"profile", [] { modals::OpenProfileModal(CardOf(CurrentUser())); }},
      {"settings", [] { modals::OpenProfileSettingsModal(); }},
      {"friends", [] { modals::OpenSimpleFriendList(FriendListType::Challenge, "INVITE"); }},
      {"avatar", [] { modals::OpenChooseAvatarModal(); }},
      {"country", [] { modals::OpenCountryChangeModal(false); }},
      {"invite", [] { modals::OpenReferralInfoModal(50, CurrentUser().gameCode); }},
      {"wheel", [] { modals::OpenMiniGame(); }},
      {"magic roll", [] { modals::OpenMagicRollLayer(); }},
      {"islands", [] { modals::OpenGemIslandLayer(); }},
      {"dice's level", [] { modals::OpenDiceInfoModal("58"); }},
      {"dice in use", [] { modals::OpenDiceSelectModal("58"); }},
      {"dice", [] { modals::OpenNewDiceInfoModal("2", "", NewDiceInfoType::Basic, false); }}};
  screens.insert(screens.end(), more);
}

void BusyLife::Begin() {
  OpenGame();
  Pass(5);
  GoHome();
  // That way the lesson is declined.
  Lobby().OpenRewardsPage();
  Network::Send("us", "CG", wire::ClubGet{.name = "Our club"});
  YRPlayerPrefs::SetBool(Prefs::KillChestTutorialShown, true);
  Pass(2);
  // Written into the server's record directly, not asked for by the phone.
  Account().user.xp = Account().user.xpReward = 20'000;
  Account().user.gameStat.Make().gamesPlayed = 100;
}

// Most amounts are set, not added, so calling this again in a long run refills them to the same
// level.
void BusyLife::Enrich() {
  server::Player& me = Account();
  wire::UserPayload& user = me.user;
  user.coins = 5'000'000;
  user.gems = 50'000;
  user.shovels = user.pickaxes = user.miners = 1'000;
  user.cards = user.magicChest = 3;
  user.spins = user.magicRolls = {"1:1", "1:2", "1:3"};
  // Three times what fills the meter: with a cap of 20 it stands at 60. The player must already
  // have chest data.
  user.chestData->ChestKillMeter = 3 * user.chestData->ChestKillMaxCap;
  user.chestData->ChestGoalMeter = 3 * user.chestData->ChestGoalMaxCap;
  user.dices["58"] = wire::DiceData{.count = 100, .level = 1};
  wire::DiceValue faces;
  for (int face = 1; face <= wire::DiceValue::kFaces; ++face) faces.Add(face, 50);
  // Packed before Collect and once more after it, so the order matters: dice "2" still has its
  // faces to collect, which AskAny asks for, while "1" gets the state after collecting.
  user.diceData["2"] = faces.Packed();
  faces.Collect();
  user.diceData["1"] = faces.Packed();
  for (auto& [id, event] : user.specialEventData) {
    event->primaryAmmo = event->secondaryAmmo = 9;
    event->points = 5'000;
  }
  user.adNum = 0;
  // These are moments, not durations: zero lies far in the past, so the waits are over.
  me.bonusTime = me.clubRequestTime = 0;
  // Relative, unlike the lines around it: each call moves it back by another hour.
  me.minedUntil -= 3600;
  me.chestAds = 1;
  me.recovery = 100;
  me.league.score = 50'000;
  Sleep(1);
  Pass(3);
  GoHome();
}

// --- What the player does ---

std::vector<Button*> BusyLife::Buttons() {
  std::vector<Button*> buttons;
  for (Object* root : phone->world.Roots()) root->CollectInChildren(buttons);
  std::erase_if(buttons, [this](Button* button) { return !CanTap(*button); });
  // TapAny takes the first of the least tapped buttons, so this order decides between equals.
  std::ranges::shuffle(buttons, random_);
  return buttons;
}

void BusyLife::TapAny() {
  std::vector<Button*> buttons = Buttons();
  if (buttons.empty()) return;
  // A button not seen before gets the count 0 here. With counts 2, 0 and 0, the first of the two
  // zeros in the shuffled order is chosen.
  Button* chosen = *std::ranges::min_element(
      buttons, {}, [&](Button* button) { return tapped_[NameOf(*button)]; });
  // The name is taken before the tap, which may remove the button.
  last_ = NameOf(*chosen);
  ++tapped_[last_];
  Tap(*chosen);
}

// Looks for the name among the buttons that can be tapped now, and does nothing if it is gone.
// Before the first TapAny the name is empty and matches none, since each name has a slash.
void BusyLife::TapAgain() {
  std::vector<Button*> buttons = Buttons();
  auto same = std::ranges::find(buttons, last_, [](Button* button) { return NameOf(*button); });
  if (same != buttons.end()) Tap(**same);
}

void BusyLife::Tap(Button& button) {
  told += ", " + NameOf(button);
  // Worked out once, before the first tap: the second one goes to the same place, whatever is
  // there by then.
  Vec2 middle = MiddleOf(button.Owner());
  for (int taps = TwiceAtTimes(); taps > 0; --taps) {
    phone->TapAt(middle);
    Pass(0.2);
  }
}

bool BusyLife::CanTap(Button& button) {
  Object& object = button.Owner();
  if (!object.IsActive() || !button.IsEnabled()) return false;
  // World coordinates start in the middle of the screen, so half its size is the limit on each
  // side: a width of 1000 allows x from -500 to 500.
  Vec2 middle = MiddleOf(object), edge = phone->world.ScreenUnits() / 2;
  if (std::abs(middle.x) > edge.x || std::abs(middle.y) > edge.y) return false;
  Object* top = phone->world.input->At(middle);
  // What is hit may be a part of the button, such as its label. Anything else on top, like a
  // dialog, covers it.
  return top && (top == &object || top->IsBelow(object));
}

// Two in one of three cases. It also adds to told, so callers write the name of the deed first.
int BusyLife::TwiceAtTimes() {
  bool isTwice = Any(3) == 0;
  if (isTwice) told += " twice";
  return isTwice ? 2 : 1;
}

void BusyLife::AskAny() {
  const UserData& me = CurrentUser();
  const wire::Text club = me.clubData ? me.clubData->clubCode : "";
  // Needs at least one special event in the user's data, whichever question is chosen.
  const wire::Text event = me.specialEventData.begin()->first;
  const auto events = The<ConfigManager>().GetSortedLbEvent();
  // The list is built anew on each call, and captures by reference are fine because the chosen
  // question runs before the function returns.
  const std::function<void()> questions[] = {
      [] { Network::Send("us", "CB"); }, [] { AskForCard(false); }, [] { AskForCard(true); },
      [] { Network::Send("us", "CBSA", int32_t{1}); }, [] { Network::Send("us", "DB"); },
      [] { Network::Send("us", "US", wire::UseSpin{.info = "1:1"}); },
      [] { Network::Send("us", "UMR", wire::UseMagicRoll{.info = "1:1"}); },
      [] { Network::Send("us", "OC", wire::OpenChest{.type = wire::ChestType::KillChest}); },
      [] { Network::Send("us", "OAKC", wire::OpenChest{.type = wire::ChestType::KillChest}); },
      [] { Network::Send("us", "OGC", wire::Text()); },
      [] { Network::Send("us", "CAR", wire::ChestType::KillChest); },
      [&] { Network::Send("us", "GAR", wire::GetAdReward{.adNumber = me.adNum}); },
      [] { Network::Send("us", "GGEAR"); },
      [] { Network::Send("us", "IGP", wire::InGamePurchase{.pkgID = "token_boost_1"}); },
      [] { Network::Send("us", "BGI", wire::BuyGemIsland{.islandName = "Driftwood"}); },
      [] { Network::Send("us", "CIG"); },
      [] { Network::Send("us", "UD", wire::UseDice{.diceId = "71"}); },
      [] { Network::Send("us", "CDR", wire::UseDice{.diceId = "2"}); },
      [] { CollectDices({"2"}, FaceSource::Club); },
      [] { Network::Send("us", "CRD", wire::CraftDice{.baseDice = "1", .craftedDice = "32"}); },
      [] { Network::Send("us", "SD", wire::SendDice{.diceId = "1", .faceId = 6}); },
      [] { Network::Send("us", "DU", wire::DiceUpgrade{.diceId = "58"}); },
      [] {
        Network::Send("us", "DS", wire::DiceSetting{.diceSettings = {{"1:1", "1"}}});
      },
      [] { Network::Send("us", "LM"); }, [] { Network::Send("us", "LME"); },
      [&] { Network::Send("us", "LJ", wire::Text(events.front().first)); },
      [] { Network::Send("us", "LS", true); },
      [&] { Network::Send("us", "LR", wire::Text(me.lbEventId)); },
      [&] { Network::Send("us", "SEH", wire::SpecialEventHit{.angle = 90, .eventID = event}); },
      [&] {
        Network::Send("us", "SER", wire::SpecialEventReward{.rewardType = 2, .eventID = event});
      },
      [] { Network::Send("us", "RC", wire::ReferralCode{.referralCode = "PAWN0002"}); },
      [] { Network::Send("us", "CG", wire::ClubGet{.name = "Another"}); },
      [&] {
        Network::Send("us", "CLR", wire::ClubLeaveRequest{.clubCode = club, .userID = me.id});
      },
      [] { Network::Send("us", "PR", wire::Text()); },
      // The phone's store tells of it twice.
      [this] {
        Pay("coins_1");
        // Relies on Pay leaving its purchase unconfirmed, as back() needs an entry.
        store->Raise(store->purchased, store->unconfirmed.back());
      }};
  // The number told is the place in the list, counted from 0. A question added to the list changes
  // what a given SEED leads to.
  size_t chosen = Any(std::size(questions));
  told += ", question " + std::to_string(chosen);
  // No time passes in between, so a second request goes out without waiting for the first answer.
  for (int times = TwiceAtTimes(); times > 0; --times) questions[chosen]();
}

void BusyLife::GoToLobby() {
  // Being in the lobby once is not enough: it must hold for eight looks, a second apart. If a game
  // comes back after five, the count starts at 0 again. After 300 rounds it gives up.
  for (int i = 0, calm = 0; i < 300 && calm < 8; ++i) {
    calm = IsInLobby() ? calm + 1 : 0;
    Pass(1);
    if (IsInLobby()) continue;
    auto& games = The<GameManager>();
    // Another dialog may lie behind the one in front.
    Object* dialog = TopDialog();
    // Red goes first; green is tapped only where no red button is active. One tap a round, as it
    // may change the dialog.
    for (const char* name : {"redBtn", "greenBtn"}) {
      Object* button = dialog ? dialog->FindDeep(name) : nullptr;
      if (button && button->IsActive()) {
        phone->TapAt(MiddleOf(*button));
        break;
      }
    }
    if (games.gameState == wire::GameState::Over) games.MoveToLobby();
    if (games.gameState == wire::GameState::Matching) games.CancelMatch();
    // The question this may raise is answered by the red button in the next round.
    games.GameQuit();
  }
  // Ends only this function when it fails, so callers have to check for a fatal failure
  // themselves.
  ASSERT_TRUE(IsInLobby()) << testing::PrintToString(phone->Texts());
}

// Not all dialogs have an ear for the back key.
void BusyLife::Leave() {
  Pass(0.5);
  if (!IsInLobby()) {
    // A tap has led to a game, a lesson or the login.
    The<GameManager>().ForgetRoom();
    // Stays like this after Leave returns.
    delay = 0.03;
    CloseGame();
    clock.Pass(2 * kHour);
    OpenGame();
    Pass(5);
  }
  auto& dialogs = The<ModalManager>();
  // Checked before each press, because the back key opens a dialog when none is open.
  for (int i = 0; i < 60 && dialogs.IsModalOpen(); ++i) {
    // Three presses of the back key, then one dialog is closed directly: rounds 0 to 2 press,
    // round 3 closes. A dialog that ignores the key holds things up for no longer than that.
    i % 4 < 3 ? phone->Back() : dialogs.CloseTopModal();
    Pass(1);
  }
  EXPECT_FALSE(dialogs.IsModalOpen()) << testing::PrintToString(phone->Texts());
  Lobby().OpenHome();
  Pass(1);
}

std::string BusyLife::WrongBelongings() {
  // The server may just have paid for a dice, or a gift of the club may be coming.
  AwaitMessages();
  // The phone counts the films anew when their time ends, the server when the next one comes.
  server::RenewAds(clock, Account());
  // Without the namespace this would call the member itself.
  return game::WrongBelongings(Account().user);
}

}  // namespace game
