#include "server/competitions.h"

#include "server/handlers.h"

// The big bets.
namespace server {
namespace {

constexpr int kHour = 60 * 60;

void ShowBigBets(Session& session) { session.Send("us", "BBIA", BigBets()); }

const Handlers competitions = {
    {"us", "BBI", Decoded<ShowBigBets>},
};

}  // namespace

wire::List<wire::Box<wire::BigBetInfo>> BigBets() {
  wire::BigBetInfo room{.id = "high",
                        .gameMode = wire::GameMode::OneVsOne,
                        .roomType = wire::RoomType::Classic,
                        .roomCost = 50'000,
                        .clubPoints = 64,
                        .packageIDs = {"big_bet_1"}};
  room.time = wire::BigBetTime{.playDuration = 2 * kHour, .maxDuration = 2 * kHour};
  return {room};
}

}  // namespace server
