/*
 * Fills one row of the chat panel from a chat line and fits the bubble and the row to its text.
 * SetInfo picks one of three layouts, then the widgets of that side, and keeps the author's code
 * and the raw message for the report that a later tap may open.
 */
#include "play/board/chat_scroll_item.h"

#include <algorithm>

#include "engine/phone.h"
#include "engine/preferences.h"
#include "engine/world.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_lang_helper.h"
#include "play/board/seat_look.h"
#include "social/chat/chat_text.h"
#include "social/modals.h"
#include "table/table.h"

namespace game {
namespace {

const Components<ChatScrollItem> components;

constexpr int kNotice = 4;  // in place of a seat
constexpr float kWidestLine = 470;
constexpr float kAround = 40;  // the bubble beside its text

bool IsReported(const std::string& gameCode) {
  return ThePhone().preferences->GetInt(Prefs::ReportBlock + gameCode, 0) != 0;
}

}  // namespace

void ChatScrollItem::SetInfo(const rules::ChatRow& row) {
  leftNode->SetActive(row.index != kNotice && row.leftAlign);
  rightNode->SetActive(row.index != kNotice && !row.leftAlign);
  yrNode->SetActive(row.index == kNotice);
  // A notice has no seat, so nothing below may look up a player or a colour for it.
  if (row.index == kNotice) return;

  // A ready-made phrase arrives as a tag and is put into the reader's language; other text goes
  // through ShownLine.
  bool phrase = YrLangHelper::IsFastChat(row.message);
  Label& text = row.leftAlign ? *leftMessage : *rightMessage;
  (row.leftAlign ? leftName : rightName)->SetText(row.name);
  text.SetText(phrase ? Localized(row.message) : ShownLine(row.message));
  (row.leftAlign ? leftColor : rightColor)->SetSprite(SeatSprite("mark", row.index));

  Object& bubble = (row.leftAlign ? leftBubble : rightBubble)->Owner();
  // The width is set first, because the height of wrapped text depends on it. A text 200 wide gets
  // a bubble of 244, and one of 600 stops at 470 + 40 = 510.
  bubble.SetSize({std::min(text.PreferredWidth() + 4, kWidestLine) + kAround, 0});
  float height = text.PreferredHeight();
  bubble.SetSize({bubble.Size().x, height + kAround / 2});
  Owner().SetSize({Owner().Size().x, std::max(112.f, height + 72)});

  const rules::PlayerData* player = TableOf(*this).gameData->GetPlayer(row.index);
  reportButton->SetActive(player && !IsReported(player->gameCode));
  // The seat may have no player any more; the line still shows, but without a face or a report
  // button.
  if (!player) return;
  (row.leftAlign ? leftFace : rightFace)->SetAvatarId(player->avatarId, player->profilePicURL);
  gameCode_ = player->gameCode;
  message_ = row.message;
}

void ChatScrollItem::OpenReportModal() { modals::OpenChatReportConfirmModal(gameCode_, message_); }

}  // namespace game
