/*
 * Declares the component that joins the club's chat feed, its input field and its header to
 * objects in the scene. Taps and typed text come in through the public handlers, and the private
 * methods below them deal with the feed and the header. Sending with the button and sending from
 * the field both end in OnTyped. The scene table at the end names each reference the page needs
 * and each method a tap can reach, so a new one has to be added there as well.
 */
#pragma once

#include <string>
#include <vector>

#include "clubs/feed/ask_popup.h"
#include "clubs/feed/dynamic_chat_scroll_view.h"
#include "engine/audio_source.h"
#include "engine/input_field.h"
#include "foundation/any_lang_support.h"
#include "lobby/table_item.h"
#include "social/chat/club_emoji_layer.h"
#include "social/set_badge.h"

namespace game {

// The page of the player's club: its feed, what the player can write there, and the club league.
class ClubActivitySubPage : public Component {
 public:
  void OnClickChatBtn();
  void OnClickAskBtn();
  void OnClickEmojiBtn();
  void OnClickInviteBtn();
  void OpenClubInfoModal();
  void OpenClubRequestsModal();
  void OnClickDownBtn();
  void OnClickActivity();
  void OnClickLeague();
  void OnOutsSideAreaClick();
  // Takes the text as an argument, unlike the other handlers, so it serves the field directly as
  // well as OnClickSend.
  void OnTyped(const std::string& text);
  // Passes on a copy of the text, so OnTyped can clear or change the field while it still reads
  // what was written.
  void OnClickSend() { OnTyped(std::string(typed->GetText())); }
  // Switches only the keyboard object off; the text in the field is not touched here.
  void StopTyping() { keyboard->SetActive(false); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  // The values are indexes into containers, tabsOn and tabsOff, so their order must match the
  // objects in those lists, and a new tab needs an entry in all three.
  enum Tab { kActivity, kLeague };
  void ShowTab(Tab tab);
  void ShowClub();
  void ShowWaiting();
  // Whether the player can write now; a banned player is told why not.
  bool CanPost();

  // --- The feed ---
  void FetchPage();
  void PopulateChatList(const EventSendChatMessageListData& page);
  void UpdateChatList(const EventSendChatMessage& line);
  void SortChatMessage();
  // A request has its sender's game code as its key, so the code is enough to name it.
  void RemoveRequest(const std::string& gameCode);
  void UpdateUserClub();
  void OnReconnected();
  void Reload();
  void ToggleGrayScale(int state);
  void ShieldFeed();
  // The scroll view must sit on the same object as chatScrollView: it is looked up there on each
  // call and dereferenced at once.
  ScrollView& Feed() const { return *chatScrollView->Owner().Get<ScrollView>(); }

  // --- The header ---
  void ShowHeader();
  void UpdateOnlineCount();
  void CheckInviteBtn();
  void ClubInvite(const std::string& fbid);
  void GetRequests();
  void ShowClubRequests();
  void ShowLoader();

  Ref<AnyLangSupport> clubName;
  Ref<SetBadge> badge;
  Ref<Label> online, requests;
  Ref<Object> inviteBtn, firstInvite, clubRequests;
  Ref<Object> welcome;                                   // while nobody has said anything
  std::vector<Ref<Object>> containers, tabsOn, tabsOff;  // by Tab
  Ref<DynamicChatScrollView> chatScrollView;
  Ref<Object> spinner, notifIcon, downBtn;
  Ref<Object> chatBtn, askBtn, emojiBtn;
  Ref<AskPopup> askPopup;
  Ref<ClubEmojiLayer> emojiLayer;
  Ref<Object> keyboard;
  Ref<InputField> typed;
  Ref<AudioSource> news;

  bool messageInProcess = false;
  bool hasJustJoined_ = false;
  double shieldedUntil_ = 0;
  bool isOutdated_ = false;  // the feed starts anew after the page that is on its way

 public:
  // Has to stay below the fields and methods it names, because the initializer of a static member
  // sees only what the class has declared before it.
  static constexpr auto scene = Scene(
      Needs<&ClubActivitySubPage::clubName>, Needs<&ClubActivitySubPage::badge>,
      Needs<&ClubActivitySubPage::online>, Needs<&ClubActivitySubPage::requests>,
      Needs<&ClubActivitySubPage::inviteBtn>, Needs<&ClubActivitySubPage::firstInvite>,
      Needs<&ClubActivitySubPage::clubRequests>, Needs<&ClubActivitySubPage::welcome>,
      Needs<&ClubActivitySubPage::containers>, Needs<&ClubActivitySubPage::tabsOn>,
      Needs<&ClubActivitySubPage::tabsOff>, Needs<&ClubActivitySubPage::chatScrollView>,
      Needs<&ClubActivitySubPage::spinner>, Needs<&ClubActivitySubPage::notifIcon>,
      Needs<&ClubActivitySubPage::downBtn>, Needs<&ClubActivitySubPage::chatBtn>,
      Needs<&ClubActivitySubPage::askBtn>, Needs<&ClubActivitySubPage::emojiBtn>,
      Needs<&ClubActivitySubPage::askPopup>, Needs<&ClubActivitySubPage::emojiLayer>,
      Needs<&ClubActivitySubPage::keyboard>, Needs<&ClubActivitySubPage::typed>,
      Needs<&ClubActivitySubPage::news>, Tap<&ClubActivitySubPage::OnClickChatBtn>,
      Tap<&ClubActivitySubPage::OnClickAskBtn>, Tap<&ClubActivitySubPage::OnClickEmojiBtn>,
      Tap<&ClubActivitySubPage::OnClickInviteBtn>, Tap<&ClubActivitySubPage::OpenClubInfoModal>,
      Tap<&ClubActivitySubPage::OpenClubRequestsModal>, Tap<&ClubActivitySubPage::OnClickDownBtn>,
      Tap<&ClubActivitySubPage::OnClickActivity>, Tap<&ClubActivitySubPage::OnClickLeague>,
      Tap<&ClubActivitySubPage::OnOutsSideAreaClick>, Tap<&ClubActivitySubPage::OnTyped>,
      Tap<&ClubActivitySubPage::OnClickSend>, Tap<&ClubActivitySubPage::StopTyping>);
};

}  // namespace game
