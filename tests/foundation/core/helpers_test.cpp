/*
 * Pins down the small formatting and text helpers, mostly with tables of inputs and expected
 * strings. Durations, dates, numbers and currencies come first, then cutting of texts, share
 * buttons, lists and scripts. Most are plain static calls; a harness stands around those tests
 * that need the clock, the language or objects in a world.
 */
#include "foundation/currency_helper.h"
#include "foundation/extensions.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_helper.h"
#include "foundation/yr_lang_helper.h"
#include "foundation/yr_time.h"
#include "tests/support/harness.h"

namespace game {
namespace {

TEST(YRTime, WritesDurationsInAFewParts) {
  tests::Harness game;
  const struct {
    int32_t seconds;
    int unit;
    bool shortForm;
    const char* text;
  } kCases[] = {
      {0, 1, false, "00 seconds"},
      {59, 2, false, "59 seconds"},
      {5, 1, true, "05 s"},
      {60, 2, false, "1 minute 00 seconds"},
      {3600, 4, false, "1 hour"},
      {3605, 2, true, "1 h"},
      {3605, 4, true, "1 h 05 s"},
      {93784, 2, false, "1 day 2 hours"},
      {93784, 4, true, "1 d 2 h 3 m 04 s"},
      {90061, 3, false, "1 day 1 hour 1 minute"},
      {172800, 1, false, "2 days"},
      {-60, 3, false, ""},
  };
  for (const auto& test : kCases) {
    EXPECT_EQ(YRTime::FormatTime(test.seconds, test.unit, test.shortForm), test.text);
  }
}

TEST(YRTime, CountsInArabic) {
  tests::Harness game;
  LocaleManager::Instance()->UpdateCurrLang("ar");
  // Arabic counts in several forms: two days are one word without a number, 3 to 10 take the
  // plural, and from 11 on another form follows.
  const std::pair<int, const char*> kCases[] = {
      {1, "1 يوم"}, {2, "يومين"}, {3, "3 أيام"}, {10, "10 أيام"}, {11, "11 يومًا"}};
  for (auto [days, text] : kCases) EXPECT_EQ(YRTime::FormatTime(days * 86400, 1, false), text);
}

TEST(YRTime, TakesTheClockOfTheWorld) {
  tests::Harness game;
  // The harness counts in milliseconds; the 999 are cut off, not rounded up.
  game.utc = 1'700'000'000'999;
  EXPECT_EQ(YRTime::UnixTimeNow(), 1'700'000'000);
  EXPECT_EQ(YRTime::SecondsUntil(YRTime::UtcAfter(-90)), -90);
  // A date that is not set is long gone.
  EXPECT_LT(YRTime::SecondsUntil({}), -2000 * 365.0 * YRTime::ONE_DAY);
}

TEST(YRTime, WritesDaysAndClocks) {
  tests::Harness game;
  auto date = [](const char* text) { return wire::DateTime::Parse(text).value(); };
  EXPECT_EQ(YRTime::FormatDay(date("2026-01-05T00:00:00")), "Monday, 05 January");
  EXPECT_EQ(YRTime::FormatDay(date("2024-02-29T23:59:59")), "Thursday, 29 February");
  const struct {
    const char *time, *text;
  } kCases[] = {{"2026-01-05T00:00:00", "12:00 AM"},
                {"2026-01-05T09:07:59", "9:07 AM"},
                {"2026-01-05T12:30:00", "12:30 PM"},
                {"2026-01-05T23:59:00", "11:59 PM"}};
  for (const auto& test : kCases) EXPECT_EQ(YRTime::FormatClock(date(test.time)), test.text);
}

TEST(NumberFormatter, WritesThousands) {
  EXPECT_EQ(NumberFormatter::WithThousands(999), "999");
  // The sign must not count as a digit, or a comma would follow it directly.
  EXPECT_EQ(NumberFormatter::WithThousands(-100000), "-100,000");
  EXPECT_EQ(NumberFormatter::WithThousands(1234567), "1,234,567");
}

TEST(NumberFormatter, ShortensLargeNumbers) {
  const struct {
    double number;
    const char* text;
  } kCases[] = {{0, "0"},        {100, "100"},       {999, "999"},     {1000, "1K"},
                {1500, "1.5K"},  {1005, "1.01K"},    {-2500, "-2.5K"}, {999999, "1000K"},
                {1000000, "1M"}, {1234567, "1.23M"}, {-0.5, "-0.5"},   {5e12, "5000B"}};
  for (const auto& test : kCases) EXPECT_EQ(NumberFormatter::ToSimpleK(test.number), test.text);
  EXPECT_EQ(NumberFormatter::TrimEnd("1.200"), "1.2");
  // Zeros go even where there is no point, so a whole number must not be passed in as it is: its
  // closing zeros would be lost.
  EXPECT_EQ(NumberFormatter::TrimEnd("000"), "");
}

TEST(CurrencyHelper, KnowsCodesInCapitals) {
  EXPECT_EQ(CurrencyHelper::GetCurrencySymbol("USD"), "$");
  // The expected symbol ends in an invisible right-to-left mark, which is part of the comparison.
  EXPECT_EQ(CurrencyHelper::GetCurrencySymbol("AED"), "د.إ.\u200F");
  EXPECT_EQ(CurrencyHelper::GetCurrencySymbol("ZWL"), "Z$");
  EXPECT_EQ(CurrencyHelper::GetCurrencySymbol("usd"), "");
  EXPECT_EQ(CurrencyHelper::GetCurrencySymbol("ZZZ"), "");
}

TEST(YrHelper, CutsTexts) {
  EXPECT_EQ(YrHelper::GetUntilOrEmpty("a::b::c", "::"), "a");
  // A separator at the very start and a missing one give the same empty result, so callers cannot
  // tell them apart.
  EXPECT_EQ(YrHelper::GetUntilOrEmpty("::b", "::"), "");
  EXPECT_EQ(YrHelper::GetUntilOrEmpty("ab", "::"), "");
  // A text over the limit loses more than the excess: with 4, three characters stay before the
  // dots, and with 3 the dots stand alone. A text of exactly the limit is not touched.
  EXPECT_EQ(YrHelper::GetTextThreeDotFormat("abcdef", 4), "abc...");
  EXPECT_EQ(YrHelper::GetTextThreeDotFormat("abcdef", 6), "abcdef");
  EXPECT_EQ(YrHelper::GetTextThreeDotFormat("abcdef", 3), "...");
  // Characters, not bytes.
  EXPECT_EQ(YrHelper::GetTextThreeDotFormat("ñandúes", 7), "ñandúes");
  EXPECT_EQ(YrHelper::GetTextThreeDotFormat("👍🏽👍🏽👍🏽👍🏽👍🏽", 4),
            "👍🏽👍🏽👍🏽...");
}

TEST(YrHelper, ShowsThreeShareButtons) {
  tests::Harness game;
  engine::Object& row = game.world.AddRoot("row");
  for (const char* name : {"whatsapp_btn", "fb_more", "share_btn", "fb_long_more"}) {
    // Starts from the opposite of the wanted state, so each of the four buttons has to change. The
    // string_view makes this a comparison of text; two char pointers would be compared by address.
    row.AddChild(name).SetActive(std::string_view(name) == "fb_long_more");
  }
  YrHelper::ShowCorrectThreeBtnView(row);
  EXPECT_TRUE(game.IsShown("whatsapp_btn") && game.IsShown("fb_more") && game.IsShown("share_btn"));
  EXPECT_FALSE(game.IsShown("fb_long_more"));
}

TEST(Extensions, SplicesFromAPosition) {
  const std::vector<int> five = {1, 2, 3, 4, 5};
  EXPECT_EQ(Splice(five, 2), (std::vector{3, 4, 5}));
  // A negative position means the start and does not count from the end, which would give {5}. One
  // past the end gives an empty list.
  EXPECT_EQ(Splice(five, -1), five);
  EXPECT_TRUE(Splice(five, 7).empty());
}

TEST(YrLangHelper, FindsTheScriptOfAText) {
  EXPECT_EQ(YrLangHelper::GetFirstLang("Ann"), Lang::English);
  // English is what remains when none of the known scripts occurs, so accents, Chinese and emoji
  // end up there too.
  EXPECT_EQ(YrLangHelper::GetFirstLang("ñ é 你 🎲"), Lang::English);
  EXPECT_EQ(YrLangHelper::GetFirstLang("Ann مرحبا"), Lang::Arabic);
  // The Hindi word stands first, yet Bengali wins: the order of the scripts decides, not the place
  // in the text. Latin letters before Arabic do not count either.
  EXPECT_EQ(YrLangHelper::GetFirstLang("हिन्दी বাংলা"), Lang::Bengali);
  EXPECT_EQ(YrLangHelper::GetFirstLang("हिन्दी"), Lang::Hindi);
  // Cut in the middle of a letter.
  EXPECT_EQ(YrLangHelper::GetFirstLang("\xE0\xA4"), Lang::English);
  EXPECT_TRUE(YrLangHelper::IsFastChat("GG"));
  // The phrase has to match in its capitals too.
  EXPECT_FALSE(YrLangHelper::IsFastChat("gg"));
}

}  // namespace
}  // namespace game
