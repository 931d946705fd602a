/*
 * Checks the lists that show many entries with a few rows, and the pool that uses objects again.
 * Most tests have a view 1050 high and rows of 100, move the content and compare the numbers in
 * view with those worked out from the offset. An offset of 0 is the upper end of the content; in a
 * list that runs from bottom to top, entry 0 lies at the other end. The simple list takes the rows
 * of its layout instead, and the pool is tested by itself.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "foundation/awaited.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/renew_screens.h"
#include "foundation/screen.h"
#include "foundation/simple_pool.h"
#include "foundation/simple_scroll_view.h"
#include "tests/support/game/list_fixture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DynamicList : public ListFixture {};

TEST_F(DynamicList, ShowsTenThousandEntriesWithAFewRows) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false'");
  constexpr int kCount = 10'000;
  list.SetData(Entries(0, kCount));
  // The farthest offset, at which the last entry touches the lower edge: 1,000,000 - 1050 =
  // 998,950.
  float end = kCount * 100 - 1050;
  auto check = [&](float y) {
    ScrollTo(y);
    int first = static_cast<int>(y / 100);
    // The last entry whose top is still above the lower edge. At 1733 the view ends at 2783, so
    // entries 17 to 27 are in it.
    int last = std::min(kCount, static_cast<int>(std::ceil((y + 1050) / 100))) - 1;
    ASSERT_EQ(InView(), Numbers(first, last)) << "at " << y;
    // At most twelve rows can touch the view, as at offset 99, so fourteen leave two to spare.
    ASSERT_EQ(Content().ChildCount(), 14u);
  };
  // Each step is longer than all fourteen rows together, so none of them can keep its entry.
  for (float y = 0; y < end; y += 1733) check(y);
  check(end);
  // Back in steps shorter than a row, where the rows have to be handed on one by one.
  for (float y = end; y > end - 3000; y -= 37) check(std::floor(y));
  // A long jump shows no more rows than there are.
  NumberRow::shown = 0;
  check(0);
  EXPECT_EQ(NumberRow::shown, 14);
}

TEST_F(DynamicList, MovesItsWindowAfterAWholeRow) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false'");
  list.SetData(Entries(0, 100));
  NumberRow::shown = 0;
  ScrollTo(99);
  EXPECT_EQ(NumberRow::shown, 0);
  ScrollTo(200);
  // The rows held entries 0 to 13. At 200 the view needs 2 to 12, and one row changes its entry,
  // so one spare row stays above the view.
  EXPECT_EQ(NumberRow::shown, 1);
  // It follows the finger as well.
  game.Drag({0, -300}, {0, 300}, 0.1f);
  game.Run(2);
  EXPECT_GT(Content().LocalPosition().y, 700);
  EXPECT_THAT(InView(), testing::Not(testing::Contains("-")));
}

TEST_F(DynamicList, FillsAViewThatGrows) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false'");
  // Starting at 80, the grown view ends exactly with the list: 8000 + 2000 = 10,000. It has to be
  // filled although nothing comes after it.
  for (int first : {0, 80}) {
    view->SetSize({600, 1050});
    list.SetData(Entries(0, 100));
    ScrollTo(float(first) * 100);
    view->SetSize({600, 2000});
    game.Run();
    EXPECT_EQ(InView(), Numbers(first, first + 19));
  }
}

TEST_F(DynamicList, FitsAViewThatShrinks) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView");
  view->SetSize({600, 2000});
  list.SetData(Entries(0, 15));
  view->SetSize({600, 1050});
  game.Run();
  ScrollTo(0);
  // The 15 entries fitted into 2000 but are 1500 high against 1050 now, so the upper end shows 14
  // down to 4, the last one only by half.
  EXPECT_EQ(InView(), Numbers(14, 4));
}

TEST_F(DynamicList, StaysAtTheBottomOfAViewThatGrows) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView");
  list.SetData(Entries(0, 3));
  auto above = [&] {
    // The height of the row above the lower edge of the view, which must not change when the view
    // grows.
    return Content().Child(0).Position().y - view->Position().y + view->Size().y;
  };
  float before = above();
  view->SetSize({600, 2000});
  game.Run();
  EXPECT_EQ(above(), before);
}

TEST_F(DynamicList, StaysAtTheBottomOfAViewThatShrinks) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView");
  // Three entries never fill the two larger heights, eleven just cover 1050, and forty are more
  // than even 2000 can show.
  for (int count : {3, 11, 40}) {
    view->SetSize({600, 1050});
    list.SetData(Entries(0, count));
    for (float height : {2000.0f, 300.0f, 1050.0f}) {
      view->SetSize({600, height});
      game.Run();
      int most = static_cast<int>(std::ceil(height / 100));
      // The lowest row is always entry 0. With 11 entries at 2000 the top is 10, because there are
      // no more; with 40 at 300 it is 2, because no more fit.
      EXPECT_EQ(InView(), Numbers(std::min(count, most) - 1, 0)) << count << " at " << height;
    }
  }
}

TEST_F(DynamicList, OpensAtTheBottom) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView");
  list.SetData(Entries(0, 3));
  EXPECT_EQ(InView(), Numbers(2, 0));
  // With few entries the content is still as high as the view, and the middle of entry 0 lies 50
  // above its lower edge.
  EXPECT_EQ(Content().Child(0).LocalPosition(), Vec2(300, 50 - 1050));

  list.SetData(Entries(0, 100));
  game.Run();
  EXPECT_EQ(Content().LocalPosition(), Vec2(0, 10000 - 1050));
  EXPECT_EQ(InView(), Numbers(10, 0));
  for (float y = 8900; y >= 0; y -= 100) {
    ScrollTo(y);
    // Entry 99 is at the top of the content, so the numbers fall as the offset grows: at 8900 the
    // view shows 10 down to 0.
    int top = 99 - static_cast<int>(y / 100);
    ASSERT_EQ(InView(), Numbers(top, top - 10));
  }

  // No row is missing at the edges, wherever the finger stops.
  for (int i = 0; i < 480; ++i) {
    // Goes down to 8880 in steps of 37 and back again, so the edges cut the rows at ever different
    // places.
    int y = 37 * (i < 240 ? i : 480 - i);
    ScrollTo(static_cast<float>(y));
    // Entry k ends at 10,000 - 100k. At 37 that puts 99 to 89 in view, and at 8880 it is 11 to 0,
    // one row more.
    ASSERT_EQ(InView(), Numbers((9999 - y) / 100, (8950 - y) / 100)) << "at " << y;
    ASSERT_EQ(Content().ChildCount(), 14u);
  }

  // Earlier entries come above what the player reads.
  ScrollTo(0);
  list.AddDataToList(Entries(100, 120));
  game.Run();
  // The content grew by 2000 at its upper end, so the offset has to move along for the same
  // entries to stay in view.
  EXPECT_EQ(InView(), Numbers(99, 89));
  ScrollTo(0);
  EXPECT_EQ(InView(), Numbers(119, 109));
}

TEST_F(DynamicList, GrowsWithoutHoles) {
  // The counts lie around the eleven rows that cover the view and the fourteen that exist, where
  // added entries may need new rows, reuse old ones, or both.
  for (int before : {1, 5, 10, 11, 13, 14, 40}) {
    auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false'");
    list.SetData(Entries(0, before));
    list.AddDataToList(Entries(before, before + 20));
    int count = before + 20;
    for (int y = 0; y <= count * 100 - 1050; y += 50) {
      ScrollTo(static_cast<float>(y));
      // 1049 stands for the last unit inside the view: at 50 that is 1099, so entry 10 is the
      // last, and one that only touches the edge does not count.
      ASSERT_EQ(InView(), Numbers(y / 100, (y + 1049) / 100)) << before << " entries at " << y;
    }
    EXPECT_EQ(Content().ChildCount(), 14u);
    // The next count begins with a new list, not with the rows of this one.
    view->Destroy();
  }
}

TEST_F(DynamicList, BearsNothingToShow) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false'");
  list.SetData({});
  game.Run();
  // The empty content is as high as the view, not 0.
  EXPECT_EQ(Content().Size().y, 1050);
  EXPECT_EQ(Content().ChildCount(), 0u);
  EXPECT_FALSE(list.HasReachedBottom());

  // A list that was never shown has measured no row. It keeps its entries until then.
  view = &game.OpenXml(R"(
    <Box><ScrollView name="list" active="false" size="600 1050">
      <add:DynamicScrollView/><Box id="scrollContent"/>
      <Template id="scrollItemTemplate">
        <NumberRow size="600 100"><Label id="message"/></NumberRow>
      </Template>
    </ScrollView></Box>)");
  auto& hidden = *view->Find("list")->Get<DynamicScrollView>();
  hidden.SetData(Entries(0, 5));
  hidden.ScrollToCard(3);
  EXPECT_FALSE(hidden.HasInitialized());
  // The same value as for an entry in view, so it does not tell the two apart while the list has
  // not been shown.
  EXPECT_EQ(hidden.GetMyCardPos(3), -1);
  EXPECT_THAT(hidden.GetScrollItems(), IsEmpty());
  hidden.AddDataToList(Entries(5, 7));
  hidden.Owner().SetActive(true);
  // All seven have rows as soon as the list is active, without a frame in between.
  EXPECT_EQ(hidden.GetScrollItems().size(), 7u);

  // A row without height gives no rows.
  Object& flat = game.OpenXml(R"(
    <ScrollView size="600 1050"><add:DynamicScrollView/><Box id="scrollContent"/>
      <Template id="scrollItemTemplate" name="FlatRow">
        <NumberRow size="600 0"><Label id="message"/></NumberRow>
      </Template>
    </ScrollView>)");
  flat.Get<DynamicScrollView>()->SetData(Entries(0, 5));
  EXPECT_THAT(flat.Get<DynamicScrollView>()->GetScrollItems(), IsEmpty());
}

// Empties its list until the answer comes.
class AskingScreen : public Component, public Screen {
 public:
  void BeginAnew() override {
    // Empties the list while it stands somewhere, so without some memory of the place the next
    // entries would appear at the start.
    list->SetData({});
    sign->SetActive(true);
  }
  Ref<DynamicScrollView> list;
  Ref<Object> sign;
  static constexpr auto scene = Scene(Needs<&AskingScreen::list>, Needs<&AskingScreen::sign>);
};
const Components<AskingScreen> askingScreen;

TEST_F(DynamicList, StaysWhereItWasWhenItsScreenBeginsAnew) {
  auto& screen = *game.OpenXml(R"(
    <AskingScreen size="600 1050">
      <ScrollView id="list" size="600 1050"><add:DynamicScrollView bottomToTop="false"/>
        <Box id="scrollContent" top="0" pivot="0 1"/>
        <Template id="scrollItemTemplate">
          <NumberRow size="600 100"><Label id="message"/></NumberRow>
        </Template>
      </ScrollView>
      <Image id="sign" active="false"><add:Waiting/></Image>
    </AskingScreen>)")
                      .Get<AskingScreen>();
  view = &screen.list->Owner();
  for (float y : {0.f, 3000.f, 10000.f - 1050}) {
    screen.list->SetData(Entries(0, 100));
    ScrollTo(y);
    std::vector<std::string> before = InView();
    screen.sign->SetActive(true);
    // The second time the list is already empty, and that must not replace the place remembered
    // from the first.
    for (int breaks = 0; breaks < 2; ++breaks) {
      Awaited::OnConnected();
      RenewScreens();
      game.Run(0.5f);
      EXPECT_THAT(InView(), IsEmpty());
    }
    screen.list->SetData(Entries(0, 100));
    screen.sign->SetActive(false);
    game.Run();
    // The same entries are in view again at the start, in the middle and at the very end.
    EXPECT_EQ(InView(), before);
  }
}

TEST_F(DynamicList, FindsAndReachesEntries) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false'");
  list.SetData(Entries(0, 100));
  EXPECT_FALSE(list.HasReachedBottom());
  list.ScrollToCard(31);
  game.Run(0.3f);
  // Entry 31 comes to rest as the second row, with 30 above it.
  EXPECT_EQ(Content().LocalPosition().y, 3000);
  EXPECT_EQ(InView().front(), "30");
  struct {
    // What GetMyCardPos says with 30 to 40 in view: 0 for entries above, 1 for those below, and -1
    // for those in view or for no entry at all.
    int entry, where;
  } cases[] = {{-1, -1}, {0, 0}, {29, 0}, {30, -1}, {40, -1}, {41, 1}, {99, 1}};
  for (auto& each : cases) EXPECT_EQ(list.GetMyCardPos(each.entry), each.where) << each.entry;
  // Past the end it is the last one, and the view comes to rest on the last page.
  list.ScrollToCard(1000);
  game.Run(2);
  EXPECT_TRUE(list.HasReachedBottom());
  EXPECT_EQ(InView().back(), "99");
}

TEST_F(DynamicList, ScrollsItsLastEntryOutOfAFade) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false' endSpace='60'");
  // Ten entries fit, but for the fade.
  for (int count : {100, 10}) {
    list.SetData(Entries(0, count));
    // Far beyond the end; the time that follows lets the list come back to its limit.
    ScrollTo(20'000);
    game.Run(2);
    EXPECT_EQ(InView().back(), std::to_string(count - 1));
    EXPECT_NEAR(Content().LocalPosition().y, count * 100 + 60 - 1050, 1);
  }
}

TEST_F(DynamicList, HandsTapsAndDragsOn) {
  auto& list = OpenList<DynamicScrollView>("DynamicScrollView bottomToTop='false'");
  list.SetData(Entries(0, 100));
  int taps = 0, drags = 0;
  list.PointerClickHandler = [&](const Touch&) { ++taps; };
  list.BeginDragHandler = [&](const Touch&) { ++drags; };
  game.TapAt({100, -500});
  game.Drag({100, -500}, {100, -400});
  EXPECT_EQ(taps, 1);
  // The drag counts once and is not a tap as well, and the list still scrolls although a handler
  // listens.
  EXPECT_EQ(drags, 1);
  EXPECT_GT(Content().LocalPosition().y, 0);
}

TEST(SimpleList, ShowsTheRowsOfItsLayout) {
  tests::Harness game;
  std::string rows;
  // The first row has the plain name and the others a number behind it; itemName gives only the
  // common part.
  for (const char* name : {"row", "row (1)", "row (2)", "row (3)"}) {
    rows += std::string("<NumberRow size='600 100' name='") + name +
            "'><Label id='message'/></NumberRow>";
  }
  Object& view = game.OpenXml(
      "<ScrollView size='600 150'><add:SimpleScrollView itemName='row'/>"
      "<Box id='scrollContent'>" +
      rows + "</Box></ScrollView>");
  Object& content = *view.Find("scrollContent");
  auto& list = *view.Get<SimpleScrollView>();
  auto entries = [](int count) {
    ScrollEntries made;
    for (int i = 0; i < count; ++i) {
      auto entry = std::make_shared<ClubChatScrollData>();
      entry->message = std::string(1, static_cast<char>('a' + i));
      made.push_back(entry);
    }
    return made;
  };

  list.SetData(entries(2));
  game.Run();
  EXPECT_THAT(game.Texts(), ElementsAre("a", "b"));
  EXPECT_EQ(content.Find("row (1)")->LocalPosition(), Vec2(300, -150));

  list.SetData(entries(8));
  // Eight entries, but the layout has four rows, and no more are made.
  EXPECT_THAT(game.Texts(), ElementsAre("a", "b", "c", "d"));
  content.SetLocalPosition({0, 300});
  game.Run();
  // The two rows that left at the top now show e and f. They may keep their places among the
  // children, so the order of the texts is left open.
  EXPECT_THAT(game.Texts(), testing::UnorderedElementsAre("c", "d", "e", "f"));
  EXPECT_EQ(list.GetMyCardPos(1), 0);
  // Entry 5 starts at 500, below the view's end at 450, but a row shows it: here -1 means that the
  // entry has a row, not that it can be seen.
  EXPECT_EQ(list.GetMyCardPos(5), -1);
  EXPECT_EQ(list.GetMyCardPos(6), 1);
  EXPECT_EQ(content.ChildCount(), 4u);

  list.SetData(entries(1));
  game.Run();
  EXPECT_THAT(game.Texts(), ElementsAre("a"));
}

TEST(SimplePoolTest, UsesObjectsAgain) {
  tests::Harness game;
  auto& pool = *SimplePool::Instance();
  Template coin = layout::Parse("<Box name='Coin'/>", "Coin.xml");
  Object* first = pool.Spawn(coin, {10, 20}, 30);
  Object* second = pool.Spawn(coin);
  EXPECT_EQ(first->name, "Coin_1");
  EXPECT_EQ(second->name, "Coin_2");
  EXPECT_EQ(first->Position(), Vec2(10, 20));
  EXPECT_EQ(first->Rotation(), 30);

  pool.Despawn(*first);
  // Giving back twice must not store the object twice, or the two calls of Spawn below would hand
  // out the same one.
  pool.Despawn(*first);
  EXPECT_FALSE(first->IsActive());
  EXPECT_EQ(first->Parent()->name, "holder_Coin");
  EXPECT_EQ(pool.Spawn(coin), first);
  EXPECT_EQ(pool.Spawn(coin)->name, "Coin_3");

  // Another template of the same name has its own.
  EXPECT_EQ(pool.Spawn(layout::Parse("<Box name='Coin'/>", "Coin.xml"))->name, "Coin_1");

  // One that its scene destroyed meanwhile is skipped, and a stranger is destroyed.
  pool.Despawn(*second);
  second->Destroy();
  // The destroyed object is still noted as free but cannot be handed out, so a new one is made and
  // the count goes on.
  EXPECT_EQ(pool.Spawn(coin)->name, "Coin_4");
  Ref<Object> stranger = game.world.AddRoot("stranger");
  pool.Despawn(*stranger);
  // The pool never made this object and has no template to keep it under.
  EXPECT_FALSE(stranger);
  EXPECT_EQ(pool.Spawn({}), nullptr);

  pool.Reload();
  EXPECT_EQ(pool.Spawn(coin)->name, "Coin_1");
  pool.Despawn(*first);
  // After Reload the pool no longer knows the first object, so giving it back does not make it
  // available, and a new one has to be made.
  EXPECT_EQ(pool.Spawn(coin)->name, "Coin_2");
}

}  // namespace
}  // namespace game
