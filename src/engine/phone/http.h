#pragma once

#include <cstddef>
#include <string>

#include "engine/phone/answer.h"

namespace engine {

struct HttpResponse {
  // 0 when no answer came.
  int status = 0;
  std::string body;
  // What went wrong before there was an answer.
  std::string error;
  bool IsOk() const { return error.empty() && status >= 200 && status < 300; }
};

// Downloads in the background. Certificates are checked; only http: and https: are spoken.
class Http {
 public:
  struct Limits {
    size_t bytes = 16 << 20;
    double seconds = 30;
  };

  virtual ~Http() = default;
  // Ends early when the owner of the answer does.
  virtual void Get(const std::string& url, const Limits& limits, Answer<HttpResponse> done) = 0;
  void Get(const std::string& url, Answer<HttpResponse> done) { Get(url, Limits(), done); }
};

}  // namespace engine
