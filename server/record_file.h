#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "wire/json.h"
#include "wire/types.h"

namespace server {

// For a file that can't be used: the server goes on without it, and loses nothing of it. Says so.
void PutAside(const std::string& file, const std::string& reason);

// A file with a list of records, which grows beyond what is read as one text: each record is read
// and written by itself.
class RecordFile {
 public:
  // The list bears a name in the file.
  RecordFile(std::string file, std::string list) : file_(std::move(file)), list_(std::move(list)) {}

  // Empty when there is no such file. Of a damaged one there is what can still be read.
  template <class Record>
  wire::List<wire::Box<Record>> Read() {
    auto records = wire::List<wire::Box<Record>>::Empty();
    std::string damage;
    for (std::string_view text : Load(damage)) {
      Record record;
      if (wire::FromJson(text, record, &damage)) records.emplace_back(std::move(record));
    }
    if (damage.empty()) return records;
    PutAside(file_, damage);
    saved_.clear();
    Write(records);
    return records;
  }
  size_t Size() const { return saved_.size(); }
  // Only when anything changed. False when it could not be kept.
  template <class Record>
  bool Write(const wire::List<wire::Box<Record>>& records) {
    std::string text;
    text.reserve(saved_.size() + saved_.size() / 8);
    text += "{\"" + list_ + "\":[";
    for (const auto& record : records)
      text += (text.back() == '[' ? "" : ",") + wire::ToJson(*record);
    return Store(std::move(text += "]}"));
  }

 private:
  std::vector<std::string_view> Load(std::string& damage);
  bool Store(std::string text);

  const std::string file_, list_;
  std::string saved_;
  bool isStuck_ = false;
};

}  // namespace server
