/*
 * Shows how far a player's tokens fill a chest, and lets new tokens fly in one after another. The
 * figures live in the current user's data and are reached through the member pointers in stock_,
 * so they are read afresh when needed. FlyTokens marks the new tokens as seen, then lays out one
 * timed sequence of Throw, Catch and CountBoost calls that ends with ShowStock. While that
 * sequence is active, newly fetched data does not redraw the chest. StopTokens cuts it short when
 * the chest is hidden or opened.
 */
#include "economy/chests/token_chest.h"

#include <algorithm>
#include <utility>

#include "account/user_manager.h"
#include "economy/modals.h"
#include "engine/characters.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "foundation/widgets/bezier_animation.h"

namespace game {
namespace {

// More are counted, but don't fly.
constexpr int kMostTokens = 30;
constexpr Vec2 kStart{0, -760}, kGathering{0, -330};
// Until a token has arrived; of all together; and for each boost that is used up.
constexpr float kThrow = 0.1f, kFlight = 0.4f, kStep = 0.2f, kLongest = 4, kBoostTick = 0.2f;
// To see that a chest is full.
constexpr float kFullPause = 0.7f;

}  // namespace

// With a cap of 10, a meter of 25 gives 2 full and 5 shown, while 20 gives 2 full and 10 shown
// rather than 0. A cap of zero or less gives zeros, which also avoids a division by zero.
ChestProgress ChestProgress::Of(int meter, int cap) {
  if (cap <= 0 || meter <= 0) return {};
  int rest = meter % cap;
  return {.full = meter / cap, .shown = rest == 0 ? cap : rest};
}

int FullChests(wire::ChestType type) {
  const wire::ChestData& meters = CurrentUser().chestData;
  return type == wire::ChestType::GoalChest
             ? ChestProgress::Of(meters.ChestGoalMeter, meters.ChestGoalMaxCap).full
             : ChestProgress::Of(meters.ChestKillMeter, meters.ChestKillMaxCap).full;
}

// --- What there is ---

int TokenChest::Total() const { return CurrentUser().chestData.*stock_.meter; }
int TokenChest::Cap() const { return CurrentUser().chestData.*stock_.cap; }
bool TokenChest::HasFresh() const { return CurrentUser().*stock_.fresh > 0; }
// Treats new tokens and used boosters as already seen, so that FlyTokens has none left to throw or
// count down.
void TokenChest::ForgetFresh() {
  UserData& user = CurrentUser();
  user.*stock_.fresh = 0;
  user.*stock_.boostsBefore = user.*stock_.boostsLeft;
}

void TokenChest::OnCreated() {
  ListenWhileShown("open-chest", this, &TokenChest::OnOpenChest);
  ListenWhileShown("user-get", this, &TokenChest::OnUserFetched);
  ListenWhileShown("hud-update", this, &TokenChest::OnStockChanged);
  boostPanel->SetActive(false);
}

void TokenChest::OnEnabled() { ShowStock(); }

void TokenChest::OnUserFetched() {
  // Tokens in flight show it when they have landed.
  if (!flight_.IsActive()) ShowStock();
}

// A booster may be won on a screen in front of it.
void TokenChest::OnStockChanged() {
  // boostsBefore is shown rather than boostsLeft, so used boosters stay in the count until
  // FlyTokens counts them down.
  if (!flight_.IsActive()) ShowBoosts(CurrentUser().*stock_.boostsBefore);
}

void TokenChest::OnDisabled() {
  auto* users = UserManager::Instance();
  if (!users || !users->GetUser()) return;
  StopTokens();
  ForgetFresh();
  ShowStock();
}

void TokenChest::ShowStock() {
  const UserData& user = CurrentUser();
  // Total already includes the new tokens, so they are taken off until they have flown in: 23 with
  // 5 new and a cap of 10 counts as 18, one full chest and 8 on show.
  int count = std::max(0, Total() - std::max(0, user.*stock_.fresh));
  ChestProgress progress = ChestProgress::Of(count, Cap());
  ShowCount(progress.shown);
  meter->SetFilled(progress.shown, Cap());
  bool isFull = progress.full > 0;
  meter->Owner().SetActive(!isFull);
  openView->SetActive(isFull);
  glow->SetActive(isFull);
  badge->UpdateCount(progress.full);
  Wobble(isFull && Owner().IsActive());
  ShowBoosts(user.*stock_.boostsBefore);
}

void TokenChest::ShowCount(int shown) {
  std::string text = std::to_string(shown) + " / " + std::to_string(Cap());
  if (countTag.empty()) return countText->SetText(text);
  // Also beside letters that run to the left.
  countText->SetTag(countTag, {{"VAL", characters::Isolated(text)}});
}

void TokenChest::ShowBoosts(int left) {
  boostTag->SetActive(left > 0 && !boostPanel->IsActive());
  boostCount->SetText(std::to_string(left));
  std::string times = "x" + std::to_string(CurrentUser().*stock_.multiplier);
  boostText->SetTag("BOOSTS_LEFT", {{"MUL", times}, {"VAL", std::to_string(left)}});
}

void TokenChest::ShowBoostPanel(bool isShown) {
  if (isShown) {
    boostTag->SetActive(false);
    boostPanel->SetActive(true);
  }
  boostPanel->SetScale(isShown ? 0 : 1);
  ScaleTo(*boostPanel, isShown ? 1 : 0, 0.3f)
      .SetEase(isShown ? Ease::kOutBack : Ease::kInBack)
      .OnComplete([this, isShown] {
        // The panel stays active until it has shrunk, and must be inactive before ShowBoosts runs,
        // or the tag would stay hidden.
        boostPanel->SetActive(isShown);
        if (!isShown) ShowBoosts(CurrentUser().*stock_.boostsBefore);
      });
}

// It can't wait to be opened.
void TokenChest::Wobble(bool on) {
  // ShowStock may ask for this repeatedly; a running wobble goes on instead of starting over.
  if (on && wobble_.IsActive()) return;
  wobble_.Kill();
  chest->Owner().SetRotation(0);
  if (!on) return;
  Sequence wobble;
  wobble.Append(PunchRotation(chest->Owner(), 5, 3, 6)).Wait(0.5f);
  wobble.SetLoops(-1);
  wobble_ = wobble;
}

// --- New tokens ---

void TokenChest::FlyTokens() {
  UserData& user = CurrentUser();
  // Both are settled before anything flies, so a flight that is cut short is not repeated and
  // ShowStock counts its tokens.
  int fresh = std::exchange(user.*stock_.fresh, 0);
  int boosts = std::exchange(user.*stock_.boostsBefore, user.*stock_.boostsLeft);
  int64_t used = std::max(0, boosts - user.*stock_.boostsLeft);
  // With 8 new tokens, boosters down from 3 to 0 and a multiplier of 2, 3 are used and 3 tokens
  // added: 5 fly as the player's own and 3 from the booster.
  int64_t added = used * std::max(0, user.*stock_.multiplier - 1);
  int boosted = int(std::min<int64_t>(added, fresh));
  int own = std::min(fresh - boosted, kMostTokens);
  boosted = std::min(boosted, kMostTokens);
  // New tokens beyond those that fly are counted from the start: with 50 new ones, no boosters
  // used and a total of 70, the count begins at 40.
  int before = Total() - own - boosted;

  // Comes before the pause is taken, since it also lets go of pause_.
  StopTokens();
  pause_ = The<WaitlistManager>().Pause();
  meter->Owner().SetActive(true);
  openView->SetActive(false);
  Wobble(false);
  Sequence flight;
  // Whoever logs out takes the chest along while it flies.
  flight.SetOwner(*this);
  float at = 0;
  auto fly = [&](int count, bool isBoosted) {
    // Up to 20 tokens follow 0.2 seconds apart; 30 share four seconds and come about every 0.13.
    // Pauses for full chests are added on top.
    float step = std::min(kStep, kLongest / float(std::max(count, 1)));
    for (int i = 0; i < count; ++i, at += step) {
      flight.CallAt(at, [this, isBoosted] { Throw(isBoosted); });
      flight.CallAt(at + kFlight, [this, count = ++before] { Catch(count); });
      if (Cap() > 0 && before % Cap() == 0) at += kFullPause;
    }
  };
  if (boosts > 0) ShowBoostPanel(true);
  fly(own, false);
  // Counts down between the two groups: 3 boosters, all used, show 2, 1 and 0 before the boosted
  // tokens leave the sign.
  for (int i = 1; i <= std::min<int64_t>(used, own); ++i, at += kBoostTick) {
    flight.CallAt(at, [this, left = boosts - i] { CountBoost(left); });
  }
  fly(boosted, true);
  flight.CallAt(at + kFlight + 0.8f, [this, hasBoosts = boosts > 0] {
    if (hasBoosts) ShowBoostPanel(false);
    ShowStock();
    pause_ = nullptr;
    OnTokensLanded();
  });
  flight_ = flight;
}

void TokenChest::CountBoost(int left) {
  ShowBoosts(left);
  boostText->Owner().SetScale(1);
  PunchScale(boostText->Owner(), {0.3f, 0.3f}, 0.15f, 3);
  if (stock_.type == wire::ChestType::GoalChest) PlaySound("checkbox");
}

// Those of the game come from below, those of a booster from its sign.
void TokenChest::Throw(bool isBoosted) {
  Object* layer = World::Current()->FindByTag("ModalLayer");
  // Without the layer nothing is seen flying, but Catch still counts the token.
  if (!layer) return;
  Object& flying = layer->AddChild("token");
  flying.SetSize({100, 100});
  flying.SetSiblingIndex(1);
  auto& picture = flying.Add<Image>();
  picture.SetSprite(token);
  picture.takesTouches = false;
  tokens_.push_back(flying);
  flying.SetLocalPosition(kStart);
  auto& random = World::Current()->random;
  Vec2 place = kGathering + Vec2{random.Float(-120, 120), random.Float(-50, 50)};
  if (isBoosted) {
    flying.SetPosition(boostPanel->Position());
    flying.SetScale(0.5f);
    // It is already in place, so the move below just waits out kThrow.
    place = flying.LocalPosition();
  }
  MoveLocal(flying, place, kThrow).OnComplete([this, &flying] {
    auto& way = flying.Add<BezierAnimation>();
    way.p0 = way.p1 = flying;
    way.p2 = way.target = chest->Owner();
    way.DoAnim(true);
  });
}

void TokenChest::Catch(int count) {
  ChestProgress progress = ChestProgress::Of(count, Cap());
  meter->DoFilling(progress.shown, Cap());
  ShowCount(progress.shown);
  chest->Owner().SetScale(1);
  PunchScale(chest->Owner(), {-0.1f, -0.1f}, 0.1f, 5);
  PlaySound("coin_added");
  sparks->Play();
  // A chest that has just been filled shows the whole cap, not 0.
  if (progress.shown != Cap()) return;
  burst->Play();
  PlaySound("firework");
  glow->SetActive(true);
  badge->UpdateCount(progress.full);
}

void TokenChest::StopTokens() {
  pause_ = nullptr;
  flight_.Kill();
  // A token may already be gone, hence the check on each reference.
  for (auto& flying : std::exchange(tokens_, {})) {
    if (flying) flying->Destroy();
  }
  boostPanel->SetActive(false);
}

// --- A tap ---

std::string TokenChest::TextForMissing(const std::string& count) const {
  return Localized(stock_.neededTag, stock_.neededWord, count);
}

void TokenChest::OpenOrExplain() {
  if (!IsFull()) {
    FloatMessage(TextForMissing(std::to_string(Cap() - Total())));
    bool hasBoosts = CurrentUser().*stock_.boostsBefore > 0;
    if (!hasBoosts || boostPanel->IsActive()) return;
    ShowBoostPanel(true);
    After(2, [this] {
      // A flight begun in the meantime uses the panel itself and closes it at its end.
      if (!flight_.IsActive()) ShowBoostPanel(false);
    });
    return;
  }
  StopTokens();
  ForgetFresh();
  modals::OpenChestBox(stock_.type, {}, 0);
  ShowStock();
  // Must follow ShowStock, which also counts the chest being opened: with a total of 25 and a cap
  // of 10 the badge goes from 2 to 1.
  CountWaiting();
}

void TokenChest::CountWaiting() { badge->UpdateCount(ChestProgress::Of(Total(), Cap()).full - 1); }

}  // namespace game
