#include "tests/days/countdowns.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <sstream>

#include "engine/label.h"
#include "engine/world.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

constexpr int kTolerance = 3;

// Amounts of time that can be had.
constexpr std::string_view kGoods[] = {"BuyOption", "KTMRewardCard"};

bool IsUnit(std::string_view word) {
  constexpr std::string_view kUnits[] = {"d",    "h",     "m",      "s",       "day",    "days",
                                         "hour", "hours", "minute", "minutes", "seconds"};
  return std::ranges::find(kUnits, word) != std::end(kUnits);
}

bool IsNumber(const std::string& word) {
  size_t digits = word.starts_with("-");
  return word.size() > digits && word.find_first_not_of("0123456789", digits) == word.npos;
}

// The first numbers with units in a row; none in other texts.
std::string DurationIn(const std::string& text) {
  std::istringstream words(text);
  std::string found, number;
  for (std::string word; words >> word;) {
    while (!word.empty() && std::ispunct(static_cast<unsigned char>(word.back()))) word.pop_back();
    if (IsNumber(word)) {
      number = word;
    } else if (!number.empty() && IsUnit(word)) {
      found += (found.empty() ? "" : " ") + std::exchange(number, {}) + " " + word;
    } else if (!found.empty()) {
      break;
    }
  }
  return found;
}

template <class Names>
bool IsOneOf(const Object& object, const Names& names) {
  return std::ranges::any_of(object.AllComponents(), [&](const auto& component) {
    return std::ranges::find(names, component->Type().name) != std::end(names);
  });
}

void CollectShown(Object& object, std::vector<Object*>& found) {
  if (!object.IsActive()) return;
  found.push_back(&object);
  for (size_t i = 0; i < object.ChildCount(); ++i) CollectShown(object.Child(i), found);
}

}  // namespace

bool Countdown::Tells(double seconds) const {
  int middle = static_cast<int>(std::lround(seconds));
  for (int each = std::max(middle - kTolerance, 0); each <= middle + kTolerance; ++each) {
    for (int units = 1; units <= 4; ++units) {
      for (bool isShort : {true, false}) {
        if (YRTime::FormatTime(each, units, isShort) == duration) return true;
      }
    }
  }
  return false;
}

std::string WrongCountdowns(const std::vector<Clockwork>& clockworks) {
  std::vector<Object*> shown;
  for (Object* root : World::Current()->Roots()) CollectShown(*root, shown);
  std::ostringstream wrong;
  std::vector<const Object*> telling;
  for (Object* object : shown) {
    auto* label = object->Get<Label>();
    std::string duration = label ? DurationIn(label->GetText()) : "";
    if (duration.empty()) continue;
    Countdown countdown{label->GetText(), duration};
    const Clockwork* clockwork = nullptr;
    bool isGoods = false;
    const Object* at = object;
    for (; at && !clockwork && !isGoods; at = clockwork ? at : at->Parent()) {
      isGoods = IsOneOf(*at, kGoods);
      auto found = std::ranges::find_if(
          clockworks, [&](const Clockwork& each) { return IsOneOf(*at, each.components); });
      if (found != clockworks.end()) clockwork = &*found;
    }
    if (isGoods) continue;
    if (!clockwork) {
      wrong << "\"" << countdown.text << "\" on " << object->name << " belongs to nothing; ";
      continue;
    }
    telling.push_back(at);
    std::vector<double> truth = clockwork->truth();
    if (std::ranges::any_of(truth, [&](double left) { return countdown.Tells(left); })) continue;
    wrong << at->name << " says \"" << countdown.text << "\", right is";
    for (double left : truth) {
      wrong << " " << YRTime::FormatTime(static_cast<int32_t>(std::lround(left)), 4, true);
    }
    wrong << "; ";
  }
  for (const Object* object : shown) {
    for (const Clockwork& clockwork : clockworks) {
      bool mustTell = !clockwork.isSilentAtTimes && IsOneOf(*object, clockwork.components);
      if (mustTell && std::ranges::find(telling, object) == telling.end()) {
        wrong << object->name << " tells no time; ";
      }
    }
  }
  return wrong.str();
}

}  // namespace game
