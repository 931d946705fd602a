#pragma once

#include <string>
#include <string_view>

namespace wire {

// Both work for every record that stands in a Records list; see "wire/record.h".

// The compact JSON text of a record, under the keys of the wire.
template <class T>
std::string ToJson(const T& record);

// Reads one record from the start of the text. On failure the record keeps its value, and `error`
// says what was wrong where. Unknown keys are skipped, missing ones leave zero values.
template <class T>
bool FromJson(std::string_view text, T& record, std::string* error = nullptr);

// The same under the members' names instead of the keys. Only for records whose .cpp asks for it
// with NamedFormatters.
template <class T>
std::string ToNamedJson(const T& record);
template <class T>
bool FromNamedJson(std::string_view text, T& record, std::string* error = nullptr);

}  // namespace wire
