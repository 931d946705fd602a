#pragma once

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/input_field.h"
#include "engine/scroll_view.h"

namespace game {

using namespace engine;

class Table;

// Chat and emoji of those who play: two buttons, the panel with all lines of the table, and the
// menu of emoji and ready-made phrases.
class ChatUI : public Component {
 public:
  void ChatOpen();
  void CloseChat();
  void EmojiOpen();
  void CloseEmojiMenu();
  void OnSendPressed();
  void EditDone(const std::string& text);

  // To one seat, or with -1 to everyone.
  void SendMessageToRouter(const std::string& message, int targetIndex);
  void SendEmoji(int id);
  // A phrase is sent as its tag, and everyone reads it in their own language.
  void SendPhrase(const std::string& tag) { Say(tag); }
  bool IsOpen() const { return chatWrapper->IsActive() || emojiContainer->IsActive(); }
  void Close();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

 private:
  Table& GetTable() const;
  bool CanSend() const;
  // Opens the notice of a chat ban instead.
  bool ShowBan();
  void AskForChat();
  void ShowChat();
  void FillRows();
  // On the table's channel, or to its server where it has none.
  void Say(const std::string& message);
  void OnChatToggled();
  // To the player on that seat, who can't talk yet.
  void OnUpdateNotice(int seat);

  Ref<Object> chatWrapper, emojiContainer, eater;
  Ref<ScrollView> chatScrollView;
  Ref<InputField> input;
  Ref<Group> chatBtnImage;
  Template chatRow;
  size_t lines_ = 0;  // that the open panel knows

 public:
  static constexpr auto scene =
      Scene(Needs<&ChatUI::chatWrapper>, Needs<&ChatUI::emojiContainer>, Needs<&ChatUI::eater>,
            Needs<&ChatUI::chatScrollView>, Needs<&ChatUI::input>, Needs<&ChatUI::chatBtnImage>,
            Needs<&ChatUI::chatRow>, Tap<&ChatUI::ChatOpen>, Tap<&ChatUI::CloseChat>,
            Tap<&ChatUI::EmojiOpen>, Tap<&ChatUI::CloseEmojiMenu>, Tap<&ChatUI::OnSendPressed>,
            Tap<&ChatUI::EditDone>);
};

}  // namespace game
