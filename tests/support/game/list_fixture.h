/*
 * Opens a scroll view 1050 units high over rows of 100 units, moves its content and reads the
 * visible rows back as text. OpenList has to come first, since Content, ScrollTo and InView go
 * through the view it stores. An entry's message is written into a label by NumberRow and read
 * from there by InView, so a test can compare plain numbers.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "clubs/feed/club_chat_scroll_data.h"
#include "engine/component_type.h"
#include "engine/label.h"
#include "foundation/base_scroll_view.h"
#include "tests/support/harness.h"

namespace game {

// A row of 100 units that shows the message of its entry.
class NumberRow : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override {
    // The cast is unchecked, so an entry for this row has to be a ClubChatScrollData, as Entry
    // makes them.
    message->SetText(std::static_pointer_cast<ClubChatScrollData>(data)->message);
    ++shown;
  }
  // Shared by all rows and not reset between tests, so a test has to compare it with an earlier
  // value or set it first.
  static inline int shown = 0;

 private:
  Ref<Label> message;

 public:
  static constexpr auto scene = Scene(Needs<&NumberRow::message>);
};
inline const Components<NumberRow> numberRow;

// A view of ten and a half rows.
class ListFixture : public testing::Test {
 protected:
  // `list` is the element of the list's component.
  template <class List>
  List& OpenList(const std::string& list, const std::string& pivot = "0 1") {
    std::string edge = pivot == "0 0" ? "bottom" : "top";
    view = &game.OpenXml("<ScrollView size='600 1050' pivot='" + pivot + "'><add:" + list +
                         "/><Box id='scrollContent' " + edge + "='0' pivot='" + pivot +
                         "'/><Template id='scrollItemTemplate'><NumberRow size='600 100'>"
                         "<Label id='message'/></NumberRow></Template></ScrollView>");
    return *view->Get<List>();
  }
  Object& Content() { return *view->Find("scrollContent"); }

  void ScrollTo(float y) {
    Content().SetLocalPosition({0, y});
    game.Run();
  }

  // The messages in view from top to bottom. A hole between them is "-".
  std::vector<std::string> InView() {
    std::vector<std::pair<float, std::string>> rows;
    Vec2 corner = view->Position();
    float top = view->LocalRect().Max().y + corner.y, bottom = view->LocalRect().min.y + corner.y;
    for (size_t i = 0; i < Content().ChildCount(); ++i) {
      Object& row = Content().Child(i);
      float y = row.Position().y;
      // y counts as the middle of a row. With the top at 525, a row at 574.5 reaches half a unit
      // into the view and is taken, one at 575 is not.
      if (!row.IsActive() || y - 50 > top - 0.5f || y + 50 < bottom + 0.5f) continue;
      rows.emplace_back(y, row.Find("message")->Get<Label>()->GetText());
    }
    std::ranges::sort(rows, std::greater());
    std::vector<std::string> messages;
    float next = rows.empty() ? 0 : std::min(rows.front().first, top - 49.5f);
    for (auto& [y, message] : rows) {
      // After a row at 500 the next is due at 400. One at 300 is 100 units late, more than the 50
      // allowed, and gets a "-" before it.
      if (std::abs(next - y) > 100 || next - y > 50) messages.push_back("-");
      messages.push_back(message);
      next = y - 100;
    }
    return messages;
  }

  static std::shared_ptr<ClubChatScrollData> Entry(const std::string& message) {
    auto entry = std::make_shared<ClubChatScrollData>();
    entry->type = wire::ChatMessageType::Text;
    entry->message = message;
    return entry;
  }
  // The end is left out: Entries(0, 3) makes "0", "1" and "2", the same as Numbers(0, 2), which
  // includes both ends.
  static ScrollEntries Entries(int first, int end) {
    ScrollEntries entries;
    for (int i = first; i < end; ++i) entries.push_back(Entry(std::to_string(i)));
    return entries;
  }
  // "5", "6", ... or down.
  static std::vector<std::string> Numbers(int first, int last) {
    std::vector<std::string> numbers{std::to_string(first)};
    while (first != last) numbers.push_back(std::to_string(first += first < last ? 1 : -1));
    return numbers;
  }

  tests::Harness game;
  Object* view = nullptr;
};

}  // namespace game
