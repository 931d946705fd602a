#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <utility>

namespace wire {

// Collects compact JSON text.
class JsonWriter {
 public:
  JsonWriter() { Grow(512); }

  void Raw(std::string_view text) {
    Reserve(text.size());
    std::memcpy(at_, text.data(), text.size());
    at_ += text.size();
  }
  void Raw(char text) {
    Reserve(1);
    *at_++ = text;
  }
  void Null() { Raw("null"); }
  void Bool(bool value) { Raw(value ? std::string_view("true") : "false"); }
  void Number(int64_t value);
  void Number(float value);
  void String(std::string_view value);

  std::string Take() {
    text_.resize(at_ - text_.data());
    return std::move(text_);
  }

 private:
  void Reserve(size_t size) {
    if (size_t(end_ - at_) < size) Grow(size);
  }
  void Grow(size_t size);

  std::string text_;
  char* at_ = text_.data();
  char* end_ = at_;
};

}  // namespace wire
