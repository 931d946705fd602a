/*
 * Builds the rows of a chat in one walk over its lines, from the newest to the oldest. What stands
 * above a line on the screen therefore comes after it in the list, which is why days and the
 * unread mark are added behind their lines.
 */
#include "social/chat/chat_rows.h"

#include <memory>

#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

using Kind = LobbyChatMessageData::Kind;
using std::chrono::days;

wire::DateTime TimeOf(int64_t ticks) { return {.time = wire::DateTime::Ticks(ticks)}; }

int64_t DayOf(int64_t ticks) { return floor<days>(wire::DateTime::Ticks(ticks)).count(); }

ScrollEntry Notice(Kind kind, const std::string& text) {
  auto row = std::make_shared<LobbyChatMessageData>();
  row->align = kind;
  row->datetimeString = text;
  return row;
}

ScrollEntry DayRow(int64_t ticks) {
  if (DayOf(ticks) == DayOf(YRTime::LocalTicks())) {
    return Notice(Kind::Today, Localized("TODAY"));
  }
  return Notice(Kind::Day, YRTime::FormatDay(TimeOf(ticks)));
}

ScrollEntry LineRow(const wire::LobbyChatMessage& line, const ChatView& view) {
  auto row = std::make_shared<LobbyChatMessageData>();
  // The player's own copies carry the player's fbid as the recipient, as PostChatMessage stores
  // them.
  bool isOwn = line.RecipientFbid == view.ownFbid;
  row->align = isOwn ? Kind::Own : Kind::Friend;
  row->name = isOwn ? Localized("YOU") : std::string(line.name);
  row->message = line.message;
  row->avatarId = view.avatarId;
  row->msgType = line.msgType;
  row->datetimeString = YRTime::FormatClock(TimeOf(line.timeDifference));
  return row;
}

}  // namespace

ScrollEntries MakeChatRows(const std::vector<wire::LobbyChatMessage>& newestFirst,
                           const ChatView& view) {
  auto rows = ScrollEntries::Empty();
  if (!view.mutedText.empty()) rows.push_back(Notice(Kind::Muted, view.mutedText));
  int shown = 0;
  const wire::LobbyChatMessage* last = nullptr;
  for (const wire::LobbyChatMessage& line : newestFirst) {
    // A change of day closes the day before it in the walk: two lines of Tuesday and one of Monday
    // give line, line, Tuesday, line, Monday.
    if (last && DayOf(last->timeDifference) != DayOf(line.timeDifference)) {
      rows.push_back(DayRow(last->timeDifference));
    }
    rows.push_back(LineRow(line, view));
    // With two new messages the mark follows the second line. Zero never matches, as the count is
    // raised first.
    if (++shown == view.newMessages) {
      rows.push_back(Notice(Kind::Unread, Localized("NEW_MESSAGES")));
    }
    last = &line;
  }
  // Without lines there is no day to name; a muted notice may still be there.
  if (!last) return rows;
  rows.push_back(DayRow(last->timeDifference));
  // The oldest of the new ones have expired.
  if (shown < view.newMessages) rows.push_back(Notice(Kind::Unread, Localized("NEW_MESSAGES")));
  return rows;
}

}  // namespace game
