#pragma once

#include <string>

namespace engine {

// Hands texts and pictures to the player's other applications. Each operation answers false when
// nothing took them.
class SharingApps {
 public:
  virtual ~SharingApps() = default;
  // Lets the player choose who gets the text.
  virtual bool ShareText(const std::string& title, const std::string& text) = 0;
  // Whether a shared text only waits to be pasted, which the player has to be told.
  virtual bool OnlyCopies() { return false; }
  // A PNG file of the application's data folder.
  virtual bool SharePicture(const std::string& title, const std::string& file) = 0;
  // Gives the text to one application, by its package name; false when it is not installed.
  virtual bool ShareTextWith(const std::string& package, const std::string& text) = 0;
  // A new mail without a body.
  virtual bool WriteMail(const std::string& subject, const std::string& recipient) = 0;
};

}  // namespace engine
