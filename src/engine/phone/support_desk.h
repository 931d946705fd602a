#pragma once

#include <map>
#include <string>

namespace engine {

// The customer-support service with its questions and answers.
class SupportDesk {
 public:
  struct Account {
    std::string apiKey;
    std::string domain;
    std::string platformId;
    bool logging = false;
  };
  struct Customer {
    std::string id;
    std::string email;
    std::string name;
  };
  struct Options {
    // When the player may write: "always", "after_marking_answer_unhelpful".
    std::string enableContactUs;
    std::map<std::string, double> customMetadata;
  };

  virtual ~SupportDesk() = default;
  // False when there is no such service here; the other operations then do nothing.
  virtual bool Install(const Account& account) = 0;
  virtual void LogIn(const Customer& customer) = 0;
  virtual void LogOut() = 0;
  virtual void ShowQuestions(const Options& options) = 0;
};

}  // namespace engine
