/*
 * Collects the choices for an offline game and hands them to the game manager as one
 * configuration. The player count, the first player's colour and the room live in fields, and each
 * change redraws what depends on it. The input fields don't follow the order of the seats round
 * the board, so kSeatSteps translates between the two. StartOffline is the way in: it asks about a
 * saved game first and opens this modal only for a new one.
 */
#include "play/start/offline_modal.h"

#include "engine/component_type.h"
#include "engine/label.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/seat_look.h"
#include "play/modals.h"
#include "table/game_manager.h"
#include "table/offline_games.h"

namespace game {
namespace {

const Components<OfflineModal> components;

constexpr int kSeats = 4;
constexpr float kTurnTime = 0.5f;

}  // namespace

void OfflineModal::OnCreated() {
  ListenWhileShown("variation-selected", this, &OfflineModal::VariationSelected);
  wire::GameType game = The<DeviceManager>().GetGameType();
  // Other game types get no variation set, which is why VariationSelected checks for one.
  if (game == wire::GameType::Ludo || game == wire::GameType::Vesko) {
    const Template& rooms = game == wire::GameType::Ludo ? ludoVariations : veskoVariations;
    variationSet = Instantiate(rooms, variationHolder.get()).Get<VariationSet>();
  }
}

void OfflineModal::Initialize() {
  // StartNewGame disables the button, so each opening has to enable it again.
  startBtn->SetInteractable(true);
  playTeamToggle->SetWithoutNotice(false);
  // The room keeps its last value and is only marked again, and the colour is not reset either.
  // The player count goes back to two.
  VariationSelected(int(selectedRoom));
  OnClickBtn(0);
}

void OfflineModal::VariationSelected(int index) {
  selectedRoom = static_cast<wire::RoomType>(index);
  if (variationSet) variationSet->SetVariationSelected(index);
}

// --- Players ---

void OfflineModal::OnClickBtn(int index) {
  for (int i = 0; i < std::ssize(modes); ++i) modes[i]->Find("Checkmark")->SetActive(i == index);
  SetPlayers(index + 2);
}

void OfflineModal::SetPlayers(int num) {
  numPlayers = num;
  playTeamToggle->Owner().Parent()->SetActive(num == kSeats);
  // Teams need all four seats. Clearing the toggle as it is hidden keeps an earlier choice out of
  // the configuration.
  if (num < kSeats) playTeamToggle->SetWithoutNotice(false);
  // Needs the new numPlayers, which decides both who plays and how the players are numbered.
  for (int i = 0; i < std::ssize(playerNames); ++i) ShowField(i);
  SetVisibleTokens();
}

void OfflineModal::ShowField(int index) {
  InputField& field = *playerNames[index];
  bool plays = index < numPlayers;
  field.SetEnabled(plays);
  field.Owner().Get<Group>()->SetAlpha(plays ? 1 : 0.4f);
  field.Owner().Find("placeholder")->Get<Label>()->SetText(GivenName(index));
}

std::string OfflineModal::GivenName(int index) const {
  // They count round the board.
  int number = 1 + (numPlayers > 2 ? kSeatSteps[index] : index);
  return Localized("PLAYER_" + std::to_string(number));
}

void OfflineModal::SetVisibleTokens() {
  for (int color = 0; color < std::ssize(tokens); ++color) {
    // Steps round the board from the first player's colour. Adding kSeats keeps the value from
    // going negative: colour 0 with colorIndex 3 gives 1.
    int step = (color - colorIndex + kSeats) % kSeats;
    // Three players leave step 3 empty; two sit opposite each other on steps 0 and 2.
    bool plays = numPlayers == kSeats || (numPlayers == 3 ? step != 3 : step % 2 == 0);
    tokens[color]->SetAlpha(plays ? 1 : 0.5f);
  }
  for (int i = 0; i < std::ssize(marks); ++i) {
    marks[i]->SetSprite(SeatSprite("mark", colorIndex + kSeatSteps[i]));
  }
}

void OfflineModal::OnclickSwapColor() {
  // Adding 3 modulo 4 is one step back: 0, 3, 2, 1 and 0 again. Each step goes with a quarter turn
  // of the wheel.
  colorIndex = (colorIndex + 3) % kSeats;
  BlendRotateBy(*wheel, -90, kTurnTime);
  // What lies on it stays upright.
  BlendRotateBy(swapColorBtn->Owner(), 90, kTurnTime);
  for (const Ref<Image>& token : tokens) BlendRotateBy(token->Owner(), 90, kTurnTime);
  // The tokens that are dimmed depend on colorIndex, so this follows its change.
  SetVisibleTokens();
}

// --- Starting ---

void OfflineModal::OnStartBtnClicked() {
  Click();
  StartNewGame();
}

void OfflineModal::StartNewGame() {
  // A second tap must not set up the game twice.
  startBtn->SetInteractable(false);
  rules::GameConfiguration config;
  config.gameType = The<DeviceManager>().GetGameType();
  // Three players use the four-player mode too; playerCount carries the real number.
  config.gameMode = numPlayers == 2 ? wire::GameMode::OneVsOne : wire::GameMode::FourPlayer;
  config.roomType = selectedRoom;
  config.teamup = playTeamToggle->IsOn();
  config.playerCount = numPlayers;
  config.offlineColorIndex = colorIndex;
  for (int i = 0; i < numPlayers; ++i) {
    const std::string& typed = playerNames[i]->GetText();
    // An empty field gets the name its placeholder shows. The names are stored in the order of the
    // fields.
    config.playerNames.push_back(typed.empty() ? GivenName(i) : typed);
  }
  The<GameManager>().Init(config);
}

void StartOffline() {
  // With nothing saved there is nothing to ask.
  if (YRPlayerPrefs::GetString(Prefs::SaveOfflineGame).empty()) return modals::OpenGameOffline();
  auto goOn = [](Button*) {
    The<GameManager>().LoadOfflineGame();
    The<ModalManager>().CloseCommonModal();
  };
  auto beginAnew = [](Button*) {
    The<ModalManager>().CloseCommonModal();
    modals::OpenGameOffline();
  };
  // The answer "NO" opens the setup but doesn't delete the saved game here.
  The<ModalManager>().OpenCommonModal({.greenBtnAction = goOn,
                                       .redBtnAction = beginAnew,
                                       .redBtnName = "NO",
                                       .greenBtnName = "YES",
                                       .stubborn = true,
                                       .heading = "SAVED_GAME",
                                       .message = "PLAY_SAVED_GAME"});
}

}  // namespace game
