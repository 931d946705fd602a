/*
 * Opens small XML screens in a test harness, acts on them as a player would, and reads back
 * values, places and notices. Taps, drags, typed text and key presses go in through the harness or
 * the world's input; callbacks such as onChange and onPage collect what the widgets tell. Run lets
 * time pass where a glide, a spring or a layout needs frames. Text helpers, which need no screen,
 * are tested at the end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/characters.h"
#include "engine/input_field.h"
#include "engine/label.h"
#include "engine/layout_groups.h"
#include "engine/page_scroller.h"
#include "engine/scroll_view.h"
#include "engine/slider.h"
#include "engine/toggle.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

using testing::ElementsAre;

class WidgetsTest : public testing::Test {
 protected:
  tests::Harness game;
};

TEST_F(WidgetsTest, TogglesTellOnlyWhenAsked) {
  game.OpenXml(R"(<Box><Toggle name="music" on="true"/></Box>)");
  Toggle& toggle = game.Get<Toggle>("music");
  std::vector<bool> told;
  toggle.onChange = [&](bool on) { told.push_back(on); };
  EXPECT_TRUE(game.IsShown("music/on"));
  EXPECT_FALSE(game.IsShown("music/off"));
  // Three of the four changes tried here stay unheard: this one by its nature, Set(false) because
  // the toggle is already off, and the last tap because the toggle takes none. That leaves the
  // first tap, which turns it on.
  toggle.SetWithoutNotice(false);
  EXPECT_TRUE(game.IsShown("music/off"));
  toggle.Set(false);
  game.Tap("music");
  toggle.interactable = false;
  game.Tap("music");
  EXPECT_THAT(told, ElementsAre(true));
  EXPECT_TRUE(toggle.IsOn());
}

TEST_F(WidgetsTest, SlidersFollowTheFinger) {
  game.OpenXml(R"(<Box><Slider name="volume" low="10" high="20" value="12"/></Box>)");
  Slider& slider = game.Get<Slider>("volume");
  EXPECT_EQ(slider.Value(), 12);
  // The track is 400 wide and centred on 0. A value of 12 lies 0.2 along from 10 to 20, so the
  // knob stands at -200 + 0.2 * 400 = -120.
  EXPECT_FLOAT_EQ(game.Find("volume/knob").Position().x, -120);
  game.Drag({0, 0}, {100, 0});
  // The finger's place sets the value, not the distance it went: (100 + 200) / 400 = 0.75, which
  // is 17.5. Beyond the end of the track the value stops at 20.
  EXPECT_FLOAT_EQ(slider.Value(), 17.5f);
  game.Drag({100, 0}, {900, 0});
  EXPECT_FLOAT_EQ(slider.Value(), 20);
  EXPECT_FLOAT_EQ(game.Find("volume/fill").Size().x, 400);
}

TEST_F(WidgetsTest, InputFieldsKeepTheirLimitAndContent) {
  game.OpenXml(R"(<Box><InputField name="field" hint="Name" limit="4"/></Box>)");
  InputField& field = game.Get<InputField>("field");
  std::vector<std::string> ends;
  field.onEndEdit = [&](const std::string& text) { ends.push_back(text); };
  EXPECT_TRUE(game.Shows("Name"));
  // A family, a flag, an accent made of two signs, and a syllable count one each.
  game.Type("field", "👨‍👩‍👧🇮🇳e\u0301নিx");
  // The limit of 4 is used up by the first four, so x is turned away. Each backspace then takes a
  // whole character, not a byte or a code point.
  EXPECT_EQ(field.GetText(), "👨‍👩‍👧🇮🇳e\u0301নি");
  EXPECT_FALSE(game.Shows("Name"));
  game.world.input->Edit(Input::EditKey::kBackspace);
  game.world.input->Edit(Input::EditKey::kBackspace);
  EXPECT_EQ(field.GetText(), "👨‍👩‍👧🇮🇳");
  game.world.input->Edit(Input::EditKey::kHome);
  // The line break and the invalid byte are dropped, and "ab" goes in at the caret, which Home put
  // first. The literal is split because a "b" directly after \xff would be read as another hex
  // digit.
  game.world.input->Type(
      "a\n\xff"
      "b");
  EXPECT_EQ(field.GetText(), "ab👨‍👩‍👧🇮🇳");
  // Only the enter key says that the player means it; the back key closes no screen meanwhile.
  std::vector<std::string> meant;
  field.onSubmit = [&](const std::string& text) { meant.push_back(text); };
  // Back ends the edit and reports it through onEndEdit, yet leaves onSubmit alone. Enter, further
  // down, calls both.
  game.Back();
  EXPECT_FALSE(field.IsFocused());
  EXPECT_THAT(ends, ElementsAre("ab👨‍👩‍👧🇮🇳"));
  EXPECT_TRUE(meant.empty());
  // Emptied so that the later checks see just the ends from here on: one from Enter and one from
  // hiding the field. SetText adds none.
  ends.clear();
  field.Focus();
  game.world.input->Edit(Input::EditKey::kEnter);
  EXPECT_THAT(meant, ElementsAre("ab👨‍👩‍👧🇮🇳"));
  EXPECT_THAT(ends, ElementsAre("ab👨‍👩‍👧🇮🇳"));

  field.SetText("");
  field.content = InputField::Content::kNumber;
  // The letter is dropped, and the Arabic-Indic, Persian and Bengali digits are stored as 2, 3 and
  // 4.
  game.Type("field", "1a٢۳৪");
  EXPECT_EQ(field.GetText(), "1234");
  // Hiding a focused field ends its edit like a loss of focus does, and the input must not keep
  // pointing at it.
  field.Owner().SetActive(false);
  EXPECT_THAT(ends, ElementsAre("ab👨‍👩‍👧🇮🇳", "1234"));
  EXPECT_EQ(game.world.input->Focus(), nullptr);
}

TEST_F(WidgetsTest, ScrollViewsScrollGlideAndComeBack) {
  game.OpenXml(R"(
    <Box>
      <ScrollView name="list" size="400 500">
        <Column name="content"><Box size="300 1500"/></Column>
      </ScrollView>
    </Box>)");
  ScrollView& view = game.Get<ScrollView>("list");
  Object& content = view.Content();
  EXPECT_EQ(content.LocalPosition(), Vec2(0, 0));
  EXPECT_FLOAT_EQ(view.NormalisedPosition().y, 1);
  int notices = 0;
  view.onScroll = [&](Vec2) { ++notices; };
  // The content is 1500 high in a view of 500, so it can travel 1000. Normalised y runs from 1 at
  // the top to 0 at the bottom, which puts 0.5 at 500.
  view.SetNormalisedPosition({0, 0.5f});
  EXPECT_FLOAT_EQ(content.LocalPosition().y, 500);
  game.Run();
  EXPECT_EQ(notices, 1);

  game.Drag({0, 0}, {0, 100});
  float released = content.LocalPosition().y;
  // Starting from 500, the content follows the 100 units of the drag with some slack allowed, then
  // glides on after the release.
  EXPECT_GT(released, 580);
  game.Run(0.3f);
  EXPECT_GT(content.LocalPosition().y, released + 20);
  // A finger stops it.
  game.Press("list");
  float held = content.LocalPosition().y;
  game.Run(0.3f);
  EXPECT_EQ(content.LocalPosition().y, held);
  game.Release();

  view.SetNormalisedPosition({0, 1});
  // At the top there is nothing to scroll to in this direction. The content gives way under the
  // finger all the same and springs back within the two seconds.
  game.Drag({0, 0}, {0, -200});
  EXPECT_LT(content.LocalPosition().y, -20);
  game.Run(2);
  EXPECT_NEAR(content.LocalPosition().y, 0, 0.1f);
  // Sideways drags belong to the objects above.
  game.Drag({0, 0}, {100, 10});
  EXPECT_NEAR(content.LocalPosition().y, 0, 0.1f);
  game.world.input->Wheel(game.world.WorldToPixels({0, 0}), -1);
  // The wheel acts at once, with no frame in between.
  EXPECT_GT(content.LocalPosition().y, 50);
}

TEST_F(WidgetsTest, AListFollowsAFingerThatCameBeforeItTookTouches) {
  Object& dialog = game.OpenXml(R"(
    <Group>
      <ScrollView name="list" size="400 500"><Box name="content" size="400 1500"/></ScrollView>
    </Group>)");
  Group& group = *dialog.Get<Group>();
  group.interactable = false;
  // The finger goes down while the group takes no touches, which changes at 0.1 s of a drag that
  // lasts 0.4 s. The list must pick up the rest of the movement without a new press.
  group.After(0.1f, [&] { group.interactable = true; });
  game.Drag({0, 0}, {0, 200}, 0.4f);
  EXPECT_GT(game.Get<ScrollView>("list").Content().LocalPosition().y, 100);
}

TEST_F(WidgetsTest, ScrollViewsComeBackWhenTheContentShrinks) {
  game.OpenXml(R"(
    <Box>
      <ScrollView name="list" size="400 500"><Box name="content" size="400 1500"/></ScrollView>
    </Box>)");
  ScrollView& view = game.Get<ScrollView>("list");
  Object& content = view.Content();
  // Scrolled to the bottom, so that each shrinking leaves the content too far up. The end of the
  // travel moves from 1500 - 500 = 1000 to 800 - 500 = 300.
  view.SetNormalisedPosition({0, 0});
  EXPECT_FLOAT_EQ(content.LocalPosition().y, 1000);
  content.SetSize({400, 800});
  game.Run(2);
  EXPECT_NEAR(content.LocalPosition().y, 300, 0.1f);
  // Content smaller than the view has no travel at all and rests at 0; the same must hold for a
  // height of 0, even after a drag.
  content.SetSize({400, 100});
  game.Run(2);
  EXPECT_NEAR(content.LocalPosition().y, 0, 0.1f);
  content.SetSize({400, 0});
  game.Drag({0, 0}, {0, 100});
  game.Run(2);
  EXPECT_NEAR(content.LocalPosition().y, 0, 0.1f);
}

TEST_F(WidgetsTest, PagesSnap) {
  game.OpenXml(R"(
    <Box>
      <PageScroller name="pages" size="400 300">
        <Box name="content"><Box/><Box/><Box/></Box>
      </PageScroller>
    </Box>)");
  PageScroller& pages = game.Get<PageScroller>("pages");
  Object& content = *pages.Owner().Find("content");
  // One that is hidden leaves no gap.
  content.Child(0).SetActive(false);
  // The layout has to be asked for after a child is shown or hidden; the next frame then places
  // the pages again.
  pages.Owner().RequestLayout();
  game.Run();
  EXPECT_EQ(pages.PageCount(), 2);
  EXPECT_FLOAT_EQ(content.Child(1).AnchoredPosition().x, 0);
  content.Child(0).SetActive(true);
  pages.Owner().RequestLayout();
  game.Run();
  std::vector<int> told;
  pages.onPage = [&](int page) { told.push_back(page); };
  // Pages are 400 apart. A drag of 30 falls back to the page it came from and tells nothing, while
  // one of 150 goes on to the next, at -400.
  game.Drag({0, 0}, {-30, 0});
  game.Run(1);
  EXPECT_EQ(content.AnchoredPosition().x, 0);
  game.Drag({0, 0}, {-150, 0});
  game.Run(1);
  EXPECT_EQ(content.AnchoredPosition().x, -400);
  // There is no page 7, so it goes to the last one, page 2 at -800. With false the content is
  // there at once, without a frame.
  pages.GoTo(7, false);
  EXPECT_EQ(content.AnchoredPosition().x, -800);
  EXPECT_THAT(told, ElementsAre(1, 2));
  // Hidden under the finger, it does not stay between two pages.
  game.Press("pages");
  game.world.input->Finger(0, Touch::kMoved, game.world.WorldToPixels({100, 0}));
  game.Run();
  EXPECT_NE(content.AnchoredPosition().x, -800);
  pages.Owner().SetActive(false);
  game.Release();
  pages.Owner().SetActive(true);
  // The release came while the scroller was hidden, yet it shows up settled on its page. Its third
  // child, 800 along in the content, is then exactly in the middle.
  EXPECT_EQ(content.AnchoredPosition().x, -800);
  EXPECT_EQ(content.Child(2).Position(), pages.Owner().Position());
}

TEST_F(WidgetsTest, GroupsPlaceWhatIsShown) {
  Object& root = game.OpenXml(R"(
    <Box>
      <Column name="column" size="300 400" padding="10 20 10 20" gap="10" align="start"
              crossAlign="start">
        <Box name="a" size="100 50"/>
        <Box name="hidden" size="100 50" active="false"/>
        <Box name="rest"/>
        <Box name="b" size="60 30"/>
      </Column>
      <Grid name="grid" width="330" cell="100 80" gap="10" y="-300">
        <Box/><Box/><Box/><Box name="fourth"/>
      </Grid>
    </Box>)");
  // Gives the lower left corner and the size in the parent's units, whatever the pivot of the
  // object is.
  auto place = [&](const char* path) {
    Object& object = *root.Find(path);
    return Rect{object.LocalPosition() + object.LocalRect().min, object.Size()};
  };
  EXPECT_EQ(place("column/a"), (Rect{{-140, 130}, {100, 50}}));
  // The padding leaves 280 by 360. Two boxes of 50 and 30 and two gaps of 10 take 100 of the
  // height, and the box without a size gets the remaining 260. Showing the hidden one costs
  // another 50 + 10, hence 200.
  EXPECT_EQ(place("column/rest"), (Rect{{-140, -140}, {280, 260}}));
  EXPECT_EQ(place("column/b"), (Rect{{-140, -180}, {60, 30}}));
  root.Find("column/hidden")->SetActive(true);
  game.world.Layout();
  EXPECT_EQ(place("column/rest").size.y, 200);
  // Three cells of 100 with two gaps need 320 of the 330, so the fourth starts a second row: 2 *
  // 80 + 10 = 170 high.
  EXPECT_EQ(root.Find("grid")->Size(), Vec2(330, 170));
  // Alone in its row, it stands in the middle.
  EXPECT_EQ(place("grid/fourth"), (Rect{{-50, -85}, {100, 80}}));
}

TEST_F(WidgetsTest, SafeAreasKeepClearOfTheNotch) {
  game.OpenXml(R"(
    <Box><SafeArea name="safe"/><SafeArea name="lower" top="false"/></Box>)");
  Vec2 screen = game.world.ScreenUnits();
  EXPECT_EQ(game.Find("safe").Size(), screen);
  game.world.SetCovered({.left = 10, .top = 60, .bottom = 30});
  game.Run();
  EXPECT_EQ(game.Find("safe").Size(), screen - Vec2(10, 90));
  // The middle shifts by half the difference of opposite sides: 10 / 2 = 5 across and (30 - 60) /
  // 2 = -15 up.
  EXPECT_EQ(game.Find("safe").Position(), Vec2(5, -15));
  EXPECT_EQ(game.Find("lower").Size(), screen - Vec2(10, 30));
}

TEST_F(WidgetsTest, LabelsKeepWhatIsReplacedInTheirTag) {
  Label& label = *game.OpenXml("<Label/>").Get<Label>();
  // The hook is static and shared by all labels, so it has to be set back to null at the end or
  // later tests would run with it.
  Label::translate = [](std::string_view) { return std::string("COUNT of COUNT"); };
  label.SetTag("LEFT", {{"COUNT", "3"}});
  EXPECT_EQ(label.GetText(), "3 of 3");
  Label::translate = [](std::string_view) { return std::string("noch COUNT"); };
  // The replacements given with the tag are kept and applied to the new text; they fill each place
  // where COUNT stands.
  label.Translate();
  EXPECT_EQ(label.GetText(), "noch 3");
  Label::translate = nullptr;
}

TEST(Characters, OrderNamesAndChangeCase) {
  EXPECT_EQ(characters::Lower("ÉCLAIR Übung"), "éclair übung");
  EXPECT_EQ(characters::Title("my BIG éclair"), "My Big Éclair");
  EXPECT_EQ(characters::Title(""), "");
  std::vector<std::string> names = {"Zoe", "émile", "emir", "ana", "Emil"};
  // Neither capitals nor accents outweigh the letters: "émile" comes before "emir" because l
  // precedes r, and after "Emil" because it is longer.
  std::ranges::sort(names, [](auto& a, auto& b) { return characters::Compare(a, b) < 0; });
  EXPECT_THAT(names, ElementsAre("ana", "Emil", "émile", "emir", "Zoe"));
}

TEST(Characters, MoveByWholeOnes) {
  std::string text = "a👍🏽é";
  EXPECT_EQ(characters::Count(text), 3u);
  // Positions are bytes. The thumb and its skin tone take four each, so the character that starts
  // at 1 ends at 9.
  EXPECT_EQ(characters::Next(text, 1), 9u);
  EXPECT_EQ(characters::Previous(text, 9), 1u);
  EXPECT_EQ(characters::First(text, 2), "a👍🏽");
  // The two bytes begin a sign of four that never ends, so they are removed and the "b" after them
  // is kept.
  EXPECT_EQ(characters::Sound("a\xf0\x9f"
                              "b"),
            "ab");
}

}  // namespace
}  // namespace engine
