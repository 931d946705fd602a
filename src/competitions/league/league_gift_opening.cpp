/*
 * Presents a claimed gift: the closed box shakes, gives way to the open one, and the reward grows
 * into view. Prepare picks the two box sprites, Open fills in the reward and runs the sequence,
 * and a tap hides the object and calls done. ShowGift works without the component, so a tooltip
 * can use it too.
 */
#include "competitions/league/league_gift_opening.h"

#include "competitions/league/league_progress.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<LeagueGiftOpening> components;

using enum wire::GameCurrencyType;

const char* GiftIcon(wire::GameCurrencyType type) {
  switch (type) {
    case Gold:
      return "Sprites/currency/coin";
    case Gem:
      return "Sprites/currency/gem";
    case Boost:
      return "Sprites/currency/boost";
    case KillChestBooster:
      return "Sprites/look/token_1";
    default:
      return nullptr;
  }
}

}  // namespace

void ShowGift(wire::GameCurrencyType type, int64_t count, bool isShort, Image& icon,
              Label& amount) {
  // A type without an icon leaves the image with the sprite it had.
  if (const char* sprite = GiftIcon(type)) icon.SetSprite(sprite);
  // A Boost count is a length of time and reads as one; the other types read as a short number.
  amount.SetText(type == Boost ? YRTime::FormatTime(int32_t(count), 1, isShort)
                               : NumberFormatter::ToSimpleK(double(count)));
}

void LeagueGiftOpening::Prepare(int index, bool isLast) {
  closed->SetSprite(LeagueGiftSprite(index, isLast, false));
  open->SetSprite(LeagueGiftSprite(index, isLast, true));
}

void LeagueGiftOpening::Open(wire::GameCurrencyType type, int64_t amount) {
  constexpr float kShake = 0.5f;
  constexpr float kPop = 0.3f;
  ShowGift(type, amount, false, *icon, *count);
  PlaySound("mystery");
  Owner().SetActive(true);
  closed->Owner().SetActive(true);
  open->Owner().SetActive(false);
  // Keeps the reward out of sight during the shake, until ScaleTo brings it to full size.
  reward->SetScale(0);
  Sequence way;
  way.SetOwner(*this);
  way.Append(PunchRotation(closed->Owner(), 12, kShake));
  way.Call([this] {
    closed->Owner().SetActive(false);
    open->Owner().SetActive(true);
    burst->Play();
    ScaleTo(*reward, 1, kPop).SetEase(Ease::kOutBack);
  });
}

void LeagueGiftOpening::OnClick() {
  Owner().SetActive(false);
  if (done) done();
}

}  // namespace game
