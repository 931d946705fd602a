#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/bundle_archive.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace tests {

// A server that has these bundles, and a game that knows of them.
class ServedBundles {
 public:
  ServedBundles(Harness& game, FakePhone& phone,
                const std::map<std::string, engine::BundleFiles>& bundles);
  // Runs the game until it holds. Other threads take part.
  void RunUntil(const std::function<bool()>& holds);

  std::vector<std::string> downloaded;

 private:
  Harness& game_;
  FakePhone& phone_;
  std::map<std::string, std::string> files_;
};

}  // namespace tests
