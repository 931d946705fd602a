/*
 * Runs the dialog for magic chests as a cycle of states. A tap starts the opening and sends the
 * request, OnDbResponse stores the gold and tells the chest that its reward is ready, and the
 * chest calls back through cardOut to show the card. Collect then leads to Initialize, which shuts
 * the next chest.
 */
#include "economy/chests/magic_chest_layer.h"

#include <cmath>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"

namespace game {
namespace {

const Components<MagicChestLayer> components;

constexpr const char* kCountdown = "countdown";

}  // namespace

void MagicChestLayer::OnCreated() {
  chest->cardOut = [this] { ShowReward(); };
  shelf->onBought = [this] { UpdateView(); };
  for (const auto& option : The<ConfigManager>().GetStoreConfig("chest_store").options) {
    shelf->Add(*chestStore, StoreType::Chest, option);
  }
}

void MagicChestLayer::Show() {
  BaseModal::Show();
  // A login takes it away from everybody.
  The<UserManager>().DailyBonus.Set(this, &MagicChestLayer::OnDbResponse);
}

void MagicChestLayer::Hide() {
  CancelRepeat(kCountdown);
  BaseModal::Hide();
  // Also what a chest held that is left as it opens.
  Raise("hud-update");
}

void MagicChestLayer::Initialize() {
  chestState_ = ChestState::None;
  claim_.End();
  collectButton->SetActive(false);
  KillTweens(chestCard->Owner());
  chestCard->Owner().SetActive(false);
  chest->StartFall("chests/chest_8");
  PlaySound("mystery");
  UpdateView();
  Repeat(kCountdown, 1, 1, [this] {
    // Only a shut chest needs the countdown; in the other states the buttons and the box for the
    // next chest stay hidden.
    if (chestState_ == ChestState::None) UpdateView();
  });
}

void MagicChestLayer::UpdateView() {
  const UserData& user = CurrentUser();
  int count = user.GetCountMagicChest();
  bool isShut = chestState_ == ChestState::None;
  openButton->SetActive(count > 0 && isShut);
  nextChestBox->SetActive(count < 1 && isShut);
  // A single chest is passed on as 0, while 3 stay 3.
  chestCount->UpdateCount(count > 1 ? count : 0);
  nextChestTime->SetText(
      YRTime::FormatTime(int32_t(std::nearbyint(user.dailyBonusTime)), 2, false));
}

void MagicChestLayer::OpenMagicChest() {
  if (modals::CanShowNetworkError(true)) return;
  // The state keeps a second tap from sending another request while a chest opens.
  if (chestState_ != ChestState::None || CurrentUser().GetCountMagicChest() <= 0) return;
  Click();
  openButton->SetActive(false);
  chestState_ = ChestState::OpenAnim;
  chest->StartPreReveal(false);
  AskForReward();
}

void MagicChestLayer::AskForReward() {
  claim_.Begin([this] {
    Network::Send("us", "DB");
    const UserData& user = CurrentUser();
    // The check compares with the values at the time of asking. With 3 chests and 500 gold then, 2
    // chests and 650 gold now mean that the chest was opened, and OnDbResponse gets 150.
    return [this, chests = user.GetCountMagicChest(), gold = user.gold] {
      bool isOpened = CurrentUser().GetCountMagicChest() < chests;
      if (isOpened) OnDbResponse(int(CurrentUser().gold - gold));
      return isOpened;
    };
  });
}

void MagicChestLayer::OnDbResponse(int bonus) {
  claim_.End();
  // That of a chest that was left, when the dialog shows another one by now.
  if (chestState_ != ChestState::OpenAnim) return Raise("hud-update");
  chestState_ = ChestState::Waiting;
  bonus_ = bonus;
  chest->SetRewardReady();
}

void MagicChestLayer::ShowReward() {
  chestState_ = ChestState::Reveal;
  UpdateView();
  chestCard->Owner().SetActive(true);
  chestCard->Show({.type = wire::GameCurrencyType::Gold, .count = bonus_});
  chestCard->Owner().SetScale(0.1f);
  ScaleTo(chestCard->Owner(), 1.35f, 0.5f).SetEase(Ease::kOutBack).OnComplete([this] {
    collectButton->SetActive(true);
    Raise("hud-update");
    Raise("chest-update");
  });
}

void MagicChestLayer::Collect() {
  PlaySound("coin_added");
  collectButton->SetActive(false);
  coinsCollect->Play();
  ScaleTo(chestCard->Owner(), 0, 0.3f).SetEase(Ease::kInBack);
  // The second leaves time for the card to shrink, which takes 0.3, before Initialize stops its
  // tweens and hides it.
  Later(1, [this] { Initialize(); });
}

}  // namespace game
