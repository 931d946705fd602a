/*
 * Runs the seats around a board for the games whose rules speak to it through `View`: who sits
 * where, whose turn it is, dice, undo, speech, gifts and the end banner. Calls arrive with a seat
 * index, read the state from the table's game data, and reach the seat's widget through Seat,
 * which turns the index into a corner. OnStart must run first, since it sets the table pointer the
 * others use. Whatever lights a seat or adds a player is followed by ArrangeSeats, because the
 * widths in a row depend on both.
 */
#include "play/board/seated_board.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/undo_handler.h"
#include "play/gifts/gift_picture.h"
#include "rules/game_ai.h"
#include "rules/game_engine.h"
#include "services/ads_manager.h"
#include "table/table.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

// A row is centred on 0, so it reaches from -388 to 388.
constexpr float kWidth = 776;  // of a row of seats
constexpr float kGap = 10;

}  // namespace

// Everything is hidden before the table hears of the board, so BoardLoaded stays last: by then
// table_ and undo_ are set. The undo widget may be missing, and its users check for that.
template <class View>
void SeatedBoard<View>::OnStart() {
  table_ = &TableOf(*this);
  Object& scene = this->Owner().template GetInParents<TableScene>()->Owner();
  undo_ = scene.GetInChildren<UndoHandler>(true);
  for (auto& seat : seats) seat->Owner().SetActive(false);
  for (auto& bubble : bubbles) bubble->Hide();
  banner->Owner().SetActive(false);
  table_->BoardLoaded(*this);
}

template <class View>
void SeatedBoard<View>::OnDestroyed() {
  // table_ is still null if the board goes before OnStart ran.
  if (table_) table_->BoardGone();
}

// --- Seats ---

template <class View>
int SeatedBoard<View>::ViewingSeat() const {
  // A viewer without a seat has a negative index and looks from seat 0.
  return std::max(table_->gameData->GetSelfIndex(), 0);
}

// Seats are stored by corner, not by index. Seen from seat 2, seat 0 is at corner (0 - 2 + 4) % 4
// = 2, diagonally opposite. Callers get null for an index outside 0 to 3, but an empty seat still
// has its widget.
template <class View>
PlayerHandler* SeatedBoard<View>::Seat(int index) const {
  return index < 0 || index > 3 ? nullptr : seats[size_t(CornerOf(index))].get();
}

template <class View>
void SeatedBoard<View>::ShowSeats() {
  constexpr int kFramesPerSecond = 30;
  World::Current()->SetTargetFps(kFramesPerSecond);
  The<DeviceManager>().SetTargetFPS(kFramesPerSecond);
  const rules::GameConfiguration& game = *table_->gameConfiguration;
  bool invites =
      table_->gameState == rules::GameState::Matching && game.gameMode == rules::GameMode::Private;
  // The server may lead into the next game before the end of the last one was shown.
  CancelAfter(ending_);
  banner->Owner().SetActive(false);
  for (auto& seat : seats) seat->Owner().SetActive(false);
  for (auto& bubble : bubbles) bubble->Hide();
  for (int seat = 0; seat < 4; ++seat) {
    const rules::PlayerData* player = table_->gameData->GetPlayer(seat);
    // Called for empty seats too, so that pawns of an earlier game disappear.
    ShowTokens(seat, player != nullptr);
    if (!player) continue;
    Seat(seat)->Owner().SetActive(true);
    SeatPlayer(*player);
  }
  // Free places.
  for (int seat = 0; seat < 4 && invites; ++seat) {
    // All seats were switched off above, so one that is active now has a player.
    if (Seat(seat)->Owner().IsActiveSelf()) continue;
    Seat(seat)->Owner().SetActive(true);
    Seat(seat)->ToggleInvite(true);
  }
  ShowUndo();
  ShowCode();
  // Must follow the loops, because a seat without an active neighbour gets another width.
  ArrangeSeats();
  LoadGiftPictures();
  const UserData* user = The<UserManager>().GetUser();
  if (user && game.isRemoteGame && user->CanSeeBannerAds(game.gameMode, game.isSpectator)) {
    The<AdsManager>().RequestBanner();
  }
}

template <class View>
void SeatedBoard<View>::ShowCode() {
  const rules::GameConfiguration& game = *table_->gameConfiguration;
  const rules::GameData& data = *table_->gameData;
  bool waits =
      table_->gameState == rules::GameState::Matching && game.gameMode == rules::GameMode::Private;
  codePanel->Owner().SetActive(waits);
  if (!waits) return;
  codePanel->SetGameCode(data.roomId, game.gameMode, game.gameType, game.roomType);
  // The game can be started by hand from two players on, but not in team-up.
  codePanel->ToggleStartBtn(!game.IsTeamup() && data.GetPlayers().size() > 1);
}

template <class View>
void SeatedBoard<View>::StartGame(int index) {
  codePanel->Owner().SetActive(false);
  StartTurn(index, false);
}

// Corners 1 and 2 are the upper ones, 2 and 3 the right ones. The seat starts without a turn;
// StartTurn lights it later.
template <class View>
void SeatedBoard<View>::SeatPlayer(const rules::PlayerData& player) {
  int corner = CornerOf(player.index);
  // On one phone, people read their seats from where they sit.
  bool isTurned = (corner == 1 || corner == 2) && !table_->gameConfiguration->isRemoteGame &&
                  player.playerType != rules::PlayerType::Bot;
  PlayerHandler& seat = *Seat(player.index);
  seat.Initialize(player.index, corner >= 2, isTurned);
  seat.AddPlayer(player);
  seat.EndTurn();
}

template <class View>
void SeatedBoard<View>::AddPlayer(int index, bool canStart) {
  // The button follows canStart even if the model has no such player and nothing else happens.
  codePanel->ToggleStartBtn(canStart);
  const rules::PlayerData* player = table_->gameData->GetPlayer(index);
  if (!player) return;
  Seat(index)->Owner().SetActive(true);
  SeatPlayer(*player);
  ShowTokens(index, true);
  ArrangeSeats();
}

// The seat stays visible and turns into an invitation; only its pawns go.
template <class View>
void SeatedBoard<View>::RemovePlayer(int index, bool canStart) {
  codePanel->ToggleStartBtn(canStart);
  if (PlayerHandler* seat = Seat(index)) seat->ToggleInvite(true);
  ShowTokens(index, false);
}

template <class View>
void SeatedBoard<View>::PlayerQuit(int index) {
  if (PlayerHandler* seat = Seat(index)) seat->ToggleLeft(true);
}

template <class View>
void SeatedBoard<View>::TurnAutoOffAck(int index) {
  if (PlayerHandler* seat = Seat(index)) seat->TurnAutoOffAck();
}

// --- Turns ---

template <class View>
void SeatedBoard<View>::StartTurn(int index, bool extraTurn) {
  // An extra turn gets the whole time, any other only what is left: with a turnTime of 20 and a
  // timeLeft of 12, the seat counts from 20 or from 12.
  const rules::GameData& data = *table_->gameData;
  const rules::PlayerData* player = data.GetPlayer(index);
  if (!player) return;
  Seat(index)->StartTurn(extraTurn ? data.turnTime : data.timeLeft, data.turnTime,
                         player->EnableRoll());
  ShowTurn(index);
  // Comes after the seat's StartTurn, as the lit seat is wider than its neighbour.
  ArrangeSeats();
  // Nobody taps for a bot, so the table's AI rolls, if the table has one.
  if (player->playerType == rules::PlayerType::Bot && table_->gameAI) {
    table_->gameAI->RollDice(index);
  }
  PlaySound(player->IsSelf() ? "my_turn" : "opp_turn");
  if (player->IsSelf()) Vibrate(index);
}

template <class View>
void SeatedBoard<View>::Vibrate(int index) {
  // Vibration is on until the player turns it off.
  if (!YRPlayerPrefs::GetBool(Prefs::Vibration, true)) return;
  DeviceFacts& device = *ThePhone().device;
  // Short enough not to be heard by those whom the player talks to.
  if (Seat(index)->IsTalking()) return device.Vibrate(100);
  device.Vibrate();
}

// Shows a turn that is already under way, for which the dice may have been rolled and partly used.
template <class View>
void SeatedBoard<View>::ReStartTurn(int index) {
  const rules::GameData& data = *table_->gameData;
  const rules::PlayerData* player = data.GetPlayer(index);
  if (!player) return;
  // `left` holds the values still to be played, `last` all values of the latest roll.
  const std::vector<int>& left = player->rolledDices;
  const std::vector<int>& last = player->lastRolls;
  PlayerHandler& seat = *Seat(index);
  bool twoDice = table_->gameConfiguration->GetNumDices() == 2;
  // With two dice there is no new roll while a value is still to be played. With one die
  // EnableRoll alone decides.
  seat.StartTurn(data.timeLeft, data.turnTime, player->EnableRoll() && (!twoDice || left.empty()));
  ShowTurn(index);
  ArrangeSeats();
  if (left.empty()) return;
  // Dice that the player has used already.
  for (int value : last) {
    // After a roll of 3 and 5 with only 5 left, 3 is not found and turns gray.
    if (std::ranges::find(left, value) == left.end()) seat.GrayOutDice(value);
  }
  // The loop misses a double: after 4 and 4 with one 4 left, it finds 4 both times and grays
  // nothing. One of the two is grayed here.
  if (left.size() == 1 && last.size() == 2 && last[0] == last[1]) seat.GrayOutDice(last[0]);
}

template <class View>
void SeatedBoard<View>::SwitchTurn(int index, int lastIndex) {
  // The old turn ends first, because EndTurn stops the undo window and reports -1 to ShowTurn,
  // which would wipe out the new turn.
  this->EndTurn(lastIndex);
  StartTurn(index, false);
}

template <class View>
void SeatedBoard<View>::EndTurn(int index) {
  StopUndo();
  if (PlayerHandler* seat = Seat(index)) seat->EndTurn();
  ShowTurn(-1);
  ArrangeSeats();
}

// Others' dice start to roll here with their sound; the player's own only learn their result.
template <class View>
void SeatedBoard<View>::RollDice(int index, int numDices, std::span<const int> values) {
  PlayerHandler* seat = Seat(index);
  const rules::PlayerData* player = table_->gameData->GetPlayer(index);
  if (!seat || !player) return;
  // The player's own dice have been rolling since the tap.
  if (player->IsSelf()) return seat->DiceResult(values, numDices);
  PlaySound("dice_roll");
  seat->RollDice(values, numDices);
}

template <class View>
void SeatedBoard<View>::DeActivateDice(int index) {
  if (PlayerHandler* seat = Seat(index)) seat->DeActivateDice();
}

// --- Undo ---

template <class View>
void SeatedBoard<View>::ShowUndo() {
  if (!undo_) return;
  const rules::GameData& data = *table_->gameData;
  const rules::PlayerData* player = data.GetPlayer(ViewingSeat());
  // Closes a window that may still be open from before.
  undo_->Stop();
  undo_->Owner().SetActive(table_->gameConfiguration->isRemoteGame && !data.undoDisabled &&
                           !table_->gameConfiguration->isSpectator);
  // With a maxUndoCount of 3 and one used, 2 are left. A viewer without a player has used none.
  undo_->SetUndoLeft(data.maxUndoCount - (player ? player->undoCount : 0));
}

template <class View>
bool SeatedBoard<View>::IsUndoActive() {
  return undo_ && undo_->IsActive();
}

template <class View>
void SeatedBoard<View>::EnableUndo(int gemCost, float timeLeft, float totalTime) {
  // Without the widget nobody could decide, and the roll stands.
  if (!undo_) return table_->gameEngine->Undo(false);
  undo_->EnableForTime(gemCost, timeLeft, totalTime);
}

template <class View>
void SeatedBoard<View>::StopUndo() {
  if (undo_) undo_->Stop();
}

template <class View>
void SeatedBoard<View>::UndoDice(int index, int numDices) {
  if (PlayerHandler* seat = Seat(index)) seat->UndoRoll(numDices);
}

template <class View>
void SeatedBoard<View>::UpdateUndoLeft(int count) {
  if (undo_) undo_->SetUndoLeft(count);
}

// --- What players say ---

template <class View>
void SeatedBoard<View>::NewEmoji(int id, int index) {
  // Seat serves only as a range check; the bubbles are stored by corner like the seats.
  if (Seat(index)) bubbles[size_t(CornerOf(index))]->ShowEmoji(id);
}

template <class View>
void SeatedBoard<View>::NewMessage(std::string_view message, int index) {
  if (Seat(index)) bubbles[size_t(CornerOf(index))]->ShowMessage(message);
}

// --- Gifts ---

template <class View>
void SeatedBoard<View>::NewGift(std::string_view giftId, int index, int targetIndex) {
  // ThrowGift uses both seats without asking again, so a bad index must end here.
  if (!Seat(index) || !Seat(targetIndex)) return;
  // The gift is somebody else's word; only those of the shop exist.
  FindGiftPicture(The<ConfigManager>().GetGiftById(giftId), *this,
                  [this, index, targetIndex](const Sprite& picture) {
                    // It may come in the frame in which the table was left.
                    if (table_->gameData) ThrowGift(picture, index, targetIndex);
                  });
}

template <class View>
void SeatedBoard<View>::ThrowGift(const Sprite& gift, int index, int targetIndex) {
  // The flight is drawn inside `effects`, so both ends are turned into its coordinates. The start
  // is then drawn towards the origin: (300, -500) becomes (270, -310).
  Vec2 from = InEffects(Seat(index)->Owner().Position());
  // It appears over the board, beside the seat that gives it.
  from = from * Vec2{0.9f, 0.62f};
  Add<GiftFlight>(giftFlight)
      .Show(gift, from, InEffects(Seat(targetIndex)->GiftPosition()),
            [seat = Ref<PlayerHandler>(Seat(targetIndex)), gift] {
              // The seat may be gone by the time the gift lands.
              if (seat) seat->ShowGift(gift);
            });
}

template <class View>
void SeatedBoard<View>::ResetGifts() {
  // An empty sprite takes the gift away. This goes through every corner, taken or not.
  for (auto& seat : seats) seat->ShowGift({});
}

// --- Experience, and the end ---

template <class View>
void SeatedBoard<View>::ShowXp(int xp, Vec2 from, int seat) {
  const rules::GameConfiguration& game = *table_->gameConfiguration;
  const rules::PlayerData* player = table_->gameData->GetPlayer(seat);
  // No experience is shown on one phone or in private games.
  if (!player || !game.isRemoteGame || game.gameMode == rules::GameMode::Private) return;
  // The last argument is true only for the viewer's own seat, and not while watching.
  Add<GameXp>(gameXp).Show(xp, InEffects(from), InEffects(Seat(seat)->Owner().Position()),
                           player->IsOwnSeat() && !game.isSpectator);
}

template <class View>
void SeatedBoard<View>::ShowGameendAnimation(int index, bool showWinLossToast,
                                             std::span<const int32_t> ranks,
                                             std::function<void()> done) {
  constexpr float kSeen = 2;
  if (showWinLossToast) {
    const rules::PlayerData* winner = table_->gameData->GetPlayer(index);
    if (table_->gameConfiguration->isSpectator) {
      // If the winner is not in the model, the banner shows the word alone.
      std::string name = winner ? winner->name + " " : "";
      banner->Show(name + Localized("WON"), true);
    } else {
      banner->Show(Localized(index == 0 ? "YOU_WIN" : "YOU_LOSE"), index == 0);
    }
  }
  // Ranks count only if each is above 0. The check for empty is needed, as all_of is true for an
  // empty list.
  bool ranked = !ranks.empty() && std::ranges::all_of(ranks, [](int rank) { return rank > 0; });
  // With a banner or ranks to look at, the end waits for kSeen, otherwise for 0. The handle is
  // kept so that ShowSeats can cancel it; `done` is then not called.
  ending_ = After(showWinLossToast || ranked ? kSeen : 0, [this, done = std::move(done)] {
    banner->Owner().SetActive(false);
    if (done) done();
  });
}

// --- Place ---

template <class View>
void SeatedBoard<View>::OnLayout() {
  // Sizes and places follow from the room, so a new layout works them all out again.
  ArrangeSeats();
}

// Above and below the board; on long screens the seats are higher.
template <class View>
void SeatedBoard<View>::ArrangeSeats() {
  constexpr float kLong = 1400, kWide = 850;
  // What the bars take, and what a board with low seats needs.
  constexpr float kBars = 202, kNeeded = 1078;
  Vec2 room = group->Size();
  bool isLong = room.y >= kLong;
  // Full size needs a height of 202 + 1078 = 1280. At 1000 the scale is 798 / 1078, about 0.74; it
  // never exceeds 1.
  group->SetScale(std::min(1.f, (room.y - kBars) / kNeeded));
  backing->SetActive(isLong || room.x >= kWide);
  backing->SetSize({backing->Size().x, isLong ? 1256.f : 1134.f});
  float height = isLong ? 156 : 116;
  float above = isLong ? 18 : 6, below = isLong ? 26 : 22;
  float half = board->Size().y / 2;
  Vec2 centre = board->LocalPosition();
  // Here y points up, and a row is placed by its middle. On a long screen, with the board's centre
  // at 0 and half its height 400, the upper row is at 400 + 18 + 78 = 496 and the lower one at
  // -(400 + 26 + 78) = -504.
  ArrangeRow(1, 2, centre.y + half + above + height / 2, height);
  ArrangeRow(0, 3, centre.y - half - below - height / 2, height);
}

template <class View>
void SeatedBoard<View>::ArrangeRow(int leftCorner, int rightCorner, float middle, float height) {
  PlayerHandler& left = *seats[size_t(leftCorner)];
  PlayerHandler& right = *seats[size_t(rightCorner)];
  // The screen's kind is read back from the height, 156 or 116. Other heights in ArrangeSeats must
  // stay on their side of 150.
  bool isLong = height > 150;
  // The lit one takes room from its neighbour.
  float large = isLong ? 428 : 440;
  // With low seats, a lit left seat gets 440 and its neighbour 776 - 10 - 440 = 326. With none
  // lit, each gets 383.
  float leftWidth = left.IsLit()    ? large
                    : right.IsLit() ? kWidth - kGap - large
                                    : (kWidth - kGap) / 2;
  auto place = [&](PlayerHandler& seat, float width, float side) {
    // With its neighbour hidden, a seat drops the shared width for a fixed one, but keeps to its
    // own side.
    bool alone = !(&seat == &left ? right : left).Owner().IsActiveSelf();
    if (alone) width = seat.IsLit() ? 494 : 470;
    seat.SetSize({width, height + (seat.IsLit() ? isLong ? 16.f : 12.f : 0.f)});
    // Places are centres. At a width of 440 the left seat is at -168 and covers -388 to 52; the
    // right one with 326 is at 225 and covers 62 to 388, which leaves the gap of 10.
    seat.Owner().SetLocalPosition({side * (kWidth - width) / 2, middle});
  };
  place(left, leftWidth, -1);
  place(right, kWidth - kGap - leftWidth, 1);
  for (int corner : {leftCorner, rightCorner}) {
    bool onRight = corner == rightCorner;
    // The bubble points 70 inside the row's outer edge, at 318 or -318, however wide the seat is.
    // The last argument tells the upper corners.
    bubbles[size_t(corner)]->PointAt({(onRight ? 1.f : -1.f) * (kWidth / 2 - 70), middle}, onRight,
                                     corner == 1 || corner == 2);
  }
}

// The member functions are defined in this source file, so each `View` in use must be instantiated
// here, or linking fails.
template class SeatedBoard<rules::GameBoardView>;
template class SeatedBoard<rules::SnakeBoardView>;

}  // namespace game
