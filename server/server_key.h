#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace server {

// The key with which clients hide their login. It is made at the first start.
class ServerKey {
 public:
  explicit ServerKey(const std::string& file);

  // As PEM text, for the clients.
  const std::string& Public() const { return public_; }
  // The payload of an encrypted message; none when it was not made for this key.
  std::optional<std::string> Decrypt(std::string_view payload, std::string_view sessionKey) const;

 private:
  std::string private_;
  std::string public_;
};

}  // namespace server
