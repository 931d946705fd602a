/*
 * Splits a marked text into plain text and the spans that its tags cover. ReadMarkup copies what
 * stands between tags, lets ReadTag turn an opening tag into a span, and keeps a stack of open
 * spans to pair with closing tags. One bad, unclosed or unopened tag refuses the whole text.
 */
#include "engine/text_markup.h"

#include "engine/values.h"

namespace engine {
namespace {

// Indexed by TextSpan::Kind, so the order must follow that enum.
constexpr std::string_view kNames[] = {"b", "i", "color", "size"};

// "color=#FF0000" into the span that it opens.
bool ReadTag(std::string_view tag, TextSpan& span) {
  size_t equals = tag.find('=');
  std::string_view value = equals == tag.npos ? std::string_view() : tag.substr(equals + 1);
  tag = tag.substr(0, equals);
  for (int kind = TextSpan::kBold; kind <= TextSpan::kSize; ++kind) {
    if (tag != kNames[kind]) continue;
    span.kind = static_cast<TextSpan::Kind>(kind);
    if (span.kind == TextSpan::kColor) return ReadValue(value, span.color);
    if (span.kind == TextSpan::kSize) return ReadValue(value, span.size) && span.size > 0;
    return equals == tag.npos || value.empty();
  }
  return false;
}

}  // namespace

std::optional<MarkedText> ReadMarkup(std::string_view text) {
  MarkedText read;
  std::vector<size_t> open;
  while (!text.empty()) {
    size_t start = text.find('<');
    read.text += text.substr(0, start);
    if (start == text.npos) break;
    size_t end = text.find('>', start);
    if (end == text.npos) return std::nullopt;
    std::string_view tag = text.substr(start + 1, end - start - 1);
    text.remove_prefix(end + 1);
    if (tag.starts_with('/')) {
      // Tags must nest: with b opened and then i, a closing b finds i on top and fails.
      if (open.empty() || kNames[read.spans[open.back()].kind] != tag.substr(1))
        return std::nullopt;
      read.spans[open.back()].end = read.text.size();
      open.pop_back();
      continue;
    }
    TextSpan span;
    // Counts in the text without tags: Hi in bold, then "!", gives 0 to 2.
    span.begin = read.text.size();
    if (!ReadTag(tag, span)) return std::nullopt;
    open.push_back(read.spans.size());
    read.spans.push_back(span);
  }
  if (!open.empty()) return std::nullopt;
  return read;
}

}  // namespace engine
