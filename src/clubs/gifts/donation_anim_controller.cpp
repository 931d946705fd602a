/*
 * Plays the animations for received coins and gems, started by events while the object is shown. A
 * donation first takes a free info slot, which shows amount and donor, and its icons then fly from
 * there to the currency counter. A club gift uses no slot and flies from the object itself. All
 * flights share animEnd as their target, so it is placed on the right counter before they start.
 */
#include "clubs/gifts/donation_anim_controller.h"

#include <algorithm>

#include "engine/component_type.h"
#include "engine/image.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/widgets/bezier_animation.h"
#include "foundation/widgets/currency_flight.h"
#include "lobby/currency_counter.h"
#include "wire/common.h"

namespace game {
namespace {

const Components<DonationAnimController> components;

constexpr Vec2 kSpread[] = {{50, 0}, {0, 50}, {-50, 0}, {50, 50}, {50, -50}};
constexpr int kScatter = 30;
constexpr float kRest = 0.3f;
constexpr float kLongestFlight = 10;
constexpr float kBetweenInfos = 130;

// The first stands in the middle, the others in turn below and above.
float HeightOf(int place) {
  // Places 0 to 4 give the heights 0, -130, 130, -260 and 260.
  float steps = float((place + 1) / 2);
  return (place % 2 == 1 ? -steps : steps) * kBetweenInfos;
}

}  // namespace

void DonationAnimController::OnCreated() {
  ListenWhileShown("show-anim-coins", this, &DonationAnimController::ShowCoins);
  ListenWhileShown("show-anim-gems", this, &DonationAnimController::ShowGems);
  ListenWhileShown("show-club-gems-anim", this, &DonationAnimController::ShowClubGiftAnim);
}

void DonationAnimController::OnEnabled() {
  // The slot number also indexes amounts and donors, so these lists must be at least as long as
  // donationInfos.
  pendingIndex.assign(donationInfos.size(), false);
  for (auto& info : donationInfos) info->SetActive(false);
}

int DonationAnimController::ShowInfo(const EventClubDonationReceive& donation) {
  auto free = std::ranges::find(pendingIndex, false);
  // With every slot taken the donation gets no info, and the callers launch no icons for it.
  if (free == pendingIndex.end()) return -1;
  int place = int(free - pendingIndex.begin());
  *free = true;
  amounts[place]->SetText("+" + std::to_string(donation.amt));
  donors[place]->SetText(Localized("DONATED_BY", "NAME", donation.donorName));
  Object& info = *donationInfos[place];
  info.SetActive(true);
  info.SetLocalPosition({150, HeightOf(place)});
  info.SetScale(0.2f);
  // The steps add up to 2.6 seconds, after which the slot is free for the next donation.
  Sequence()
      .Append(ScaleTo(info, 1, 0.8f))
      .Append(MoveLocalY(info, HeightOf(place) + 100, 0.8f))
      .Wait(0.8f)
      .Append(ScaleTo(info, 0, 0.2f))
      .Call([this, self = Ref<Component>(this), place] {
        // The component may be gone by the time the sequence ends.
        if (!self) return;
        donationInfos[place]->SetActive(false);
        pendingIndex[place] = false;
      });
  return place;
}

// It opens up beside its start, and then flies to the player's stock.
void DonationAnimController::Launch(Object& from, const char* sprite, Vec2 to, float grow) {
  Object& flyer = Owner().AddChild("donation");
  auto& image = flyer.Add<Image>();
  image.SetSprite(sprite);
  image.takesTouches = false;
  flyer.SetSize({70, 70});
  flyer.SetPosition(from.Position());
  flyer.SetScale(0.6f);
  // Limits the life of the icon to ten seconds, whatever becomes of its flight.
  flyer.DestroyAfter(kLongestFlight);
  auto& flight = flyer.Add<BezierAnimation>();
  flight.p0 = flight.p1 = flyer;
  flight.p2 = flight.target = animEnd;
  // The offset is added in local coordinates, so the flyer must already stand at its start.
  Vec2 place = flyer.LocalPosition() + to;
  Sequence()
      .Append(ScaleTo(flyer, 1, grow))
      .Join(MoveLocal(flyer, place, grow))
      .Wait(kRest)
      .Call([flight = Ref<BezierAnimation>(&flight)] {
        if (!flight) return;
        flight->DoAnim(true);
        PlaySound("coin_added");
      });
}

void DonationAnimController::AimAt(wire::GameCurrencyType type) {
  auto* counter = CurrencyCounter::InTopBar(type);
  // Without such a counter in the top bar, animEnd stays where it was.
  if (counter) animEnd->SetPosition(counter->IconPosition());
}

void DonationAnimController::ShowCoins(const EventClubDonationReceive& donation) {
  int place = ShowInfo(donation);
  if (place < 0) return;
  AimAt(wire::GameCurrencyType::Gold);
  float delay = 0;
  for (Vec2 spread : kSpread) {
    // The five coins start 0.2 seconds apart, the last at 0.8, while the info still holds its
    // slot. For the spread {50, 0} a coin opens up between 20 and 80 to the side and at most 30 up
    // or down.
    After(delay, [this, place, spread] {
      auto& random = World::Current()->random;
      Vec2 start{float(random.Int(-kScatter, kScatter)), float(random.Int(-kScatter, kScatter))};
      Launch(*donationInfos[place], "Sprites/currency/coin", start + spread, kRest);
    });
    delay += 0.2f;
  }
}

void DonationAnimController::ShowGems(const EventClubDonationReceive& donation) {
  int place = ShowInfo(donation);
  AimAt(wire::GameCurrencyType::Gem);
  // A single gem flies whatever the amount, and with no offset it opens up right on the info.
  if (place >= 0) Launch(*donationInfos[place], "Sprites/currency/gem", {}, 0.5f);
}

void DonationAnimController::ShowClubGiftAnim(int gems) {
  AimAt(wire::GameCurrencyType::Gem);
  // A large gift is capped at kMostIcons icons, while a smaller one gets an icon for each gem.
  CurrencyFlight{.type = wire::GameCurrencyType::Gem,
                 .from = Owner(),
                 .to = animEnd,
                 .icons = std::min(gems, CurrencyFlight::kMostIcons)}
      .Start();
}

}  // namespace game
