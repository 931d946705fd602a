/*
 * Plays the ads and the store of a phone without waiting or real payment: a film loads, runs and
 * closes within the calls, and a purchase is reported before Buy returns. Counters decide which
 * ones fail, so failures come at regular places. Purchases stay in a list shared by all stores
 * until they are confirmed.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/phone.h"
#include "engine/phone/ads.h"
#include "engine/phone/store.h"
#include "tests/support/game_server.h"

namespace tests {

// Every film is there at once, and is watched to its end, but for each fourth.
class ShortFilm : public engine::Ad {
 public:
  // Numbers start at 1, so films 4, 8 and 12 are closed without a reward.
  explicit ShortFilm(int number) : isLeft_(number % 4 == 0) {}
  void Load() override {
    // Set before the signal, as a listener may show the film at once.
    isLoaded_ = true;
    Raise(loaded);
  }
  bool IsLoaded() override { return isLoaded_; }
  void Show() override {
    // A film is used up by showing it; Load has to come before the next time.
    isLoaded_ = false;
    Raise(opening);
    if (!isLeft_) Raise(rewardEarned);
    Raise(closed);
  }
  void Hide() override {}
  std::string NetworkName() override { return "cinema"; }

 private:
  const bool isLeft_;
  bool isLoaded_ = false;
};

class Cinema : public engine::Ads {
 public:
  void Initialize(engine::Answer<> done) override { done(); }
  std::unique_ptr<engine::Ad> MakeRewarded(const std::string&) override { return Next(); }
  std::unique_ptr<engine::Ad> MakeInterstitial(const std::string&) override { return Next(); }
  std::unique_ptr<engine::Ad> MakeBanner(const std::string&) override { return Next(); }

 private:
  // Rewarded films, interstitials and banners share one count.
  std::unique_ptr<engine::Ad> Next() { return std::make_unique<ShortFilm>(++films_); }
  int films_ = 0;
};

// Sells everything for somebody else's money. Each fifth buyer thinks better of it.
class RichStore : public engine::Store {
 public:
  void Initialize(const std::vector<std::string>& ids, engine::Answer<bool> open) override {
    Fetch(ids, open);
  }
  void Fetch(const std::vector<std::string>& ids, engine::Answer<bool> done) override {
    for (const std::string& id : ids) {
      // Known products are skipped, so fetching again adds no second copy.
      if (std::ranges::find(products_, id, &engine::Product::id) != products_.end()) continue;
      products_.push_back({id, true, "€ 1,99", 1.99, "EUR"});
    }
    done(true);
  }
  const std::vector<engine::Product>& Products() override { return products_; }
  void Buy(const std::string& id) override {
    // Shared by all stores of the process, so a new store does not use a number again.
    static int number = 0;
    if (++number % 5 == 0) return Raise(purchaseFailed, id);
    // The process id keeps the tokens of robots that run side by side apart.
    std::string token = "paid-" + std::to_string(getpid()) + "-" + std::to_string(number);
    // The server has to know the token before the game hears of the purchase and can send it in.
    GameServer::Sell(id, token);
    held_.push_back({.productId = id, .transactionId = token, .token = token});
    Raise(purchased, held_.back());
  }
  void Confirm(const std::string& id) override {
    // Drops each held purchase of this product, also when it was bought twice.
    std::erase_if(held_, [&](const auto& purchase) { return purchase.productId == id; });
  }
  std::vector<engine::Purchase> Unconfirmed() override { return held_; }

 private:
  std::vector<engine::Product> products_;
  // Also while the game is closed.
  static inline std::vector<engine::Purchase> held_;
};

}  // namespace tests
