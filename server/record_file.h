#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "wire/json.h"
#include "wire/types.h"

namespace server {

// A file with a list of records, which grows beyond what is read as one text: each record is read
// and written by itself.
class RecordFile {
 public:
  // The list bears a name in the file.
  RecordFile(std::string file, std::string list) : file_(std::move(file)), list_(std::move(list)) {}

  // Empty when there is no such file. Throws for a broken one: who went on without its records
  // would write over them.
  template <class Record>
  wire::List<wire::Box<Record>> Read() {
    auto records = wire::List<wire::Box<Record>>::Empty();
    for (std::string_view text : Load()) {
      std::string error;
      Record record;
      if (!wire::FromJson(text, record, &error)) throw std::runtime_error(file_ + ": " + error);
      records.emplace_back(std::move(record));
    }
    return records;
  }
  // Only when anything changed.
  template <class Record>
  void Write(const wire::List<wire::Box<Record>>& records) {
    std::string text;
    text.reserve(saved_.size() + saved_.size() / 8);
    text += "{\"" + list_ + "\":[";
    for (const auto& record : records)
      text += (text.back() == '[' ? "" : ",") + wire::ToJson(*record);
    Store(std::move(text += "]}"));
  }

 private:
  std::vector<std::string_view> Load();
  void Store(std::string text);

  const std::string file_, list_;
  std::string saved_;
};

}  // namespace server
