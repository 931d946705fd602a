#pragma once

#include "wire/common.h"
#include "wire/message.h"

namespace wire {

// A dealt set of three cards.
struct CardBonus {
  List<int32_t> quantity;       // by card
  List<GameCurrencyType> type;  // by card
  int32_t dbTimeLeft = 0;       // seconds until the next free pick
  int32_t error = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::quantity>("QU"),
      Field<&T::type>("TY"),
      Field<&T::dbTimeLeft>("CB"),
      Field<&T::error>("ER"));
};
using CardBonusMessage = Message<CardBonus>;

// Picks a card.
struct CardSelect {
  int32_t multiplier = 0;  // 1 free set, 10 paid set

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::multiplier>("MU"));
};
using CardSelectMessage = Message<CardSelect>;

// The card won.
struct CardSelectResponse {
  int32_t quantity = 0;
  GameCurrencyType type = GameCurrencyType::None;
  int32_t dbTimeLeft = 0;
  int32_t xpMul = 0;
  int32_t error = 0;
  int32_t pickAgainGems = 0;  // above 0: a second pick is offered

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::quantity>("QU"),
      Field<&T::type>("TY"),
      Field<&T::dbTimeLeft>("CB"),
      Field<&T::xpMul>("XPMUL"),
      Field<&T::error>("ER"),
      Field<&T::pickAgainGems>("PA"));
};
using CardSelectResponseMessage = Message<CardSelectResponse>;

// The card of the second pick.
struct CardSelectAgainAck {
  int32_t errorCode = 0;
  int32_t gems = 0;  // balance
  int32_t quantity = 0;
  GameCurrencyType type = GameCurrencyType::None;
  bool paidCard = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::gems>("GM"),
      Field<&T::quantity>("QU"),
      Field<&T::type>("TY"),
      Field<&T::paidCard>("PC"));
};
using CardSelectAgainAckMessage = Message<CardSelectAgainAck>;

using CardSelectAgainMessage = Message<int32_t>;  // the first multiplier

using CardBonusRecords = Records<
    CardBonus,
    CardBonusMessage,
    CardSelect,
    CardSelectMessage,
    CardSelectResponse,
    CardSelectResponseMessage,
    CardSelectAgainAck,
    CardSelectAgainAckMessage,
    CardSelectAgainMessage>;

}  // namespace wire
