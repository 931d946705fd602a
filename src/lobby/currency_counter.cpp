#include "lobby/currency_counter.h"

#include <algorithm>
#include <cmath>

#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/number_formatter.h"
#include "lobby/game_currency.h"

namespace game {
namespace {

const Components<CurrencyCounter> components;

constexpr float kBurst = 60;

}  // namespace

void CurrencyCounter::Set(int64_t value) {
  shown_ = value;
  owned_ = value;
  amount->SetText(NumberFormatter::ToSimpleK(static_cast<double>(value)));
}

void CurrencyCounter::FlyUpTo(int64_t owned) {
  if (owned <= shown_) return;
  owned_ = owned;
  int64_t brings = (owned - shown_) / OBJ_COUNT;
  for (int i = 0; i < OBJ_COUNT; ++i) FlyOne(i, brings);
}

void CurrencyCounter::FlyOne(int index, int64_t brings) {
  Object& flying = Instantiate(currencyPrefab, &Owner());
  if (auto* currency = flying.Get<GameCurrency>()) currency->Initialise(type);
  Vec2 start = origin->LocalPosition();
  float angle = 36.0f * static_cast<float>(index);
  float later = 0.1f * static_cast<float>(index);
  flying.SetLocalPosition(start);
  Vec2 burst = start + Vec2{std::cos(angle), std::sin(angle)} * kBurst;
  Sequence flight;
  flight.Append(MoveLocal(flying, burst, 0.2f))
      .Wait(0.3f + later)
      .Append(MoveLocal(flying, icon->LocalPosition(), 0.5f).SetEase(Ease::kInOutQuint))
      .Call([this, index, brings, object = Ref<Object>(flying)] {
        if (object) object->Destroy();
        Arrive(index, brings);
      })
      .SetOwner(*this);
  ScaleTo(flying, icon->Scale(), 0.5f).SetDelay(0.5f + later);
}

void CurrencyCounter::Arrive(int index, int64_t brings) {
  if (index % 2 == 0) The<AudioManager>().PlayEffect("coin_added");
  // A refresh during the flight may have shown all of it already.
  shown_ = std::max(shown_, std::min(shown_ + brings, owned_));
  amount->SetText(NumberFormatter::ToSimpleK(static_cast<double>(shown_)));
}

}  // namespace game
