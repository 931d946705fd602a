/*
 * Shows the islands as pages side by side, with one panel below that holds either the price of the
 * current island or the tub of mined gems. offers_, islands_ and pageIndicators_ share one index,
 * and currentCursor_ points into all three. Requests go to the server and their results come back
 * as events, which wake the owned islands and then refresh or change the panel. Between answers a
 * timer estimates how far the tub has filled.
 */
#include "economy/islands/gem_island_layer.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/modals.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/asset_manager.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"
#include "foundation/yr_time.h"
#include "net/network.h"

namespace game {
namespace {

const Components<GemIslandLayer, GemIslandInfoModal> components;

constexpr const char* kFilling = "filling";
constexpr float kFillSeconds = 600;
constexpr float kPageWidth = 900;
constexpr float kPanelSeconds = 0.3f;
constexpr float kPanelHeight = 460;
constexpr float kDrainSeconds = 4;

// Also tells the player, so callers simply return.
bool IsOffline() {
  if (Network::IsConnected()) return false;
  FloatMessage("NO_INTERNET");
  return true;
}

}  // namespace

// --- The islands ---

void GemIslandLayer::OnCreated() {
  // Read once, while the panel rests. SwitchPanel moves it and needs the true height to come back
  // to.
  panelY_ = panel->AnchoredPosition().y;
  ListenWhileShown("gem-island-bought", this, &GemIslandLayer::BuyTransition);
  ListenWhileShown("gem-island-data-update", this, &GemIslandLayer::UpdateLayer);
  ListenWhileShown("claim-update", this, &GemIslandLayer::ClaimUpdate);
  ListenWhileShown("hud-update", this, &GemIslandLayer::ShowBalances);
  ListenWhileShown("user-get", this, &GemIslandLayer::BeginAnew);
}

// Only asks for the island data; the islands and the page stay as they are.
void GemIslandLayer::BeginAnew() { Network::Send("us", "GID"); }

void GemIslandLayer::Initialize() {
  if (islands_.empty()) MakeIslands();
  // Without offers there is no page, and the last index in Turn would wrap around.
  if (islands_.empty()) return;
  for (auto& island : islands_) island->SetGemRateText();
  if (CurrentUser().gemIslandData.AllIslandData.IsNull()) Network::Send("us", "GID");
  ShowBalances();
  WakeOwned();
  // No step, but it sets the arrows, the indicator and the position for the page that was last
  // open.
  Turn(0);
  ShowPanel();
  Repeat(kFilling, 0, kFillSeconds, [this] { UpdateGemFillCount(); });
}

void GemIslandLayer::MakeIslands() {
  for (const auto& [name, cost] : The<ConfigManager>().GetGemIslandConfig().islands) {
    // Islands without a cost are left out.
    if (cost) offers_.push_back({name, *cost});
  }
  // Cheapest first; equal prices keep the order of the configuration.
  std::ranges::stable_sort(offers_, {}, [](const Offer& offer) { return offer.cost.coins; });
  for (const Offer& offer : offers_) {
    Object& view = Instantiate(islandPrefab, islandContainer.get());
    // The size before this island is added is its page: 0, 900, 1800.
    view.SetAnchoredPosition({kPageWidth * float(islands_.size()), 0});
    islands_.push_back(*view.Get<Island>());
    islands_.back()->Load(offer.name);
    pageIndicators_.push_back(
        *Instantiate(pageIndicatorPrefab, pageIndicatorContainer.get()).Get<PageIndicator>());
  }
  // Pictures may fail to come, wholly or for one island. What is missing leaves the island as Load
  // made it.
  The<AssetManager>().GetGemIslands({*this, [this](const AssetManager::BundlePointer& pictures) {
                                       for (size_t i = 0; pictures && i < offers_.size(); ++i) {
                                         Sprite picture = pictures->FindSprite(offers_[i].name);
                                         if (picture) islands_[i]->SetIslandImage(picture);
                                       }
                                     }});
}

void GemIslandLayer::Turn(int step) {
  size_t last = islands_.size() - 1, before = currentCursor_;
  // Counted as int, because one step back from page 0 would wrap around as size_t. Here -1 is
  // clamped to 0.
  currentCursor_ = size_t(std::clamp(int(before) + step, 0, int(last)));
  prevBtn->SetActive(currentCursor_ > 0);
  nextBtn->SetActive(currentCursor_ < last);
  // In this order, so that a turn which stays on its page leaves the indicator lit.
  pageIndicators_[before]->InactiveTransition();
  pageIndicators_[currentCursor_]->ActiveTransition();
  MoveAnchoredX(*islandContainer, -kPageWidth * float(currentCursor_), 0.35f)
      .SetEase(Ease::kInOutCubic);
  if (before == currentCursor_) return;
  PlaySound("swoosh");
  // Two owned islands share the same tub, so between them the panel can stay.
  if (!IsOwned(before) || !IsOwned(currentCursor_)) SwitchPanel();
}

bool GemIslandLayer::IsOwned(size_t page) const {
  return CurrentUser().gemIslandData.AllIslandData.contains(offers_[page].name);
}

void GemIslandLayer::WakeOwned() {
  for (size_t i = 0; i < islands_.size(); ++i) islands_[i]->UpdateState(IsOwned(i));
}

void GemIslandLayer::ShowBalances() {
  goldText->SetText(NumberFormatter::ToSimpleK(double(CurrentUser().gold)));
  gemsText->SetText(NumberFormatter::ToSimpleK(double(CurrentUser().gems)));
}

void GemIslandLayer::OpenInfoPopup() { modals::OpenGemInfoModal(); }

void GemIslandLayer::Hide() {
  // Initialize starts it again under the same name.
  CancelRepeat(kFilling);
  InstantModal::Hide();
}

// --- The panel below ---

// Down with the one, and up with the other.
void GemIslandLayer::SwitchPanel() {
  // No swipe until the panel is up again, or a second change could begin in the middle of this
  // one.
  swipeDetector->SetEnabled(false);
  Tween down = MoveAnchoredY(*panel, panelY_ - kPanelHeight, kPanelSeconds);
  down.SetEase(Ease::kInBack).OnComplete([this] {
    // Filled at the lowest point, from the page that is current by then.
    ShowPanel();
    MoveAnchoredY(*panel, panelY_, kPanelSeconds).SetEase(Ease::kOutBack).OnComplete([this] {
      swipeDetector->SetEnabled(true);
    });
  });
}

void GemIslandLayer::ShowPanel() {
  bool isOwned = IsOwned(currentCursor_);
  claimBtnSpinner->SetActive(false);
  buyBtnSpinner->SetActive(false);
  tub->SetActive(isOwned);
  costBoard->SetActive(!isOwned);
  if (isOwned) return ShowTub(CurrentUser().gemIslandData.fillCount);
  // A second tap on the old price does not buy at the new one.
  bool isOther = std::exchange(shownOffer_, currentCursor_) != currentCursor_;
  if (isOther) World::Current()->input->Outdate(*panel);
  int coins = offers_[currentCursor_].cost.coins;
  coinIcon->Owner().SetActive(coins > 0);
  if (coins > 0) {
    buyBtnText->SetText(NumberFormatter::ToSimpleK(coins));
  } else {
    buyBtnText->SetTag("BUY");
  }
  // Not just a question: the call also fills the tool bars that the panel shows.
  bool canBuy = PurchaseRequirementsSatisfied();
  buyBtn->SetGrey(!canBuy);
  coinIcon->SetGrey(!canBuy);
  buyBtnText->SetGrey(!canBuy);
  buyGlare->SetActive(canBuy);
}

bool GemIslandLayer::PurchaseRequirementsSatisfied() {
  const UserData& user = CurrentUser();
  const wire::IslandCost& cost = offers_[currentCursor_].cost;
  // Must stand in the same order as the tools in the scene.
  const std::pair<int, int> needs[] = {
      {user.shovels, cost.shovels}, {user.pickaxes, cost.pickaxes}, {user.miners, cost.miners}};
  bool hasAll = user.gold >= cost.coins;
  for (size_t i = 0; i < std::min(tools.size(), std::size(needs)); ++i) {
    auto [owned, needed] = needs[i];
    tools[i]->UpdateBar(owned, needed);
    toolDone[i]->SetActive(owned >= needed);
    // No early exit, so that the bars after a missing tool are updated too.
    hasAll &= owned >= needed;
  }
  return hasAll;
}

// The server counts too; this only shows it until the next answer.
void GemIslandLayer::UpdateGemFillCount() {
  UserData& user = CurrentUser();
  wire::GemIslandData& data = user.gemIslandData;
  if (user.lastGemFillCountUpdate != wire::DateTime()) {
    auto minutes = int64_t(-YRTime::SecondsUntil(user.lastGemFillCountUpdate) / 60);
    // Less than a minute leaves the time stamp alone, so that short spans add up instead of being
    // lost.
    if (minutes <= 0) return;
    // Example: 600 seconds are 10 minutes, and at a rate of 0.5 that adds 5 gems, up to the cap.
    // The cap is held at 0 or more, because clamp needs its bounds in order.
    data.fillCount = std::clamp(data.fillCount + data.fillRate * float(minutes), 0.0f,
                                float(std::max(0, data.maxGemMiningCap)));
  }
  // The first call has no time to count from and only sets this.
  user.lastGemFillCountUpdate = YRTime::UtcNow();
  if (tub->IsActive()) ShowTub(data.fillCount);
}

void GemIslandLayer::ShowTub(float gems) {
  int cap = CurrentUser().gemIslandData.maxGemMiningCap;
  gemFillbar->UpdateBar(int(gems), cap);
  // One picture at most: with a cap of 100, none at 49, the half one at 50 and the full one at
  // 100.
  tubFullFill->SetActive(gems >= float(cap));
  tubHalfFill->SetActive(gems < float(cap) && gems >= float(cap) / 2);
}

// --- Buying and claiming ---

void GemIslandLayer::OnBuyBtnClick() {
  // Nobody buys at a price that they don't see.
  if (shownOffer_ != currentCursor_) return;
  Click();
  if (IsOffline()) return;
  if (!PurchaseRequirementsSatisfied()) {
    return FloatMessage("INSUFFICIENT_ITEMS");
  }
  // ShowPanel takes it away again when an answer refreshes the panel.
  buyBtnSpinner->SetActive(true);
  Network::Send("us", "BGI", wire::BuyGemIsland{.islandName = offers_[currentCursor_].name});
}

void GemIslandLayer::BuyTransition() {
  // The page may have been turned since.
  bool wasLocked = islands_[currentCursor_]->IsLocked();
  // Only after the lock was read, since this call updates the state of the islands.
  WakeOwned();
  // The celebration is only for a page that has just changed from locked to owned. If another page
  // is open, its panel is merely refreshed.
  if (!wasLocked || !IsOwned(currentCursor_)) return ShowPanel();
  PlaySound("new_level");
  islands_[currentCursor_]->BuyAnim();
  SwitchPanel();
}

void GemIslandLayer::UpdateLayer() {
  WakeOwned();
  // If the right half is already up it is refreshed in place; otherwise the panel slides.
  IsOwned(currentCursor_) == tub->IsActiveSelf() ? ShowPanel() : SwitchPanel();
}

void GemIslandLayer::OnClaim() {
  Click();
  if (IsOffline()) return;
  // Only whole gems can be claimed: 0.9 still counts as empty.
  if (CurrentUser().gemIslandData.fillCount < 1) {
    return FloatMessage("GEM_BUCKET_EMPTY");
  }
  claimBtnSpinner->SetActive(true);
  Network::Send("us", "CIG");
}

void GemIslandLayer::ClaimUpdate() {
  claimBtnSpinner->SetActive(false);
  // The miners rest while the tub drains; WakeOwned comes at the end of it.
  for (auto& island : islands_) island->StopMiners();
  gemFillbar->ChangeFill(CurrentUser().gemIslandData.maxGemMiningCap, kDrainSeconds, 0);
  CurrencyFlight{.type = wire::GameCurrencyType::Gem,
                 .from = tub,
                 .to = gemWallet,
                 .layer = Ref<Object>(Owner()),
                 .icons = 20}
      .Start();
  // After a third of the time a full tub looks half full, and a half full one empty. The half
  // picture has to read the full one before that is hidden.
  After(kDrainSeconds / 3, [this] {
    tubHalfFill->SetActive(tubFullFill->IsActiveSelf());
    tubFullFill->SetActive(false);
  });
  // Only now does the tub show the real count again, so that it does not disturb the draining.
  After(kDrainSeconds, [this] {
    WakeOwned();
    ShowTub(CurrentUser().gemIslandData.fillCount);
  });
}

// --- The help ---

void GemIslandInfoModal::Initialize() {
  PagedHelp::Initialize();
  int goals = CurrentUser().chestData.ChestGoalMaxCap;
  infoGoalCountText->SetTag("GOALS_VAL", {{"VAL", std::to_string(goals)}});
}

}  // namespace game
