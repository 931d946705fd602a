#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/phone/answer.h"

namespace engine {

// Finds out which advertisement brought the player, and what the player brings.
class Attribution {
 public:
  struct Revenue {
    double amount = 0;
    std::string currency;
    std::string transactionId;
    std::map<std::string, std::string> callbackParameters;
  };

  virtual ~Attribution() = default;
  // The service's own id of this device; empty without one.
  virtual std::string DeviceId() = 0;
  // The campaign behind the installation, as far as it is known.
  virtual std::optional<std::string> Campaign() = 0;
  virtual void RequestAdvertisingId(Answer<std::string> id) = 0;

  // Events are known by the tokens of the settings.
  virtual void Track(const std::string& eventToken) = 0;
  virtual void TrackRevenue(const std::string& eventToken, const Revenue& revenue) = 0;
  virtual void TrackAdRevenue(const std::string& source, double amount,
                              const std::string& currency) = 0;
};

}  // namespace engine
