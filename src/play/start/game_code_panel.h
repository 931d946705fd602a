#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/label.h"
#include "social/share_btn.h"
#include "wire/table/game_enums.h"

namespace game {

using namespace engine;

// What the host of a private game sees while friends are on their way: the game's code, ways to
// share it, and the button that begins without those who are missing.
class GameCodePanel : public Component {
 public:
  void SetGameCode(const std::string& code, wire::GameMode gameMode, wire::GameType gameType,
                   wire::RoomType roomType);
  void ToggleStartBtn(bool activate) { startBtn->SetInteractable(activate); }
  void StartClicked();
  void ShareClicked();
  void OnInfoCliced();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void UpdateOnlineCount();
  void ShowGame();

  wire::GameMode gameMode{};
  std::string_view gameName_;  // its tag
  Ref<Label> gameCode, gameModeText, clubOnlineCount;
  Ref<Button> startBtn;
  std::vector<Ref<ShareBtn>> shareBtns;
  Ref<Object> threeBtnView, clubShareBtn, shade;

 public:
  static constexpr auto scene =
      Scene(Needs<&GameCodePanel::gameCode>, Optional<&GameCodePanel::gameModeText>,
            Needs<&GameCodePanel::clubOnlineCount>, Needs<&GameCodePanel::startBtn>,
            Optional<&GameCodePanel::shareBtns>, Optional<&GameCodePanel::threeBtnView>,
            Needs<&GameCodePanel::clubShareBtn>, Needs<&GameCodePanel::shade>,
            Tap<&GameCodePanel::StartClicked>, Tap<&GameCodePanel::ShareClicked>,
            Tap<&GameCodePanel::OnInfoCliced>);
};

}  // namespace game
