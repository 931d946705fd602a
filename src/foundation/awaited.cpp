/*
 * Counts the questions still unanswered and ends the wait with the answer to the last one, or
 * after 90 seconds of silence.
 */
#include "foundation/awaited.h"

#include "engine/world.h"

namespace game {
namespace {

double Now() { return engine::World::Current()->Now(); }

}  // namespace

void AwaitedLast::Begin() {
  // What an earlier wait left unanswered no longer counts.
  if (!*this) {
    missing_ = 0;
    heard_ = Now();
  }
  ++missing_;
  last_.Begin();
}

void AwaitedLast::End() {
  heard_ = Now();
  if (--missing_ <= 0) last_.End();
}

AwaitedLast::operator bool() const {
  constexpr double kLongest = 90;
  return last_ && Now() < heard_ + kLongest;
}

}  // namespace game
