#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/phone/answer.h"
#include "engine/phone/event_parameter.h"

namespace engine {

struct SocialToken {
  std::string text;
  std::string userId;
  // "public_profile", "email", "user_friends"
  std::vector<std::string> permissions;
  // Unix time in seconds.
  int64_t expires = 0;
};

struct SocialResult {
  // The service's own words; empty when nothing failed.
  std::string error;
  bool cancelled = false;
  // The answer as JSON text.
  std::string raw;
};

// A message to friends, which the player confirms in the network's own dialog.
struct AppRequest {
  std::string message;
  std::string title;
  std::string data;
  // These friends, or whom the player chooses among the filtered.
  std::vector<std::string> recipients;
  // "app_non_users"
  std::vector<std::string> filters;
};

struct AppRequestResult {
  std::string error;
  bool cancelled = false;
  // The ids of those who got it.
  std::vector<std::string> recipients;
};

// The social network: login, friends and its log of application events.
class SocialNetwork {
 public:
  virtual ~SocialNetwork() = default;
  // The answer says only that the attempt is over; IsInitialized tells how it went.
  virtual void Initialize(Answer<> done) = 0;
  virtual bool IsInitialized() = 0;
  virtual bool IsLoggedIn() = 0;
  virtual std::optional<SocialToken> Token() = 0;
  virtual void LogIn(const std::vector<std::string>& permissions, Answer<SocialResult> result) = 0;
  virtual void LogOut() = 0;
  // Reads from the graph: "/me?fields=first_name,email".
  virtual void Get(const std::string& path, Answer<SocialResult> result) = 0;
  virtual void SendAppRequest(const AppRequest& request, Answer<AppRequestResult> result) = 0;

  // The application came to the front.
  virtual void ReportActive() = 0;
  virtual void LogEvent(const std::string& name, std::optional<double> value = {},
                        const EventParameters& parameters = {}) = 0;
};

}  // namespace engine
