/*
 * Builds objects from layout XML and checks what comes out: bound fields, settings, connected
 * operations, places and sizes, and the errors for wrong layouts. The small components declare in
 * their scene constant what a layout may fill or call, and have to be registered before a layout
 * can name them. Most tests open a text through the harness and then look at the objects or tap
 * them. The error tests go through layout::Parse or layout::Check, which report a mistake by
 * throwing LayoutError.
 */
#include "engine/layout.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/files.h"
#include "engine/image.h"
#include "engine/label.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class LayoutRow : public Component {
 public:
  void OnJoin() { ++joined; }
  Ref<Label> playerName;
  Ref<Image> picture;
  int joined = 0;

  // Needs makes a layout without this id an error, Optional lets it be left out, and Tap offers
  // the method to layouts by its name.
  static constexpr auto scene =
      Scene(Needs<&LayoutRow::playerName>, Optional<&LayoutRow::picture>, Tap<&LayoutRow::OnJoin>);
};

class LayoutPanel : public Component {
 public:
  void OnTab(int tab) { tabs.push_back(tab); }
  void OnMusic(bool on) { music = on; }
  void OnClose() { ++closed; }
  Ref<Label> heading;
  Ref<Button> closeBtn;
  Ref<LayoutRow> self;
  // Collects all elements with the id stars, while a single field such as heading may be given
  // only once.
  std::vector<Ref<Object>> stars;
  Template row;
  float speed = 60;
  std::vector<int> tabs;
  bool music = false;
  int closed = 0;

  static constexpr auto scene = Scene(
      Needs<&LayoutPanel::heading>, Optional<&LayoutPanel::closeBtn>, Optional<&LayoutPanel::self>,
      Optional<&LayoutPanel::stars>, Optional<&LayoutPanel::row>, Setting<&LayoutPanel::speed>,
      Tap<&LayoutPanel::OnTab>, Tap<&LayoutPanel::OnMusic>, Tap<&LayoutPanel::OnClose>);
};

// Has a setting of each kind.
class LayoutGoods : public Component {
 public:
  // Does nothing; it is here so that an animation event has somebody to hear it.
  void OnBang() {}
  Sprite picture;
  std::vector<Sprite> pictures;
  Sound sound;
  std::vector<Color> colors;

  static constexpr auto scene =
      Scene(Setting<&LayoutGoods::picture>, Setting<&LayoutGoods::pictures>,
            Setting<&LayoutGoods::sound>, Setting<&LayoutGoods::colors>, Tap<&LayoutGoods::OnBang>);
};

// A label with a setting of its own.
class LayoutTagged : public Label {
 public:
  std::string tag;
  static constexpr auto scene = Scene(Setting<&LayoutTagged::tag>);
};

// Calls what its layout names.
class LayoutSwitch : public Component {
 public:
  // Filled through the attribute of the same name with a call to an operation further up.
  std::function<void()> onFlip;
  static constexpr auto scene = Scene(Calls<&LayoutSwitch::onFlip>);
};

// Registers the classes, so that layouts can write them as elements or after add:.
const Components<LayoutRow, LayoutPanel, LayoutTagged, LayoutSwitch, LayoutGoods> components;

// Some come from the network.
TEST(Layout, HoldsNobodyUpHoweverMuchItWants) {
  tests::Harness game;
  Object& object = game.OpenXml(R"xml(
    <Box size="600 400">
      <Particles burst="2000000000" rate="1e30" life="1e30"/>
      <Box><add:Animator machine="Test/Lid" speed="1e30"/></Box>
      <Grid columns="2000000000" gap="1e30"><Label text="Hi" font="1e30"/></Grid>
    </Box>)xml");
  // Ends in reasonable time only if counts such as two billion are limited before anything is made
  // for them.
  game.Run(1);
  EXPECT_TRUE(object.IsActive());
}

TEST(Layout, FillsFieldsSettingsAndOperations) {
  tests::Harness game;
  Object& object = game.OpenXml(R"xml(
    <LayoutPanel speed="90" size="600 400" tag="Panel">
      <LayoutTagged id="heading" tag="HELLO" text="Hi"/>
      <Row>
        <Image id="stars" sprite="ui/star"/>
        <Image id="stars" sprite="ui/star" active="false"/>
      </Row>
      <Button id="closeBtn" name="close" style="close" tap="OnTab(2)"/>
      <Toggle name="music" change="OnMusic" left="0"/>
      <Template id="row">
        <LayoutRow size="500 90">
          <Label id="playerName"/>
          <Button name="join" style="greenSmall" tap="OnJoin" left="0"/>
          <Button name="leave" style="redSmall" tap="OnClose" right="0"/>
        </LayoutRow>
      </Template>
    </LayoutPanel>)xml");
  auto& panel = *object.Get<LayoutPanel>();
  EXPECT_EQ(object.name, "test(Clone)");
  EXPECT_EQ(game.world.FindByTag("Panel"), &object);
  EXPECT_EQ(panel.speed, 90);
  EXPECT_EQ(panel.heading->GetText(), "Hi");
  // The field asks for a Label and takes the derived class as well.
  EXPECT_EQ(panel.heading->Owner().Get<LayoutTagged>()->tag, "HELLO");
  ASSERT_EQ(panel.stars.size(), 2u);
  EXPECT_FALSE(panel.stars[1]->IsActive());

  game.Tap("close");
  game.Tap("music");
  EXPECT_THAT(panel.tabs, ElementsAre(2));
  EXPECT_TRUE(panel.music);

  // The copy is placed below the panel. Its join button finds OnJoin in the row itself, while
  // OnClose is no operation of the row and is looked up further above, in the panel.
  Object& row = Instantiate(panel.row, &object);
  EXPECT_EQ(row.name, "LayoutRow(Clone)");
  game.Tap("join");
  game.Tap("leave");
  EXPECT_EQ(row.Get<LayoutRow>()->joined, 1);
  EXPECT_EQ(panel.closed, 1);
}

TEST(Layout, SettingsArePicturesSoundsColoursAndCurves) {
  tests::Harness game;
  auto& goods = *game.OpenXml(R"xml(
    <LayoutGoods picture="ui/star" pictures="ui/close|ui/star" sound="click" colors="#FF0000|gold"/>)xml")
                     .Get<LayoutGoods>();
  EXPECT_EQ(goods.picture, FindSprite("Sprites/ui/star"));
  ASSERT_EQ(goods.pictures.size(), 2u);
  // A bar separates the values of a list, so the second picture is ui/star again.
  EXPECT_EQ(goods.pictures[1], goods.picture);
  EXPECT_EQ(goods.sound, FindSound("click"));
  EXPECT_EQ(goods.colors.front(), (Color{1, 0, 0, 1}));
}

TEST(Layout, TheCheckFindsWhatDoesNotExist) {
  tests::Harness game;
  const std::pair<const char*, const char*> cases[] = {
      {"<Box>\n<Image sprite='ui/none'/></Box>", ":2: no sprite \"ui/none\""},
      {"<LayoutGoods picture='ui/none'/>", "no picture \"ui/none\""},
      {"<LayoutGoods pictures='ui/star|ui/none'/>", "no pictures \"ui/star|ui/none\""},
      {"<LayoutGoods sound='none'/>", "no sound \"none\""},
      {"<Box>\n<Animator machine='None'/></Box>", ":2: no animation None"},
      {"<Animator machine='Test/Lid'/>", "animation Test/Lid:8: nothing here hears OnBang"},
      {"<LayoutGoods picture='ui/star'><add:Animator machine='Test/Lid'/></LayoutGoods>", ""},
  };
  std::string file = tests::TemporaryData::Folder() + "/check.xml";
  for (const auto& [xml, message] : cases) {
    files::Write(file, xml);
    std::string error;
    try {
      layout::Check(file);
    } catch (const LayoutError& found) {
      error = found.what();
    }
    EXPECT_THAT(error, HasSubstr(message));
    // Every text contains the empty message, so the case without a mistake is proved only here.
    EXPECT_EQ(error.empty(), *message == 0) << error;
  }
}

TEST(Layout, ConnectsTheCallsOfAClass) {
  tests::Harness game;
  Object& panel = game.OpenXml(R"xml(
    <LayoutPanel>
      <Label id="heading"/>
      <Box name="added"><add:LayoutSwitch onFlip="OnTab(3)"/></Box>
      <LayoutSwitch name="bare" onFlip="OnClose"/>
    </LayoutPanel>)xml");
  // Called by hand, as a class would call its own field. The 3 is fixed in the layout, so the
  // function takes no argument.
  game.Get<LayoutSwitch>("added").onFlip();
  game.Get<LayoutSwitch>("bare").onFlip();
  EXPECT_THAT(panel.Get<LayoutPanel>()->tabs, ElementsAre(3));
  EXPECT_EQ(panel.Get<LayoutPanel>()->closed, 1);
}

TEST(Layout, SendsTheTextOfLabelsThroughTheTranslator) {
  tests::Harness game;
  // Shared by all labels, so it has to be taken back, or later tests would be translated too.
  Label::translate = [](std::string_view tag) { return "<" + std::string(tag) + ">"; };
  game.OpenXml(R"xml(
    <Box><Label text="PLAY"/><Button style="green" text="OK"/><Toggle style="tab" text="NEW"/></Box>
  )xml");
  Label::translate = nullptr;
  // Still translated after the translator is gone, so the words are changed when the objects are
  // made and not when they are read.
  EXPECT_THAT(game.Texts(), ElementsAre("<PLAY>", "<OK>", "<NEW>"));
}

TEST(Layout, PlacesByEdgesAnchorsAndContent) {
  tests::Harness game;
  Object& root = game.OpenXml(R"xml(
    <Box size="600 400">
      <Box name="corner" size="100 50" top="10" right="20"/>
      <Box name="inset" inset="10 20 30 40"/>
      <Box name="shifted" size="60 40" x="7" y="-5"/>
      <Box name="half" anchor="0 0 0.5 1" inset="0"/>
      <Row name="row" bottom="32" gap="24"><Box size="100 50"/><Box size="200 80"/></Row>
    </Box>)xml");
  auto rect = [&](const char* name) {
    Object& object = *root.Find(name);
    // The local rectangle is relative to the pivot; adding the position gives it in the parent's
    // coordinates, whose origin is the centre here.
    Rect local = object.LocalRect();
    return Rect{object.LocalPosition() + local.min, local.size};
  };
  // The box keeps its distance from the right and upper edges: 300 - 20 - 100 = 180 and 200 - 10 -
  // 50 = 140.
  EXPECT_EQ(rect("corner"), (Rect{{180, 140}, {100, 50}}));
  // The insets are left, top, right and bottom: -300 + 10 and -200 + 40, with a size of 600 - 40
  // by 400 - 60.
  EXPECT_EQ(rect("inset"), (Rect{{-290, -160}, {560, 340}}));
  EXPECT_EQ(rect("shifted"), (Rect{{-23, -25}, {60, 40}}));
  EXPECT_EQ(rect("half"), (Rect{{-300, -200}, {300, 400}}));
  // The row is as wide as its boxes and the gap, 100 + 24 + 200 = 324, and as high as the higher
  // box. It is centred, so it begins at -162, and stands 32 above the lower edge.
  EXPECT_EQ(rect("row"), (Rect{{-162, -168}, {324, 80}}));

  root.SetSize({800, 600});
  // The distances to the edges stay while the parent grows: 400 - 20 - 100 = 280 and 300 - 10 - 50
  // = 240.
  EXPECT_EQ(rect("corner"), (Rect{{280, 240}, {100, 50}}));
  EXPECT_EQ(rect("inset"), (Rect{{-390, -260}, {760, 540}}));
}

TEST(Layout, AnElementChangesWhatItsStyleOrFileSets) {
  tests::Harness game;
  Object& root = game.OpenXml(R"xml(
    <Box>
      <Button name="plain" style="green"/>
      <Button name="high" style="green" height="150"/>
      <Include name="pips" src="Dice/SpecialPips"/>
      <Include name="highPips" src="Dice/SpecialPips" height="150"/>
    </Box>)xml");
  for (auto [plain, high] : {std::pair("plain", "high"), std::pair("pips", "highPips")}) {
    // The width still comes from the style or the file, and only the height is replaced.
    EXPECT_EQ(root.Find(high)->Size(), (Vec2{root.Find(plain)->Size().x, 150}));
  }
}

TEST(Layout, GivesTheWordsOfAButtonWhatItsIconLeaves) {
  tests::Harness game;
  game.OpenXml(R"xml(
    <Row fit="true" gap="10">
      <Image name="background" fill="true"><add:Floating/></Image>
      <Button name="plain" style="green" text="OK"/>
      <Button name="withIcon" style="green" text="OK" icon="ui/play"/>
    </Row>)xml");
  game.Run();
  auto left = [&](const char* path) {
    Object& object = game.Find(path);
    return object.Position().x + object.LocalRect().min.x;
  };
  Object& icon = game.Find("withIcon/icon");
  EXPECT_GE(left("withIcon/text"), left("withIcon/icon") + icon.Size().x);
  // Without an icon the words begin closer to the edge than an icon is wide, so room is kept only
  // for one that exists.
  EXPECT_LT(left("plain/text") - left("plain"), icon.Size().x);
  // What floats takes no room in its group, and may be as large as that.
  EXPECT_FLOAT_EQ(left("background"), left("plain"));
}

TEST(Layout, TellsFileLineAndMistake) {
  tests::Harness game;
  struct Case {
    const char* xml;
    const char* message;
  };
  const Case cases[] = {
      {"<Box>\n<Label text='a'>\n</Box>", "test.xml:3: "},
      {"<Box>\n<Labl/>\n</Box>", "test.xml:2: unknown element Labl"},
      {"<Box>\n\n<Label txet='a'/></Box>", "test.xml:3: unknown attribute txet"},
      {"<Box><Label style='huge'/></Box>", "test.xml:1: bad value style=\"huge\""},
      {"<Box style='huge'/>", "test.xml:1: unknown style \"huge\""},
      {"<Box size='20'/>", "bad value size=\"20\""},
      {"<Box><add:Nothing/></Box>", "unknown component Nothing"},
      {"<Box><Label id='heading'/></Box>", "no component above has a field for the id \"heading\""},
      {"<LayoutPanel/>", "LayoutPanel needs an element with the id \"heading\""},
      {"<LayoutPanel><Box id='heading'/></LayoutPanel>", "this is not what LayoutPanel wants"},
      {"<LayoutPanel><Label id='heading'/><Label id='heading'/></LayoutPanel>", "given twice"},
      {"<LayoutPanel speed='fast'><Label id='heading'/></LayoutPanel>", "bad value speed=\"fast\""},
      {"<Box><Button tap='OnTab(1)'/></Box>", "no component above has an operation OnTab"},
      {"<LayoutPanel><Label id='heading' tap='OnTab(x)'/></LayoutPanel>",
       "OnTab does not take \"x\""},
      {"<Box><add:LayoutSwitch onFlip='OnTab(1)'/></Box>",
       "no component above has an operation OnTab"},
      {"<Box size='1e9 20'/>", "bad value size=\"1e9 20\""},
      {"<Box size='nan 20'/>", "bad value size=\"nan 20\""},
      {"<Box><Template src='Test/None' top='0'/></Box>", "unknown attribute top"},
      {"<Box><Include src='Test/None'/></Box>", "no layout \"Test/None\""},
  };
  for (const Case& each : cases) {
    try {
      layout::Parse(each.xml, "test.xml");
      ADD_FAILURE() << "no error in " << each.xml;
    } catch (const LayoutError& error) {
      EXPECT_THAT(error.what(), HasSubstr(each.message));
    }
  }
}

TEST(Layout, RefusesEndlessNesting) {
  tests::Harness game;
  std::string deep;
  for (int i = 0; i < 100'000; ++i) deep += "<Box>";
  // Each element is closed, so depth is all that is wrong here. Going down 100,000 levels by
  // recursion could run out of stack, so the parser has to give up long before.
  for (int i = 0; i < 100'000; ++i) deep += "</Box>";
  EXPECT_THROW(layout::Parse(deep, "test.xml"), LayoutError);
}

}  // namespace
}  // namespace engine
