#pragma once

#include <string>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "engine/toggle.h"
#include "foundation/base_modal.h"
#include "foundation/variation_set.h"
#include "wire/table/game_enums.h"

namespace game {

using namespace engine;

// Sets up a game on this phone alone: who plays, which colours, which room.
//
// The fields lie as the players sit at the table: the first at the lower left of the board, the
// second opposite, the third and fourth between them.
class OfflineModal : public BaseModal {
 public:
  void Initialize();
  // 0 to 2 for two to four players.
  void OnClickBtn(int index);
  void OnclickSwapColor();
  void OnStartBtnClicked();

  void OnCreated() override;

 private:
  void SetPlayers(int num);
  void ShowField(int index);
  // For who types none.
  std::string GivenName(int index) const;
  void SetVisibleTokens();
  void VariationSelected(int index);
  void StartNewGame();

  wire::RoomType selectedRoom = wire::RoomType::Classic;
  int colorIndex = 0;  // of the first player
  int numPlayers = 2;

  Ref<Button> startBtn, swapColorBtn;
  Ref<Toggle> playTeamToggle;
  Ref<Object> variationHolder, wheel;
  Template ludoVariations, veskoVariations;
  Ref<VariationSet> variationSet;
  std::vector<Ref<Image>> tokens;  // by colour
  std::vector<Ref<InputField>> playerNames;
  std::vector<Ref<Image>> marks;  // of the colours, by field
  std::vector<Ref<Object>> modes;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&OfflineModal::startBtn>, Needs<&OfflineModal::swapColorBtn>,
            Needs<&OfflineModal::playTeamToggle>, Needs<&OfflineModal::variationHolder>,
            Needs<&OfflineModal::wheel>, Needs<&OfflineModal::ludoVariations>,
            Needs<&OfflineModal::veskoVariations>, Needs<&OfflineModal::tokens>,
            Needs<&OfflineModal::playerNames>, Needs<&OfflineModal::marks>,
            Needs<&OfflineModal::modes>, Tap<&OfflineModal::OnClickBtn>,
            Tap<&OfflineModal::OnclickSwapColor>, Tap<&OfflineModal::OnStartBtnClicked>);
};

// A game on this phone: the saved one when the player wants to go on with it, or else a new one.
void StartOffline();

}  // namespace game
