#pragma once

#include <string>
#include <vector>

#include "engine/phone/answer.h"
#include "engine/phone/service.h"

namespace engine {

// Something on sale, with the price that this player sees.
struct Product {
  std::string id;
  bool available = false;
  // "€ 1,99"
  std::string priceText;
  double price = 0;
  // ISO code of the player's currency.
  std::string currency;
};

// What the store tells about a paid purchase. It keeps the purchase, and reports it again, until
// it is confirmed.
struct Purchase {
  enum class Shop { kAndroid, kIPhone };
  std::string productId;
  Shop shop = Shop::kAndroid;
  // The order's id, or the transaction's.
  std::string transactionId;
  // Android: 0 is purchased.
  int state = 0;
  std::string token;
  // iPhone: the product's receipt, a JSON text.
  std::string receipt;
};

// Purchases inside the application. Everything on sale can be bought again and again.
class Store : public Service {
 public:
  Signal<const Purchase&> purchased;
  // The product's id.
  Signal<const std::string&> purchaseFailed;

  // Registers the products; the answer is whether the store is open.
  virtual void Initialize(const std::vector<std::string>& productIds, Answer<bool> open) = 0;
  // Adds products to an open store.
  virtual void Fetch(const std::vector<std::string>& productIds, Answer<bool> done) = 0;
  virtual const std::vector<Product>& Products() = 0;
  // Opens the store's dialog. It ends in one of the two notices.
  virtual void Buy(const std::string& productId) = 0;
  // The goods were delivered.
  virtual void Confirm(const std::string& productId) = 0;
  // Paid, but not confirmed yet.
  virtual std::vector<Purchase> Unconfirmed() = 0;
};

}  // namespace engine
