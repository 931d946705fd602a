#include "engine/address.h"

#include <curl/curl.h>

#include <memory>

namespace engine {
namespace {

using CurlText = std::unique_ptr<char, decltype(&curl_free)>;

}  // namespace

// A length of 0 would mean "up to the next zero" to both.

std::string PercentEncode(std::string_view text) {
  if (text.empty()) return {};
  CurlText encoded(curl_easy_escape(nullptr, text.data(), int(text.size())), &curl_free);
  return encoded ? encoded.get() : "";
}

std::string PercentDecode(std::string_view text) {
  if (text.empty()) return {};
  int size = 0;
  CurlText decoded(curl_easy_unescape(nullptr, text.data(), int(text.size()), &size), &curl_free);
  return decoded ? std::string(decoded.get(), size_t(size)) : "";
}

}  // namespace engine
