#include "foundation/yr_time.h"

#include "foundation/locale_manager.h"

namespace game {

int64_t YRTime::UnixTimeNow() {
  int64_t milliseconds = World::Current()->utcMilliseconds();
  return milliseconds / 1000 - (milliseconds % 1000 < 0);
}

std::string YRTime::FormatTime(int32_t seconds, int unit, bool shortForm) {
  auto* locale = LocaleManager::Instance();
  if (seconds < 0 || !locale) return {};

  struct Part {
    int32_t count;
    const char *one, *many, *brief;
  };
  const Part parts[] = {{seconds / 86400, "DAY", "DAYS", "DAY_SHORT"},
                        {seconds % 86400 / 3600, "HOUR", "HOURS", "HOUR_SHORT"},
                        {seconds % 3600 / 60, "MINUTE", "MINUTES", "MINUTE_SHORT"}};
  std::string text;
  for (const Part& part : parts) {
    if (part.count == 0 || unit <= 0) continue;
    --unit;
    const char* tag = shortForm ? part.brief : part.count < 2 ? part.one : part.many;
    text += std::to_string(part.count) + " " + locale->GetLocaleString(tag) + " ";
  }
  if (unit > 0) {
    int32_t rest = seconds % 60;
    if (rest <= 9) text += "0";
    text += std::to_string(rest) + " ";
    text += locale->GetLocaleString(shortForm ? "SECOND_SHORT" : "SECOND");
  }
  return text;
}

}  // namespace game
