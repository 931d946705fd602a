/*
 * Runs the dialog in which a player picks a big bet tier, sees what it pays and enters a game.
 * Initialize decides between two states: with no tier left it hides the content and keeps asking
 * the server, otherwise it lays out the cards and dots and selects the first tier that isn't over.
 * Select moves the cards and refreshes everything that depends on the choice. Tiers, cards and
 * dots share one index, and TierAt turns an index without a tier into null.
 */
#include "competitions/big_bet/big_bet_modal.h"

#include <algorithm>
#include <optional>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/big_bet/big_bet_tiers.h"
#include "competitions/modals.h"
#include "economy/modals.h"
#include "economy/purchase_manager.h"
#include "economy/store_type.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"
#include "table/game_manager.h"
#include "wire/economy/stores.h"
#include "wire/table/room_name.h"

namespace game {
namespace {

const Components<BigBetModal, BigBetNode> components;

constexpr float kStep = 436;  // from one tier to the next
constexpr float kSlideSeconds = 0.25f;
constexpr const char* kAsk = "ask";
constexpr float kAskAgain = 3;

const ConfigManager::BigBets& Tiers() { return The<ConfigManager>().GetBigBetConfig(); }

// The pointer leads into the config, which an update replaces, so look the tier up anew instead of
// keeping it.
const wire::BigBetInfo* TierAt(int index) {
  return index >= 0 && index < int(Tiers().size()) ? Tiers()[size_t(index)].get() : nullptr;
}

bool IsAnyOpen() {
  return std::ranges::any_of(Tiers(), [](auto& tier) { return tier && IsOpen(*tier); });
}

}  // namespace

// --- A tier ---

void BigBetNode::SetInfo(int index) {
  index_ = index;
  const wire::BigBetInfo* tier = TierAt(index);
  if (!tier) return;
  bool isForFour = tier->gameMode == wire::GameMode::FourPlayer;
  // There are pictures for three stakes: indexes 0, 1 and 2 use stake_1 to stake_3, and any higher
  // one uses stake_3 again.
  picture->SetSprite("Sprites/competitions/stake_" + std::to_string(std::min(index, 2) + 1));
  gameMode->SetTag(isForFour ? "4PLAYERS" : "2PLAYERS");
  roomType->SetTag(wire::RoomNameTag(tier->roomType));
}

// The place is counted from the selected card. With tier 1 selected, tier 0 stands at -1, which is
// x = -436, and tier 2 at x = 436, both at 0.8 of full size.
void BigBetNode::StandAt(int place, bool animate) {
  Vec2 position{kStep * float(place), 0};
  float size = place == 0 ? 1 : 0.8f;
  float seconds = animate ? kSlideSeconds : 0;
  MoveLocal(Owner(), position, seconds);
  ScaleTo(Owner(), size, seconds);
}

void BigBetNode::OnClick() { Owner().GetInParents<BigBetModal>()->Select(index_); }

void BigBetNode::OnUpdate() {
  const wire::BigBetInfo* tier = TierAt(index_);
  if (!tier) return;
  fill->Owner().SetActive(IsOpen(*tier));
  if (IsOver(*tier)) return timerText->SetTag("BIG_WIN_OVER");
  bool hasStarted = HasStarted(*tier);
  const wire::BigBetTime& time = *tier->time;
  // Before the start the countdown runs to the opening, afterwards to the end.
  float left = hasStarted ? time.playDuration : time.startDuration;
  timerText->SetText(Localized(hasStarted ? "ENDS_IN" : "STARTS_IN") + " " +
                     YRTime::FormatTime(int32_t(left), 2, true));
  // Avoids a division by zero. With 30 left of 120 the fill is 0.25; more than the maximum still
  // shows as full.
  if (time.maxDuration > 0) {
    fill->SetFillAmount(std::min(1.0f, time.playDuration / time.maxDuration));
  }
}

// --- The big bet ---

void BigBetModal::OnCreated() {
  ListenWhileShown("big-bet-update", this, &BigBetModal::Initialize);
  ListenWhileShown("big-bet-config-update", this, &BigBetModal::Initialize);
  The<PurchaseManager>().PurchaseCompleted.Listen(*this, [this](const std::string&) {
    // A purchase can complete when this modal isn't running, and then there is nothing to close.
    if (IsRunning()) CloseModal(false);
  });
}

const wire::BigBetInfo* BigBetModal::Selected() const { return TierAt(selectedBetIndex_); }

void BigBetModal::Initialize() {
  // Empty slots count as over, and so does an empty list, so having no tiers leads to waiting as
  // well.
  bool isOver = std::ranges::all_of(Tiers(), [](auto& tier) { return !tier || IsOver(*tier); });
  rewardContainer->SetActive(!isOver);
  spinner->SetActive(isOver);
  if (isOver) {
    for (auto& node : nodes_) node->Owner().SetActive(false);
    saleBtn->SetActive(false);
    // Lets the store open by itself again once new tiers are running.
    YRPlayerPrefs::SetBool(Prefs::BigBetGame, false);
    // The answer may still know of no other tiers.
    if (IsRepeating(kAsk) || modals::CanShowNetworkError(true)) return;
    // Asks at once and then every three seconds until Initialize finds a tier that isn't over or
    // the modal stops running. The test for a running repeat above matters because an answer
    // without new tiers leads back here: starting over would send the next request immediately,
    // again and again.
    return Repeat(kAsk, 0, kAskAgain, [this] {
      if (!IsRunning()) return CancelRepeat(kAsk);
      if (Network::IsConnected()) Network::Send("us", "BBI");
    });
  }
  CancelRepeat(kAsk);
  ShowTiers();
  // The store opens by itself once while a tier is open; the flag holds it back until new tiers
  // arrive or all are over.
  if (!IsAnyOpen() || YRPlayerPrefs::GetBool(Prefs::BigBetGame)) return;
  YRPlayerPrefs::SetBool(Prefs::BigBetGame, true);
  modals::OpenStoreModal(StoreType::BigBet, selectedBetIndex_, true);
}

void BigBetModal::ShowTiers() {
  // Cards and dots are made in pairs, so the same index fits both. They aren't removed when the
  // list gets shorter, only hidden.
  while (nodes_.size() < Tiers().size()) {
    nodes_.push_back(Instantiate(betNode, betContainer.get()).Get<BigBetNode>());
    dots_.push_back(Instantiate(pageIndicator, navContainer.get()).Get<PageIndicator>());
  }
  selectedBetIndex_ = 0;
  // Goes backwards so that the lowest index wins: with tier 0 over and tiers 1 and 2 left, it
  // picks 2 and then 1.
  for (int i = int(Tiers().size()); i-- > 0;) {
    if (TierAt(i) && !IsOver(*TierAt(i))) selectedBetIndex_ = i;
  }
  for (int i = 0; i < int(nodes_.size()); ++i) {
    nodes_[size_t(i)]->Owner().SetActive(TierAt(i));
    nodes_[size_t(i)]->SetInfo(i);
    nodes_[size_t(i)]->StandAt(i - selectedBetIndex_, false);
  }
  ShowDots();
  UpdateWinAmount();
  ShowSale();
}

void BigBetModal::ShowDots() {
  for (int i = 0; i < int(dots_.size()); ++i) {
    PageIndicator& dot = *dots_[size_t(i)];
    // A single tier needs no dots.
    dot.Owner().SetActive(TierAt(i) && Tiers().size() > 1);
    i == selectedBetIndex_ ? dot.ActiveTransition() : dot.InactiveTransition();
  }
}

void BigBetModal::Select(int index) {
  // A tap on the card already in the middle does nothing, and an index without a tier leaves the
  // selection alone.
  if (!TierAt(index) || index == selectedBetIndex_) return;
  selectedBetIndex_ = index;
  for (int i = 0; i < int(nodes_.size()); ++i) nodes_[size_t(i)]->StandAt(i - index, true);
  ShowDots();
  UpdateWinAmount();
  ShowSale();
}

void BigBetModal::UpdateWinAmount() {
  const wire::BigBetInfo* tier = Selected();
  if (!tier) return;
  goldReward->SetText(NumberFormatter::ToSimpleK(double(WinOf(*tier))));
  // Club points are shown only to a player who has a club.
  clubReward->SetActive(bool(CurrentUser().clubData));
  clanPointReward->SetText(NumberFormatter::ToSimpleK(tier->clubPoints));
  playBtnTxt->SetText(NumberFormatter::ToSimpleK(tier->roomCost));
  // OnClickJoin tests gold and time itself and answers with the store or a message.
  playBtn->SetGrey(CurrentUser().gold < tier->roomCost || !IsOpen(*tier));
}

// The smallest pack of coins that belongs to the tier.
void BigBetModal::ShowSale() {
  bool isRunning = IsAnyOpen();
  // Optional, so that finding no pack differs from a pack of any size. Of matching packs with 500,
  // 200 and 800 coins it ends up with 200.
  std::optional<int64_t> smallest;
  for (const auto& option : The<ConfigManager>().GetStoreConfig("big_bet_store").options) {
    const wire::BigBetInfo* tier = Selected();
    bool isOffered =
        tier && std::ranges::find(tier->packageIDs, option.pkgId) != tier->packageIDs.end();
    if (isOffered && (!smallest || option.grant < *smallest)) smallest = option.grant;
  }
  constexpr float kWithSale = 452;
  constexpr float kWithoutSale = 344;
  // Any open tier is enough, not necessarily the selected one, but the pack must belong to the
  // selected one.
  saleBtn->SetActive(isRunning && smallest);
  // The panel grows to make room for the button, so its height follows the same condition.
  rewardContainer->SetSize(
      {rewardContainer->Size().x, isRunning && smallest ? kWithSale : kWithoutSale});
  if (smallest) {
    salePrice->SetTag("GET_COINS", {{"VAL", NumberFormatter::ToSimpleK(double(*smallest))}});
  }
}

void BigBetModal::OnClickJoin() {
  const wire::BigBetInfo* tier = Selected();
  if (!tier || modals::CanShowNetworkError(true)) return;
  // Time is tested before gold, so nobody is sent to buy coins for a tier that can't be entered
  // now.
  if (!HasStarted(*tier)) return FloatMessage("BIG_WIN_NOT_STARTED");
  if (IsOver(*tier)) return FloatMessage("BIG_WIN_OVER");
  if (CurrentUser().gold < tier->roomCost) {
    return modals::OpenStoreModal(StoreType::BigBet, selectedBetIndex_, false);
  }
  Click();
  rules::GameConfiguration game;
  game.gameType = wire::GameType::Ludo;
  game.roomType = tier->roomType;
  game.gameMode = tier->gameMode;
  game.bigBetId = tier->id;
  game.winType = wire::WinType::Win;
  game.roomCost = tier->roomCost;
  game.isRemoteGame = true;
  The<DeviceManager>().SetGameType(game.gameType);
  The<GameManager>().Init(game);
}

void BigBetModal::OnClickInfoBtn() {
  Click();
  modals::OpenBigBetInfoModal();
}

void BigBetModal::OnClickSaleBtn() {
  Click();
  modals::OpenStoreModal(StoreType::BigBet, selectedBetIndex_, true);
}

}  // namespace game
