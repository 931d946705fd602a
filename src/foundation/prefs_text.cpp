/*
 * Writes a table of settings as one line of text and reads it back. An entry is key, value and
 * type name, with " : " between them and " ; " between entries. Write escapes keys and values so
 * that they cannot contain a separator; Read cuts at the separators first and unescapes each piece
 * afterwards. The type name decides how a value is parsed, and an entry that cannot be parsed is
 * left out.
 */
#include "foundation/prefs_text.h"

#include <array>
#include <charconv>
#include <optional>

namespace game::prefs_text {
namespace {

constexpr std::string_view kBetweenEntries = " ; ";
constexpr std::string_view kBetweenParts = " : ";

// In the order of the variant's alternatives.
constexpr std::array<std::string_view, 5> kTypes = {
    "System.String", "System.Int32", "System.Boolean", "System.Single", "System.Int64"};

// A key "a : b" becomes "a \: b", in which " : " no longer occurs, so Take can search without
// knowing about escapes.
std::string Escape(std::string_view text) {
  std::string escaped;
  for (char c : text) {
    if (c == '\\' || c == ';' || c == ':') escaped += '\\';
    escaped += c;
  }
  return escaped;
}

std::string Unescape(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    // A lone backslash at the very end has nothing to escape and stays as it is.
    if (text[i] == '\\' && i + 1 < text.size()) ++i;
    plain += text[i];
  }
  return plain;
}

// Takes the text before the separator, or all of it.
std::string_view Take(std::string_view& text, std::string_view separator) {
  // Without a separator `at` is npos: the piece is the whole text, and nothing is left over.
  size_t at = text.find(separator);
  std::string_view piece = text.substr(0, at);
  text.remove_prefix(at == text.npos ? text.size() : at + separator.size());
  return piece;
}

// The whole text must be the number: "12x", an empty text and a value out of range all give none.
template <class Number>
std::optional<Value> ReadNumber(std::string_view text) {
  Number number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

std::optional<Value> ReadBool(std::string text) {
  for (char& c : text) c = c >= 'A' && c <= 'Z' ? char(c + 'a' - 'A') : c;
  if (text != "true" && text != "false") return std::nullopt;
  return text == "true";
}

// The type name must match exactly; an unknown one gives none, and Read then skips the entry.
std::optional<Value> ReadValue(std::string text, std::string_view type) {
  if (type == kTypes[0]) return text;
  if (type == kTypes[1]) return ReadNumber<int32_t>(text);
  if (type == kTypes[2]) return ReadBool(std::move(text));
  if (type == kTypes[3]) return ReadNumber<float>(text);
  if (type == kTypes[4]) return ReadNumber<int64_t>(text);
  return std::nullopt;
}

std::string ToText(const std::string& text) { return text; }
// Without this overload a bool would go to the template below, and to_chars takes no bool.
std::string ToText(bool on) { return on ? "True" : "False"; }
template <class Number>
std::string ToText(Number number) {
  // to_chars writes the shortest form that reads back as the same float, and the longest int64_t
  // needs 20 characters.
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

}  // namespace

std::string ToText(const Value& value) {
  return std::visit([](const auto& plain) { return ToText(plain); }, value);
}

std::string Write(const Table& table) {
  std::string text;
  for (const auto& [key, value] : table) {
    if (!text.empty()) text += kBetweenEntries;
    text.append(Escape(key)).append(kBetweenParts);
    text.append(Escape(ToText(value))).append(kBetweenParts);
    // The index of the alternative picks the name, so the order of kTypes and that of the variant
    // must change together.
    text += kTypes[value.index()];
  }
  return text;
}

Table Read(std::string_view text) {
  // Takes off one line end, "\n" or "\r\n"; it would otherwise stick to the last type name and
  // cost that entry.
  if (text.ends_with('\n')) text.remove_suffix(1);
  if (text.ends_with('\r')) text.remove_suffix(1);
  Table table;
  while (!text.empty()) {
    std::string_view entry = Take(text, kBetweenEntries);
    std::string key = Unescape(Take(entry, kBetweenParts));
    std::string value = Unescape(Take(entry, kBetweenParts));
    // After two pieces are taken, the type is what remains: "sound : 1 : System.Int32" leaves
    // "System.Int32" and stores the number 1. Of two entries with the same key, the later one
    // stays.
    if (auto read = ReadValue(std::move(value), entry)) table[key] = *std::move(read);
  }
  return table;
}

}  // namespace game::prefs_text
