#include "social/chat/sent_lines.h"

#include <algorithm>
#include <utility>

#include "account/user_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/formatter.h"

namespace game {
namespace {

// A dead connection is noticed within 25 seconds. And what was written up to 15 seconds before a
// lost line has to go along: the server would take the same text for that one.
constexpr float kSureAfter = 40;

using Formatter = wire::Formatter<wire::Naming::Keys>;
using Lines = wire::List<wire::LobbyChatMessage>;  // with Unix times

Lines ReadKept() {
  std::string text = YRPlayerPrefs::GetString(Prefs::SentChatLines);
  Lines lines;
  try {
    wire::JsonReader in(text);
    if (!text.empty()) Formatter::Read(in, lines);
  } catch (const wire::JsonError&) {
    return {};
  }
  return lines;
}

}  // namespace

SentLines::SentLines(Component& owner) : owner_(owner) {
  for (const wire::LobbyChatMessage& line : ReadKept()) {
    unsure_.push_back({.line = line, .time = line.timeDifference});
  }
}

void SentLines::Send(const wire::LobbyChatMessage& line) {
  Deliver({.line = line, .time = YRTime::UnixTimeNow()});
  Keep();
  // The conversation has a file of its own, and shows the line as sent from now on.
  YRPlayerPrefs::Flush();
}

void SentLines::SendAgain() {
  std::string player = YRPlayerPrefs::GetString(Prefs::Fbid);
  for (Sent& sent : std::exchange(unsure_, {})) {
    // Somebody else plays on this phone by now.
    if (sent.line.fbID != player) {
      sent.delivery = 0;
      unsure_.push_back(std::move(sent));
      continue;
    }
    sent.line.timeDifference = std::max<int64_t>(YRTime::UnixTimeNow() - sent.time, 1);
    Deliver(std::move(sent));
  }
}

void SentLines::Deliver(Sent sent) {
  Network::Send("ch", "SLC", sent.line);
  sent.delivery = ++deliveries_;
  // During a break nothing is sure, nor before the next login.
  owner_.After(kSureAfter, [this, delivery = sent.delivery] {
    if (!Network::IsConnected() || !The<UserManager>().GetUser()) return;
    std::erase_if(unsure_, [&](const Sent& each) { return each.delivery == delivery; });
    Keep();
  });
  unsure_.push_back(std::move(sent));
}

void SentLines::Keep() const {
  Lines lines;
  for (const Sent& sent : unsure_) {
    lines.push_back(sent.line);
    lines.back().timeDifference = sent.time;
  }
  wire::JsonWriter out;
  Formatter::Write(out, lines);
  YRPlayerPrefs::SetString(Prefs::SentChatLines, lines.empty() ? "" : out.Take());
}

}  // namespace game
