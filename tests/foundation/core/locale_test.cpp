/*
 * Checks how texts are picked by language. Each test first puts up its own Harness, since the
 * managers are reached through Instance() in that game, then chooses a language through the fake
 * phone or UpdateCurrLang and compares what LocaleManager returns. The event test goes through
 * rows that arrive as JSON at run time, and the last test follows a language change into the
 * labels of an open layout.
 */
#include "foundation/locale.h"
#include "engine/resources.h"
#include "engine/shaped_text.h"
#include "engine/theme.h"
#include "foundation/any_lang_support.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_lang_helper.h"
#include "foundation/yr_player_prefs.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"
#include "wire/account/documents.h"
#include "wire/json.h"
#include "wire/table/game_enums.h"

namespace game {
namespace {

// Counts how often listeners are told of new texts. It registers in OnEnabled, so it has to be in
// the world before the changes it should count.
struct ChangeCounter : public Component {
  int changes = 0;
  void OnEnabled() override { Listen("locale-change", this, &ChangeCounter::OnChange); }
  void OnChange(const EventData*) { ++changes; }
};

TEST(LocaleManager, BeginsInTheLanguageOfThePhone) {
  const struct {
    const char* phone;
    Lang lang;
    const char* code;
    // Follows the phone and not the language of the game: "he" plays in English but still reports
    // IW, while "bn" reports EN.
    const char* shortPhone;
  } kCases[] = {{"id", Lang::Indonesian, "in", "IN"}, {"ar", Lang::Arabic, "ar", "AR"},
                {"es", Lang::Spanish, "es", "ES"},    {"pt", Lang::Portguese, "pt", "PT"},
                {"bn", Lang::English, "en", "EN"},    {"he", Lang::English, "en", "IW"},
                {"be", Lang::English, "en", "BY"}};
  for (const auto& test : kCases) {
    tests::Harness game;
    tests::FakePhone phone(game.world);
    // Set before the manager is first asked for, because the test expects the language it begins
    // in.
    phone.device.language = test.phone;
    EXPECT_EQ(LocaleManager::Instance()->currLang, test.lang) << test.phone;
    EXPECT_EQ(LocaleManager::Instance()->GetCurrLangStr(), test.code);
    // The default of -1 shows up if nothing is stored, so the starting language has to be saved
    // even though nobody chose it.
    EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::CurrLang, -1), static_cast<int>(test.lang));
    EXPECT_EQ(YrLangHelper::GetISOCodeFromSystemLanguage(), test.shortPhone);
  }
}

TEST(LocaleManager, RemembersTheChosenLanguage) {
  // Outlives both games, so the second one starts on the files that the first one left.
  tests::TemporaryData data;
  {
    tests::Harness game;
    tests::FakePhone phone(game.world);
    phone.device.language = "es";
    LocaleManager::Instance()->UpdateCurrLang("nl");
    // Gives the settings a frame in which to be written, as nothing here calls Flush.
    game.Run();
  }
  tests::Harness game;
  tests::FakePhone phone(game.world);
  // The phone now asks for Arabic, but the stored Dutch wins.
  phone.device.language = "ar";
  EXPECT_EQ(LocaleManager::Instance()->currLang, Lang::Dutch);
  // An unknown code gives English; it neither keeps Dutch nor goes back to the phone's Arabic.
  LocaleManager::Instance()->UpdateCurrLang("xx");
  EXPECT_EQ(LocaleManager::Instance()->currLang, Lang::English);
}

TEST(LocaleManager, LooksUpTags) {
  tests::Harness game;
  auto* locale = LocaleManager::Instance();
  locale->UpdateCurrLang("es");
  EXPECT_EQ(locale->GetLocaleString("DAYS"), "días");
  // A tag without a row comes back as it is, so a missing text can be seen on the screen.
  EXPECT_EQ(locale->GetLocaleString("NO_SUCH_TAG"), "NO_SUCH_TAG");
  EXPECT_EQ(locale->GetLocaleRoomType(wire::RoomType::Arrow), "Flechas");
  EXPECT_EQ(locale->GetLocaleRoomType(wire::RoomType::Quick), "Rápido");
  EXPECT_EQ(locale->GetLocaleRoomType(wire::RoomType::None), "");
  // The new text contains the old one, so the search has to go on behind each replacement;
  // starting over would find X again without end.
  EXPECT_EQ(LocaleManager::GetLocaleReplace("a X b X", "X", "XX"), "a XX b XX");
  EXPECT_EQ(LocaleManager::GetLocaleReplace("a", "", "b"), "a");
  locale->UpdateCurrLang("pt");
  EXPECT_EQ(locale->GetLocaleString("DAYS"), "dias");
}

TEST(LocaleManager, KeepsTheDirectionOfTextsThatBeginWithALatinWord) {
  tests::Harness game;
  auto* locale = LocaleManager::Instance();
  locale->UpdateCurrLang("ur");
  // The right-to-left mark comes first because the direction of a text is commonly taken from its
  // first strong letter, and here that is a Latin X.
  EXPECT_TRUE(locale->GetLocaleString("LOVING_XYZ").starts_with("\u200FXYZ "));
  EXPECT_EQ(locale->GetLocaleString("DAY"), "دن");
}

TEST(LocaleManager, TakesTheTextsOfEvents) {
  tests::Harness game;
  auto* locale = LocaleManager::Instance();
  auto& counter = game.world.AddRoot("counter").Add<ChangeCounter>();
  locale->AddLocaleJSON("cannon", R"({"tags":[{"k":"FIRE","en":"Fire"},{"k":"AIM","en":"Aim"}]})");
  // A second delivery for the same event merges row by row: FIRE is replaced and AIM stays.
  locale->AddLocaleJSON("cannon", R"({"tags":[{"k":"FIRE","en":"Shoot"}]})");
  EXPECT_EQ(counter.changes, 2);
  EXPECT_EQ(locale->GetEventLocaleString("cannon", "FIRE"), "Shoot");
  EXPECT_EQ(locale->GetEventLocaleString("cannon", "AIM"), "Aim");
  // Rows belong to their own event. Neither another event nor the general lookup finds AIM, and
  // both hand back the tag.
  EXPECT_EQ(locale->GetEventLocaleString("other", "AIM"), "AIM");
  EXPECT_EQ(locale->GetLocaleString("AIM"), "AIM");

  // Text that cannot be parsed costs one error and leaves the earlier rows in place.
  locale->AddLocaleJSON("cannon", "{broken");
  EXPECT_EQ(game.TakeErrors().size(), 1u);
  EXPECT_EQ(locale->GetEventLocaleString("cannon", "AIM"), "Aim");
}

TEST(LocaleManager, HasALetterForEverythingItSays) {
  tests::Harness game;
  auto* locale = LocaleManager::Instance();
  wire::LocaleConfig config;
  ASSERT_TRUE(wire::FromJson(engine::resources::Read("Config/locale").value(), config));
  // Includes "bn", which a phone set to it does not start in but which can still be chosen.
  for (const char* code : {"en", "ur", "ar", "nl", "es", "pt", "in", "bn"}) {
    locale->UpdateCurrLang(code);
    std::string all;
    for (const wire::LocaleTag& row : config.localeTags) {
      all += locale->GetLocaleString(row.key) + "\n";
    }
    // Shapes all texts of a language at once in the body style; one letter that its fonts lack is
    // enough to fail.
    engine::ShapedText shaped({.text = all}, engine::theme::Text("body"));
    EXPECT_EQ(shaped.MissingLetters(), 0) << code;
  }
}

// The open screen changes with the language: all tags, also on what is hidden, and nothing else.
TEST(Labels, FollowTheLanguage) {
  tests::Harness game;
  Object& screen = game.OpenXml(R"xml(
      <Box>
        <Label name="days" text="DAYS"/>
        <Label name="hidden" text="HOURS" active="false"/>
        <Label name="written" text="DAYS"/>
        <Locale name="later"/>
        <AnyLangSupport name="player"/>
      </Box>)xml");
  auto text = [&](const char* name) { return screen.Find(name)->Get<Label>()->GetText(); };
  // SetText puts a finished text in place of the tag, so the change to Dutch below must leave "17"
  // alone.
  screen.Find("written")->Get<Label>()->SetText("17");
  screen.Find("later")->Get<Locale>()->SetLocaleText("MINUTES");
  // A player may be called like a tag.
  screen.Find("player")->Get<AnyLangSupport>()->SetLangText("DAYS");
  EXPECT_EQ(text("days"), "days");
  EXPECT_EQ(text("later"), "minutes");

  LocaleManager::Instance()->UpdateCurrLang("nl");
  EXPECT_EQ(text("days"), "dagen");
  EXPECT_EQ(text("hidden"), "uur");
  EXPECT_EQ(text("written"), "17");
  EXPECT_EQ(text("later"), "minuten");
  EXPECT_EQ(text("player"), "DAYS");
}

}  // namespace
}  // namespace game
