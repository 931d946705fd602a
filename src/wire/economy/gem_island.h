#pragma once

#include "wire/message.h"

namespace wire {

// The price of an island.
struct IslandCost {
  int32_t coins = 0;
  int32_t shovels = 0;
  int32_t miners = 0;
  int32_t pickaxes = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::coins>(),
      Field<&T::shovels>(),
      Field<&T::miners>(),
      Field<&T::pickaxes>());
};

// The yield of one tool.
struct MiningRate {
  float rate = 0;  // gems per minute

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::rate>());
};

// The document of the gem islands. Tools are keyed by their level.
struct GemIslandConfig {
  int32_t version = 0;
  OrderedMap<Text, Box<IslandCost>> islands;
  OrderedMap<int32_t, Box<MiningRate>> miners;
  OrderedMap<int32_t, Box<MiningRate>> shovels;
  OrderedMap<int32_t, Box<MiningRate>> pickaxes;
  float minGemsPerDay = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::version>(),
      Field<&T::islands>(),
      Field<&T::miners>(),
      Field<&T::shovels>(),
      Field<&T::pickaxes>(),
      Field<&T::minGemsPerDay>());
};
using GemIslandConfigMessage = Message<GemIslandConfig>;

// The tools of an owned island: numbers by tool level.
struct IslandData {
  OrderedMap<int32_t, int32_t> miners;
  OrderedMap<int32_t, int32_t> shovels;
  OrderedMap<int32_t, int32_t> pickaxes;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::miners>(),
      Field<&T::shovels>(),
      Field<&T::pickaxes>());
};

// The player's mining state.
struct GemIslandData {
  OrderedMap<Text, Box<IslandData>> AllIslandData;  // by island name
  float fillCount = 0;                              // gems waiting
  float fillRate = 0;                               // gems per minute
  int32_t maxGemMiningCap = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::AllIslandData>("AID"),
      Field<&T::fillCount>("FC"),
      Field<&T::fillRate>("FR"),
      Field<&T::maxGemMiningCap>("MGMC"));
};

// Answers the request for the mining state, and the purchase of an island.
struct GemIslandDataAck {
  int32_t errorCode = 0;  // only 1 is a failure
  Box<GemIslandData> gemIslandData;
  int32_t coins = 0;
  int32_t shovels = 0;
  int32_t miners = 0;
  int32_t pickaxes = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::gemIslandData>("GID"),
      Field<&T::coins>("COINS"),
      Field<&T::shovels>("SHO"),
      Field<&T::miners>("MIN"),
      Field<&T::pickaxes>("PIX"));
};
using GemIslandDataAckMessage = Message<GemIslandDataAck>;

// Answers the claim of the mined gems.
struct ClaimIslandGemsAck {
  int32_t errorCode = 0;         // only 1 is a failure
  int32_t gems = 0;              // balance
  float gemIslandFillCount = 0;  // left to claim

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::gems>("GEMS"),
      Field<&T::gemIslandFillCount>("GIFC"));
};
using ClaimIslandGemsAckMessage = Message<ClaimIslandGemsAck>;

// Buys an island.
struct BuyGemIsland {
  Text islandName;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::islandName>("IN"));
};
using BuyGemIslandMessage = Message<BuyGemIsland>;

using GetGemIslandData = YRMessage;
using ClaimIslandGems = YRMessage;

using GemIslandRecords = Records<
    IslandCost,
    MiningRate,
    GemIslandConfig,
    GemIslandConfigMessage,
    IslandData,
    GemIslandData,
    GemIslandDataAck,
    GemIslandDataAckMessage,
    ClaimIslandGemsAck,
    ClaimIslandGemsAckMessage,
    BuyGemIsland,
    BuyGemIslandMessage>;

}  // namespace wire
