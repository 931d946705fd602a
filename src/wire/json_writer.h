/*
 * Appends JSON pieces to one string that is kept larger than its content, with WriteRecord as the
 * way to turn a whole record into text.
 */
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "wire/record_plan.h"

namespace wire {

// Collects compact JSON text.
class JsonWriter {
 public:
  JsonWriter() { Grow(512); }

  void Raw(std::string_view text);
  void Raw(char text);
  void Null() { Raw("null"); }
  void Bool(bool value) { Raw(value ? "true" : "false"); }
  void Number(int64_t value);
  void Number(float value);
  void String(std::string_view value);
  void Members(const void* record, const RecordPlan& plan);

  std::string Take();

 private:
  void Reserve(size_t size);
  void Grow(size_t size);
  void PresentMembers(const void* record, const RecordPlan& plan);

  std::string text_;
  // Members initialize in declaration order, so text_ must stay before at_, and at_ before end_.
  char* at_ = text_.data();
  char* end_ = at_;
};

std::string WriteRecord(const void* record, const RecordPlan& plan);

}  // namespace wire
