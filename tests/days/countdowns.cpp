/*
 * Reads every visible label for a duration and checks it against what the server says. A label is
 * matched to the nearest object above it that has a component of a clockwork, and its text must be
 * one that the game's own formatting gives for a time close to the truth. A second pass finds the
 * components that should tell a time but have no such label.
 */
#include "tests/days/countdowns.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <set>
#include <sstream>

#include "engine/label.h"
#include "engine/world.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

// Seconds that a label may be off in either direction.
constexpr int kTolerance = 3;

// Amounts of time that can be had.
constexpr std::string_view kGoods[] = {"BuyOption", "KTMRewardCard"};

bool IsUnit(std::string_view word) {
  constexpr std::string_view kUnits[] = {"d",    "h",     "m",      "s",       "day",    "days",
                                         "hour", "hours", "minute", "minutes", "seconds"};
  return std::ranges::find(kUnits, word) != std::end(kUnits);
}

// Whole numbers with an optional minus: "-5" is one, while "-", "4.5" and the empty word are not.
bool IsNumber(const std::string& word) {
  size_t digits = word.starts_with("-");
  return word.size() > digits && word.find_first_not_of("0123456789", digits) == word.npos;
}

// The first numbers with units in a row; none in other texts.
std::string DurationIn(const std::string& text) {
  // "Ends in 4 h 59 m" gives "4 h 59 m".
  std::istringstream words(text);
  std::string found, number;
  for (std::string word; words >> word;) {
    while (!word.empty() && std::ispunct(static_cast<unsigned char>(word.back()))) word.pop_back();
    if (IsNumber(word)) {
      // A later number replaces one that found no unit: "Win 50 in 3 days" gives "3 days".
      number = word;
    } else if (!number.empty() && IsUnit(word)) {
      // The exchange empties the number, so it can't be used for a second unit.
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
  // Children of an inactive object are not shown either, whatever their own state.
  if (!object.IsActive()) return;
  found.push_back(&object);
  for (size_t i = 0; i < object.ChildCount(); ++i) CollectShown(object.Child(i), found);
}

// Whether the game would write so many seconds like this, give or take some.
bool Tells(const std::string& duration, double seconds) {
  int middle = static_cast<int>(std::lround(seconds));
  // For 100 seconds it tries 97 to 103. Nothing below 0 is tried, so a time more than three
  // seconds past fits no text.
  for (int each = std::max(middle - kTolerance, 0); each <= middle + kTolerance; ++each) {
    // The label's form isn't known here, so each count of units is tried, short and long.
    for (int units = 1; units <= 4; ++units) {
      for (bool isShort : {true, false}) {
        if (YRTime::FormatTime(each, units, isShort) == duration) return true;
      }
    }
  }
  return false;
}

// What a label stands on that tells times, or sells them.
struct Teller {
  const Object* object = nullptr;
  // Points into the caller's list; null for goods, whose amounts are not compared with any truth.
  const Clockwork* clockwork = nullptr;
};
Teller TellerOf(const Object* at, const std::vector<Clockwork>& clockworks) {
  // Starts at the label's own object and goes up, so the nearest teller wins.
  for (; at; at = at->Parent()) {
    if (IsOneOf(*at, kGoods)) return {at};
    for (const Clockwork& clockwork : clockworks) {
      if (IsOneOf(*at, clockwork.components)) return {at, &clockwork};
    }
  }
  return {};
}

}  // namespace

std::string WrongCountdowns(const std::vector<Clockwork>& clockworks) {
  std::vector<Object*> shown;
  for (Object* root : World::Current()->Roots()) CollectShown(*root, shown);
  std::ostringstream wrong;
  std::set<const Object*> telling;
  for (const Object* object : shown) {
    auto* label = object->Get<Label>();
    std::string duration = label ? DurationIn(label->GetText()) : "";
    if (duration.empty()) continue;
    auto [teller, clockwork] = TellerOf(object, clockworks);
    // Noted before the time is checked, so that a wrong time is not reported as a missing one as
    // well.
    telling.insert(teller);
    if (!teller) wrong << "\"" << label->GetText() << "\" belongs to nothing; ";
    if (!clockwork) continue;
    std::vector<double> truth = clockwork->truth();
    // One match is enough, as components of a clockwork may show different ones of its times. If
    // truth gives none, any duration is wrong.
    if (std::ranges::any_of(truth, [&](double left) { return Tells(duration, left); })) continue;
    wrong << teller->name << " says \"" << label->GetText() << "\", right is";
    for (double left : truth) wrong << " " << YRTime::FormatTime(int32_t(left), 4, true);
    wrong << "; ";
  }
  for (const Object* object : shown) {
    auto mustTell = [&](const Clockwork& clockwork) {
      return !clockwork.isSilentAtTimes && IsOneOf(*object, clockwork.components);
    };
    // Only the nearest teller of a label was noted: an object around it with such a component
    // needs a label of its own.
    if (std::ranges::any_of(clockworks, mustTell) && !telling.contains(object)) {
      wrong << object->name << " tells no time; ";
    }
  }
  return wrong.str();
}

}  // namespace game
