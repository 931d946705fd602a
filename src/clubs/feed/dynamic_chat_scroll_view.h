#pragma once

#include <string>

#include "clubs/feed/club_chat_scroll_data.h"
#include "foundation/pooled_scroll_view.h"

namespace game {

// The feed of a club: the newest entry stands at the bottom. Whoever reads older ones keeps their
// place while others come and go. Requests and offers change in place; requests shrink away when
// they are done.
//
// Both the view and its content have their pivot at the lower left:
//
//   <ScrollView id="feed" pivot="0 0">
//     <add:DynamicChatScrollView/>
//     <Box id="scrollContent" bottom="0" pivot="0 0"/>
//     <Template id="scrollItemTemplate" src="Clubs/ClubChatScrollItem"/>
//   </ScrollView>
//
// A key names the entries that belong together: an offer's `message`, and for all requests the game
// code of who asked.
class DynamicChatScrollView : public PooledScrollView {
 public:
  // Adds entries at the old end and fills the list anew.
  void AddData(const ScrollEntries& data);
  // The newest entry.
  void AddElementInFront(std::shared_ptr<ClubChatScrollData> data);
  // Takes a request, invite or offer: in the place of the one it belongs to, or as the newest.
  void UpdateIfExits(std::shared_ptr<ClubChatScrollData> data);
  // Lets the rows of that key and type shrink, then removes the entries. Without a type, all that
  // the member has asked for goes.
  void RemoveRequestMessage(const std::string& key, wire::ChatMessageType typeToRemove = {});
  // Removes the oldest such entry at once.
  void RemoveRequestMessageCallback(const std::string& key, wire::ChatMessageType typeToRemove);
  // Removes what has expired.
  void CleanRequestMessages();
  // Gives the rows back and forgets the entries.
  void ClearAll();
  void ResetItems() override;

  // For loading older entries: scrolled to the first tenth of a list that fills the view.
  bool HasReachedTop() const;
  bool IsContentHeightLessThanScrollHeight() const;

 protected:
  // Scrolling to older entries pulls the content down.
  float ScrollOffset() const override { return -scrollContent->LocalPosition().y; }
  float PointOf(int entry) const override {
    return itemHeight * (static_cast<float>(entry) + 0.5f);
  }

 private:
  ClubChatScrollData& Entry(int index) const {
    return static_cast<ClubChatScrollData&>(*scrollData[index]);
  }
  // Puts it in the place of all entries that it brings up to date; false when there is none.
  bool Replace(const std::shared_ptr<ClubChatScrollData>& data);
  bool ShowsRequestOf(const wire::Text& gameCode) const;
  // Lets the newest row jump into view.
  void Pop();
  // After entries came or went below the window: what the player sees stays.
  void KeepPlace(int entries);

 public:
  static constexpr auto scene = Scene(Extends<PooledScrollView>);
};

}  // namespace game
