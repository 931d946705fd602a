#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/object.h"

namespace tests {

// Looks at the whole screen and says what must never be on it.
class Watcher {
 public:
  // `now` is in time of the game.
  std::vector<std::string> Look(const engine::World& world, double now);
  // Something has come in between, such as a lost connection: whatever takes long may begin anew.
  void Excuse() { since_.clear(); }

  // All texts at the last look.
  const std::string& Texts() const { return texts_; }
  // The names of all objects that were ever shown. Those of layouts are among them.
  const std::set<std::string>& Shown() const { return shown_; }

 private:
  using Complaint = std::pair<const engine::Object*, std::string>;

  void Visit(engine::Object& object);
  void LookAtDialogs(const engine::World& world);
  // Says it if it lasts.
  void Doubt(const engine::Object& object, const std::string& what) {
    doubts_.emplace_back(&object, what);
  }

  std::string texts_;
  std::set<std::string> shown_;
  std::vector<std::string> complaints_;
  std::vector<Complaint> doubts_;
  std::map<Complaint, double> since_;
};

}  // namespace tests
