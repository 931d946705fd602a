#include "social/chat/sent_lines.h"

#include <algorithm>
#include <utility>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"

namespace game {
namespace {

// A dead connection is noticed earlier.
constexpr float kSureAfter = 25;

}  // namespace

void SentLines::Send(const wire::LobbyChatMessage& line) {
  Deliver({.line = line, .time = YRTime::UnixTimeNow()});
}

void SentLines::SendAgain() {
  std::string player = YRPlayerPrefs::GetString(Prefs::Fbid);
  for (Sent& sent : std::exchange(unsure_, {})) {
    if (sent.line.fbID != player) continue;  // somebody else plays on this phone by now
    sent.line.timeDifference = std::max<int64_t>(YRTime::UnixTimeNow() - sent.time, 1);
    Deliver(std::move(sent));
  }
}

void SentLines::Deliver(Sent sent) {
  Network::Send("ch", "SLC", sent.line);
  sent.delivery = ++deliveries_;
  // During a break nothing is sure.
  owner_.After(kSureAfter, [this, delivery = sent.delivery] {
    if (!Network::IsConnected()) return;
    std::erase_if(unsure_, [&](const Sent& each) { return each.delivery == delivery; });
  });
  unsure_.push_back(std::move(sent));
}

}  // namespace game
