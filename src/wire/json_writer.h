#pragma once

#include <charconv>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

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
  template <std::integral Integer>
  void Number(Integer value) {
    Reserve(24);
    if (value >= 0 && value < 10) {
      *at_++ = char('0' + value);
    } else {
      at_ = std::to_chars(at_, at_ + 24, value).ptr;
    }
  }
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
