#include "engine/filled_text.h"

namespace engine {
namespace {

bool IsFew(std::string_view number) {
  int rest = 0;  // of hundreds: the words follow what is said last
  for (char c : number) {
    if (c == ',') continue;
    if (c < '0' || c > '9') return false;  // "1.2K"
    rest = (rest * 10 + c - '0') % 100;
  }
  return number == "2" || (rest >= 3 && rest <= 10);
}

// Takes " [few|many]" off the text behind a number. Returns what it stands for.
std::string TakeCounted(std::string_view& text, std::string_view number) {
  size_t middle = text.find('|'), end = text.find(']');
  if (!text.starts_with(" [") || middle > end || end == text.npos) return {};
  std::string_view few = text.substr(2, middle - 2),
                   many = text.substr(middle + 1, end - middle - 1);
  text.remove_prefix(end + 1);
  return " " + std::string(IsFew(number) ? few : many);
}

}  // namespace

std::string FillIn(std::string_view text, std::string_view place, std::string_view with) {
  std::string result;
  size_t at = place.empty() ? text.npos : text.find(place);
  while (at != text.npos) {
    result.append(text.substr(0, at)).append(with);
    text.remove_prefix(at + place.size());
    result.append(TakeCounted(text, with));
    at = text.find(place);
  }
  return result.append(text);
}

}  // namespace engine
