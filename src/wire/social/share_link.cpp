/*
 * Turns payloads into JSON carried by a link's query, and back. WriteShareLink puts the output of
 * WriteShareText behind the address. For an opened link, FindShareText undoes the percent codes
 * and picks out the text, which ReadShareText then parses.
 */
#include "wire/social/share_link.h"

#include <charconv>

#include "wire/formatter.h"

template struct wire::Formatters<wire::ShareLinkRecords>;

namespace wire {

namespace {

constexpr std::string_view kTextKey = "PY";

// Unsigned, because UTF-8 bytes from 0x80 up would be negative as signed chars, count as control
// characters and vanish from names.
bool HasMeaningInLinks(unsigned char c) {
  return c < ' ' || c == 0x7f || std::string_view("\"\\&=%#+?").find(c) != std::string_view::npos;
}

// The character that the hexadecimal digits stand for, when there are that many.
std::optional<unsigned> ReadHex(std::string_view text, size_t digits) {
  unsigned value = 0;
  text = text.substr(0, digits);
  auto [stop, problem] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  // Parsing stops quietly at a wrong digit: "4g" yields 4 with one digit read, so the end is
  // checked too.
  if (text.size() != digits || stop != text.data() + digits || problem != std::errc()) return {};
  return value;
}

std::string DecodePercents(std::string_view text) {
  std::string decoded;
  for (size_t i = 0; i < text.size(); ++i) {
    auto code = text[i] == '%' ? ReadHex(text.substr(i + 1), 2) : std::nullopt;
    decoded += code ? char(*code) : text[i];
    // Steps over the two digits. Decoded output isn't read again: "%2541" becomes "%41", not "A".
    if (code) i += 2;
  }
  return decoded;
}

// Takes one level of backslashes away. Escapes of characters beyond ASCII stay: JSON has the same.
std::string UndoEscapes(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    std::string_view next = text.substr(i + 1);
    if (text[i] != '\\' || next.empty()) {
      plain += text[i];
    } else if (next[0] == '"' || next[0] == '\\') {
      plain += text[++i];
    } else if (auto code = ReadHex(next.substr(1), 4); next[0] == 'u' && code && *code < 0x80) {
      plain += char(*code);
      i += 5;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

std::string_view Trim(std::string_view text, std::string_view unwanted) {
  size_t first = text.find_first_not_of(unwanted);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(unwanted) - first + 1);
}

// Takes the text up to the separator off the front.
std::string_view TakePart(std::string_view& text, char separator) {
  size_t end = std::min(text.find(separator), text.size());
  std::string_view part = text.substr(0, end);
  // Without a separator, end is already the size; the limit keeps the prefix within the text and
  // leaves it empty.
  text.remove_prefix(std::min(end + 1, text.size()));
  return part;
}

}  // namespace

std::string WriteShareText(DeepLinkPayload payload) {
  std::erase_if(payload.name, HasMeaningInLinks);
  return ToJson(payload);
}

std::optional<DeepLinkPayload> ReadShareText(std::string_view text) {
  DeepLinkPayload payload;
  // The plain text goes first, since undoing escapes would break valid JSON that has an escaped
  // quote in a value.
  if (FromJson(text, payload) || FromJson(UndoEscapes(text), payload)) return payload;
  return {};
}

std::string WriteShareLink(std::string_view address, const DeepLinkPayload& payload) {
  return std::string(address).append("?").append(kTextKey).append("=") + WriteShareText(payload);
}

Text FindShareText(std::string_view link) {
  link = TakePart(link, '#');
  TakePart(link, '?');
  // Decoding precedes the split, so a link with "PY%3D" is found as well.
  std::string query = DecodePercents(link);
  for (std::string_view rest = query; !rest.empty();) {
    std::string_view part = TakePart(rest, '&');
    if (part.find('=') == std::string_view::npos) continue;
    std::string_view key = TakePart(part, '=');
    if (Trim(key, "? ") == kTextKey) return Text(Trim(TakePart(part, '='), " \t\r\n"));
  }
  return {};
}

}  // namespace wire
