/*
 * Holds the state of a chat with one friend and ties it to the parts on the screen. Initialize has
 * to come before the other methods are of use, since they read person_; events then keep the view
 * up to date. The scene lists the parts that are needed and the methods that taps can call.
 */
#pragma once

#include <string>

#include "engine/input_field.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/event_data.h"
#include "social/avatar_picture.h"
#include "social/chat/club_emoji_layer.h"
#include "social/friends_manager.h"
#include "social/profile/setting_switch.h"
#include "social/set_badge.h"

namespace game {

// What a chat opens with.
struct LobbyChatModalData {
  // A copy, so an open chat doesn't depend on the friends' list staying as it is.
  FriendScrollData person;
  int newMessages = 0;
};

// The chat with one friend.
class LobbyChatMessageModal : public BaseModal {
 public:
  // May be called again for another friend: it closes the emoji and the keyboard and resets the
  // switch.
  void Initialize(const LobbyChatModalData& data);
  void OnMuteButtonClick();
  void OnChatButtonClick();
  void OnEmojiButtonClick();
  void PostTyped();
  // The text that is handed over goes unused, as PostTyped reads the field itself.
  void OnTyped(const std::string&) { PostTyped(); }
  void StopTyping();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  // Also scrolls to the new lines when there are any; zero leaves out the mark.
  void SetData(int newMessages);
  // The lines with a mark above the new ones.
  ScrollEntries Rows(int newMessages) const;
  void SetClubAndOnlineData();
  // False when nobody can be reached.
  bool PostChatMessage(const std::string& text, wire::LobbyChatType type);
  void PostEmoji(const std::string& number);
  void UserMuted();
  // The switch moves before the server has answered, which may see it otherwise.
  void CorrectMute();
  // Null stands for a batch of news, whoever it is from.
  void AddNewElementToList(const EventDataStr* fbid);
  void OnStatus();
  bool IsMuted() const;
  // Not a silent test: a muted friend brings up a message on the screen.
  bool MayWrite() const;
  // Sets the switch without a slide and ends the pause after a tap.
  void ShowMute(bool isOn);

  Ref<AvatarPicture> avatar;
  Ref<AnyLangSupport> friendName, clubName;
  Ref<Object> levelBox, online, club, keyboard;
  Ref<Label> level, location;
  Ref<SetBadge> badge;
  Ref<SettingSwitch> muteSwitch;  // on while the friend is heard
  Ref<DynamicScrollView> chats;
  Ref<Object> emojiOpen, emojiClosed;  // pictures of the button
  Ref<ClubEmojiLayer> emojiLayer;
  Ref<InputField> typed;

  FriendScrollData person_;
  // The timer of the pause after a slide, kept so that ShowMute can cancel it.
  int muteDelay_ = 0;
  bool isMuteToggleAnimPlaying_ = false;
  // What the switch shows, which may differ from the user's data until CorrectMute runs.
  bool showsOn_ = true;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&LobbyChatMessageModal::avatar>,
            Needs<&LobbyChatMessageModal::friendName>, Needs<&LobbyChatMessageModal::clubName>,
            Needs<&LobbyChatMessageModal::levelBox>, Needs<&LobbyChatMessageModal::online>,
            Needs<&LobbyChatMessageModal::club>, Needs<&LobbyChatMessageModal::muteSwitch>,
            Needs<&LobbyChatMessageModal::keyboard>, Needs<&LobbyChatMessageModal::level>,
            Needs<&LobbyChatMessageModal::location>, Needs<&LobbyChatMessageModal::badge>,

            Needs<&LobbyChatMessageModal::chats>, Needs<&LobbyChatMessageModal::emojiOpen>,
            Needs<&LobbyChatMessageModal::emojiClosed>, Needs<&LobbyChatMessageModal::emojiLayer>,
            Needs<&LobbyChatMessageModal::typed>, Tap<&LobbyChatMessageModal::OnMuteButtonClick>,
            Tap<&LobbyChatMessageModal::OnChatButtonClick>,
            Tap<&LobbyChatMessageModal::OnEmojiButtonClick>, Tap<&LobbyChatMessageModal::PostTyped>,
            Tap<&LobbyChatMessageModal::OnTyped>, Tap<&LobbyChatMessageModal::StopTyping>);
};

}  // namespace game
