#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace wire {

class JsonReader;
class JsonWriter;

// A record as reading and writing see it: what its members are called and an operation for each,
// but not its type. So the loops over members exist once, not once for each record.
struct RecordPlan {
  // {"AI":,"ND":,"DS": and where the part of each member starts.
  const char* names;
  const uint16_t* starts;
  void (*const* readers)(JsonReader&, void* record);
  void (*const* writers)(JsonWriter&, const void* record);
  // Whether a member is left out of this record's text. None where all are written.
  bool (*const* absent)(const void* record);
  size_t count;

  // ,"ND":
  std::string_view Prefix(size_t i) const {
    return {names + starts[i], size_t(starts[i + 1] - starts[i])};
  }
  // ND
  std::string_view Name(size_t i) const { return Prefix(i).substr(2, Prefix(i).size() - 4); }
  // The member of that name, or `count`. Senders mostly keep the order, so the search starts at
  // the member that should come next.
  size_t Find(std::string_view name, size_t next) const;
};

}  // namespace wire
