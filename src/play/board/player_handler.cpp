/*
 * Drives one seat through its turns and keeps its picture in order. Initialize prepares an empty
 * seat and AddPlayer fills it. StartTurn lights it, a tap or the board starts RollDice, and
 * DiceResult brings values that were not known yet. When the first die lies still, OnDiceResult
 * reports the roll to the game engine, and EndTurn clears what the turn left behind. Whatever
 * changes the shape of the seat is written to form_, from which Arrange lays out all parts anew.
 */
#include "play/board/player_handler.h"

#include <algorithm>

#include "account/user_manager.h"
#include "engine/layout_groups.h"
#include "foundation/audio_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/seat_look.h"
#include "play/modals.h"
#include "rules/game_engine.h"
#include "social/friends_manager.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "table/table.h"
#include "wire/table/player_stat.h"

namespace game {
namespace {

const Components<PlayerHandler, Auto, TeamHandler> components;

// `area` counts from the upper left corner of the parent, y down.
void Place(Object& object, const Rect& area) {
  object.SetAnchors({0, 1});
  object.SetSize(area.size);
  // The area is given by its middle, but the object is positioned by its pivot. An object of 40 by
  // 20 with its pivot at 0, 0 that goes to 10, 10 has its middle at 30, -20; the pivot adds -20,
  // -10 and ends at 10, -30, the lower left corner.
  Vec2 fromPivot = object.Pivot() - Vec2{0.5f, 0.5f};
  Vec2 middle = area.Centre();
  object.SetAnchoredPosition(Vec2{middle.x, -middle.y} + fromPivot * area.size);
}

// Into an upper corner of something of this width, and `beyond` its edges.
void PlaceInCorner(Object& object, float width, bool right, Vec2 beyond) {
  Vec2 size = object.Size();
  // With a width of 100, an object 30 wide and 4 beyond, the right corner starts at 74 and ends at
  // 104; the left one starts at -4.
  Place(object, {{right ? width - size.x + beyond.x : -beyond.x, -beyond.y}, size});
}

// The player has sent a gift before, so their own seat offers it too.
bool KnowsGifts() {
  const UserData* user = The<UserManager>().GetUser();
  return user && user->gameStat.gamesPlayed > 0 && YRPlayerPrefs::GetBool(Prefs::SentFirstGift);
}

}  // namespace

void PlayerHandler::OnCreated() {
  // The same two dice by index, for the loops over form_.numDices.
  dices_ = {dice1, dice2};
  timer->timeUp = [this] { OnTimeUp(); };
  timer->onHurry = [this](bool hurries) { ShowHurry(hurries); };
  // A roll is over when the first die lies still.
  dice1->onResult = [this] { OnDiceResult(); };
  dice1->onLook = [this] {
    // The held dice borrow their faces from the first die, so they are drawn again with it.
    if (diceHolder->IsActive()) UpdateDiceHolder();
  };
}

Table& PlayerHandler::GetTable() const { return TableOf(*this); }
// None for a free seat, and in the frame in which the table was left.
rules::PlayerData* PlayerHandler::Player() const {
  const auto& data = GetTable().gameData;
  return data ? data->GetPlayer(index_) : nullptr;
}
bool PlayerHandler::IsOwnSeat() const { return index_ == GetTable().gameData->GetSelfIndex(); }

// --- Who sits here ---

void PlayerHandler::Initialize(int index, bool mirrored, bool turned) {
  const rules::GameConfiguration& game = *GetTable().gameConfiguration;
  index_ = index;
  // Turned round, its left is on the other side.
  form_.mirrored = mirrored != turned;
  // Written directly, not by SetLit, because the one Arrange at the end covers all of this.
  form_.lit = false;
  form_.numDices = game.GetNumDices();
  Owner().SetRotation(turned ? 180 : 0);
  // A roll that was under way must not report for the new occupant of the seat.
  rollAnimation_.Kill();
  limitExceeded_ = false;
  // playerId_ is kept on purpose: AddPlayer compares it and leaves the last gift of a player who
  // is still the same.
  playerName->SetText("");
  for (Object* hidden : {diceHolder.get(), spinner.get(), pointer.get(), &rankImage->Owner()}) {
    hidden->SetActive(false);
  }
  dice2->Owner().SetActive(form_.numDices == 2);
  playerColor->SetSprite(SeatSprite("mark", index));
  autoPlay->Hide();
  ToggleDiceButton(false);
  ToggleLeft(false);
  ToggleInvite(false);
  if (game.IsTeamup()) {
    teamHandler->SetTeam(index);
  } else {
    teamHandler->Hide();
  }
  Arrange();
}

void PlayerHandler::AddPlayer(const rules::PlayerData& player) {
  // The last gift was for who sat here before.
  if (std::exchange(playerId_, player.id) != player.id) ShowGift({});
  playerName->SetText(player.name);
  // Whoever has no picture shows the seat's own pawn.
  fbAvatar->Owner().Get<Image>()->SetSprite(SeatSprite("face", index_));
  fbAvatar->SetAvatarId(player.avatarId, player.profilePicURL);
  const std::vector<int>& rolls = player.lastRolls;
  for (size_t i = 0; i < size_t(form_.numDices); ++i) {
    dices_[i]->LoadDice(player.diceId);
    // There may be fewer remembered rolls than dice; the rest keep what they show.
    if (i < rolls.size()) dices_[i]->SetLastDice(rolls[i]);
  }
  const rules::GameConfiguration& game = *GetTable().gameConfiguration;
  talk->SetSeat(index_, game.isRemoteGame && !game.isSpectator);
  // This brings back the name and the gift button, so it comes before the calls for a player who
  // left or has a rank, which hide some of it again.
  ShowNameOrAuto();
  if (player.playerState == rules::PlayerState::Left) ToggleLeft(true);
  if (player.playerState == rules::PlayerState::Partner) ShowPartner();
  if (player.rank) ShowRank(player.rank);
}

// Nobody gives anything to those who have left, or to oneself before knowing how.
bool PlayerHandler::TakesGifts() const {
  const rules::GameConfiguration& game = *GetTable().gameConfiguration;
  return game.isRemoteGame && !game.isSpectator && !playerLeft->IsActiveSelf() && !form_.played &&
         (!IsOwnSeat() || KnowsGifts());
}

void PlayerHandler::ToggleInvite(bool show) {
  inviteMode->SetActive(show);
  activeMode->SetActive(!show);
}

void PlayerHandler::ToggleLeft(bool show) {
  playerLeft->SetActive(show);
  fbAvatar->Owner().Get<Image>()->SetGrey(show);
  diceButton->Owner().SetActive(!show);
  // Taking the mark away does not bring back gift or talk; AddPlayer decides on those for whoever
  // sits down.
  if (!show) return;
  giftWrap->SetActive(false);
  talk->SetSeat(index_, false);
  Arrange();
}

void PlayerHandler::ShowPartner() { teamHandler->ToggleDiceShare(true); }

void PlayerHandler::ShowRank(int rank) {
  // There are medals for the first two places, and none for the seats of a team game.
  if (rank < 1 || rank > 2 || GetTable().gameConfiguration->IsTeamup()) return;
  rankImage->SetSprite("Sprites/table/medal_" + std::to_string(rank));
  rankImage->Owner().SetActive(true);
  diceHolder->SetActive(false);
  diceButton->Owner().SetActive(false);
  // While the way back into the game is shown, it keeps the place of the name.
  playerName->Owner().SetActive(!autoPlay->Owner().IsActiveSelf());
}

// --- Turns ---

void PlayerHandler::StartTurn(float timeLeft, float totalTime, bool enableDice) {
  SetLit(true);
  for (int i = 0; i < form_.numDices; ++i) dices_[size_t(i)]->WhiteOut();
  // A local game has no clock, and neither has a turn without time left.
  if (timeLeft > 0 && GetTable().gameConfiguration->isRemoteGame) {
    timer->StartTimer(timeLeft, totalTime);
  }
  ToggleDiceButton(enableDice);
  // Comes after the button, because the arrow takes room from the held dice. Without values it
  // shows the name instead.
  UpdateDiceHolder();
}

void PlayerHandler::EndTurn() {
  limitExceeded_ = false;
  ToggleDiceButton(false);
  timer->EndTimer();
  spinner->SetActive(false);
  // Otherwise a pending step could show the spinner or report the roll after the turn is over.
  rollAnimation_.Kill();
  for (int i = 0; i < form_.numDices; ++i) {
    dices_[size_t(i)]->Stop();
    dices_[size_t(i)]->GrayOut();
  }
  ShowNameOrAuto();
  SetLit(false);
}

void PlayerHandler::DeActivateDice() { ToggleDiceButton(false); }

void PlayerHandler::ToggleDiceButton(bool enabled) {
  diceButton->SetEnabled(enabled);
  pointer->SetActive(enabled);
  glow->Owner().SetActive(enabled);
  // Reads whether the button is enabled, so it has to follow SetEnabled.
  if (diceHolder->IsActiveSelf()) ArrangeHeldDice();
  // The old nod ends before the arrow goes back to its start; a running one would move it off
  // again.
  nod_.Kill();
  Object& arrow = pointer->Child(0);
  arrow.SetLocalPosition({});
  if (!enabled) return;
  // Swings between 0 and 9 towards the dice, 0.35 seconds each way, until it is killed.
  nod_ = MoveLocalX(arrow, form_.mirrored ? -9 : 9, 0.35f);
  nod_.SetEase(Ease::kInOutSine).SetLoops(-1, Loop::kYoyo);
}

void PlayerHandler::ShowNameOrAuto() {
  diceHolder->SetActive(false);
  const rules::PlayerData* player = Player();
  // The way back is for a player whose moves are being made by the bot while the game is still on
  // for them. A free seat counts as not played.
  ShowPlayed(player && player->playerType == rules::PlayerType::SelfBot && !player->IsGameOver());
}

void PlayerHandler::ShowPlayed(bool played) {
  // Set first, because both TakesGifts and Arrange read it.
  form_.played = played;
  if (played) {
    autoPlay->EnabledMode();
  } else {
    autoPlay->Hide();
  }
  playerName->Owner().SetActive(!played);
  giftWrap->SetActive(TakesGifts());
  Arrange();
}

void PlayerHandler::OnTimeUp() {
  // No roll can be started by a tap once the time is up, even before the engine reacts.
  ToggleDiceButton(false);
  Table& table = GetTable();
  if (table.gameState != rules::GameState::InActive) table.gameEngine->TimeUp(index_);
}

void PlayerHandler::TurnAutoOff() {
  Table& table = GetTable();
  // When the whole table is asked for, its answer gives the seat back.
  if (table.gameState == rules::GameState::Active) table.Send("CH");
  // Asking changes nothing yet; the name comes back with TurnAutoOffAck.
  autoPlay->WaitMode();
}

void PlayerHandler::TurnAutoOffAck() { ShowPlayed(false); }

// --- Dice ---

void PlayerHandler::DiceClicked() {
  Table& table = GetTable();
  if (table.gameState == rules::GameState::InActive || !diceButton->IsEnabled()) return;
  // Disabled before the engine is asked, so a second tap stops at the check above.
  ToggleDiceButton(false);
  // The engine may return no values yet. The dice then roll without a number until DiceResult
  // brings it.
  RollDice(table.gameEngine->DiceClicked(index_, form_.numDices), form_.numDices);
  PlaySound("dice_roll");
}

void PlayerHandler::RollDice(std::span<const int> diceResult, int numDices) {
  float duration = 0;
  for (size_t i = 0; i < size_t(std::clamp(numDices, 1, form_.numDices)); ++i) {
    // A missing value is passed as 0. The time of the last die rolled is the one waited for below.
    duration = dices_[i]->RollDice(i < diceResult.size() ? diceResult[i] : 0);
  }
  // The player does not pay for the roll; OnDiceResult lets the clock go on.
  timer->PauseTimer();
  rollAnimation_.Kill();
  rollAnimation_ = Sequence();
  rollAnimation_.SetOwner(*this);
  // When the dice have rolled out and there is still no number, the spinner shows the wait.
  rollAnimation_.Wait(duration).Call([this] { spinner->SetActive(!dice1->HasValidEndNum()); });
}

void PlayerHandler::DiceResult(std::span<const int> diceResult, int numDices) {
  spinner->SetActive(false);
  // The first die ends the roll, so it comes last.
  for (size_t i = std::min(diceResult.size(), size_t(std::clamp(numDices, 1, form_.numDices)));
       i--;) {
    // With two values i is 1 and then 0; with none the loop does not start.
    dices_[i]->SetDice(diceResult[i]);
  }
}

void PlayerHandler::OnDiceResult() {
  // Time to read a roll that nobody has to act on; the next one may follow at once.
  constexpr float kRead = 0.45f;
  if (GetTable().gameState == rules::GameState::InActive) return;
  UpdateDiceHolder();
  auto complete = [this] {
    Table& table = GetTable();
    // Checked again, because this may run after the pause below, and the game can have stopped
    // meanwhile.
    if (table.gameState == rules::GameState::InActive) return;
    // The clock goes on before the time left is read for the engine.
    timer->ResumeTimer();
    table.gameEngine->RollComplete(index_, form_.numDices, timer->GetTimeLeft());
  };
  rollAnimation_.Kill();
  rules::PlayerData* player = Player();
  // One's own roll with a move to make is reported at once. A roll without moves, or one by
  // somebody else, waits 0.45 seconds first.
  if (player && player->IsSelf() && GetTable().gameEngine->HasMoves(*player)) return complete();
  rollAnimation_ = Sequence();
  rollAnimation_.SetOwner(*this);
  rollAnimation_.Wait(kRead).Call(complete);
}

void PlayerHandler::UndoRoll(int numDices) {
  rollAnimation_.Kill();
  spinner->SetActive(false);
  ShowNameOrAuto();  // nothing is in hand until the new roll
  if (numDices > 1) {
    dice2->SetDice(0);  // its number goes at once
    // The second die just goes blank; the end of the first one's animation starts the new roll for
    // both.
    UndoDie(*dice2, {});
  }
  UndoDie(*dice1, [this, numDices] {
    // No values are given, so this roll waits for DiceResult.
    RollDice({}, numDices);
    PlaySound("dice_roll");
  });
}

void PlayerHandler::UndoDie(Dice& die, std::function<void()> blank) {
  die.SetDiceState(DiceState::Undoing);
  die.SetDice(0);
  // Half a turn and back take 0.55 seconds, and the blank die rests for 0.35 more, so the callback
  // comes after 0.9 seconds.
  Sequence back;
  back.SetOwner(die);
  back.Append(RotateTo(die.Owner(), 180, 0.3f).SetEase(Ease::kInQuad));
  back.Append(RotateTo(die.Owner(), 0, 0.25f).SetEase(Ease::kOutQuad));
  back.Call([&die] { die.SetBlankDice(); });
  back.Wait(0.35f);
  // Unless the next turn has begun meanwhile.
  if (blank) {
    back.Call([&die, blank = std::move(blank)] {
      if (die.IsUndoing()) blank();
    });
  }
}

void PlayerHandler::GrayOutDice(int num) {
  for (int i = 0; i < form_.numDices; ++i) {
    if (!dices_[size_t(i)]->IsNonGrayNShowing(num)) continue;
    dices_[size_t(i)]->GrayOut();
    // One value used greys one die: after a double 4 the other 4 stays bright.
    break;
  }
  UpdateDiceHolder();
}

// The values of the turn that are still to be used. In Vesko the dice themselves show them.
void PlayerHandler::UpdateDiceHolder() {
  const rules::PlayerData* player = Player();
  // A seat with two dice needs no holder, and a free seat has no values.
  if (form_.numDices == 2 || !player) return;
  const std::vector<int>& values = player->rolledDices;
  if (values.empty()) return ShowNameOrAuto();
  autoPlay->Hide();
  playerName->Owner().SetActive(false);
  diceHolder->SetActive(true);
  // Once there have been more values than slots, the counted form stays until EndTurn, even when
  // few are left, so the picture does not jump between the two.
  limitExceeded_ |= values.size() > heldDice.size();
  size_t used = 0;
  if (limitExceeded_) {
    // One slot for each value present: 6, 6, 2, 6 becomes a 2 with the count 1 and a 6 with the
    // count 3. This takes six slots at most.
    for (int value = 1; value <= 6; ++value) {
      int count = int(std::ranges::count(values, value));
      if (count) ShowHeldDice(used++, value, count);
    }
  } else {
    for (int value : values) ShowHeldDice(used++, value, 0);
  }
  // Slots left over are hidden before the arranging, which counts the active ones.
  for (size_t i = 0; i < heldDice.size(); ++i) heldDice[i]->Owner().SetActive(i < used);
  ArrangeHeldDice();
}

// As large as the room allows, above the arrow if there is one.
void PlayerHandler::ArrangeHeldDice() {
  constexpr float kLargest = 60;
  int count = int(std::ranges::count_if(
      heldDice, [](const Ref<Image>& die) { return die->Owner().IsActiveSelf(); }));
  Grid& grid = *diceHolder->GetInChildren<Grid>();
  Vec2 room = diceHolder->Size();
  if (diceButton->IsEnabled()) room.y -= pointer->Size().y - 4;
  grid.Owner().SetSize(room);
  grid.cell = {};
  // Tries each number of columns and keeps the one with the largest dice. Two dice in a room of
  // 130 by 60 with a gap of 5 get 27.5 in one column but 60 in two, so two wins.
  for (int columns = 1; columns <= count; ++columns) {
    // Rounded up: five dice in two columns need three rows.
    int rows = (count + columns - 1) / columns;
    float size = std::min({kLargest, (room.x - grid.gap * float(columns - 1)) / float(columns),
                           (room.y - grid.gap * float(rows - 1)) / float(rows)});
    // On a tie the later try wins, which is the one with more columns.
    if (size < grid.cell.x) continue;
    grid.columns = columns;
    grid.cell = {size, size};
  }
  grid.Owner().RequestLayout();
}

void PlayerHandler::ShowHeldDice(size_t slot, int value, int count) {
  heldDice[slot]->SetSprite(dice1->Face(value));
  Object& counter = heldDice[slot]->Owner().Child(0);
  // A count of 0 stands for a single die without a counter.
  counter.SetActive(count > 0);
  counter.Get<Label>()->SetText(std::to_string(count));
}

// --- Other players ---

void PlayerHandler::ShowGift(const Sprite& gift) {
  lastGift->SetSprite(gift);
  // An empty sprite takes the gift away.
  lastGift->Owner().SetActive(bool(gift));
}

void PlayerHandler::OpenProfile() {
  Table& table = GetTable();
  const rules::PlayerData* player = Player();
  if (!player) return;
  if (!table.gameConfiguration->isRemoteGame) {
    // In a local game a tap on a seat asks to remove its player instead, as long as that player is
    // still in the game.
    if (!player->IsGameOver()) table.AskToRemove(index_);
    return;
  }
  Click();
  // The open card fills itself when the statistics arrive.
  auto ask = [self = Ref<PlayerHandler>(this), wanted = wire::GetPlayerStat{.index = index_}] {
    self->GetTable().Send("PS", wanted);
  };
  const rules::PlayerStat* known = table.gameData->GetPlayerStat(index_);
  if (!known) return modals::OpenProfileModal(ask);
  modals::OpenProfileModal(CardOf(*known, player));
  // They may have spent or won something since.
  ask();
}

void PlayerHandler::OpenGiftsModal() { modals::OpenGiftModal(index_); }

// --- Place ---

void PlayerHandler::SetSize(Vec2 size) {
  // Arranging touches the whole seat, so it is skipped when nothing has changed. SetLit does the
  // same.
  if (form_.size == size) return;
  form_.size = size;
  Arrange();
}

void PlayerHandler::SetLit(bool lit) {
  if (form_.lit == lit) return;
  form_.lit = lit;
  Arrange();
}

void PlayerHandler::ColourRing() {
  ring->SetColor(NamedColor(hurry_.IsActive() ? "red_light"
                            : form_.lit       ? "gold_light"
                                              : kSeatColors[index_]));
}

void PlayerHandler::ShowHurry(bool hurries) {
  hurry_.Kill();
  // A killed swing leaves the picture at whatever size it had reached.
  photo->SetScale(1);
  if (hurries) {
    hurry_ = ScaleTo(*photo, 1.07f, 0.25f).SetEase(Ease::kInOutSine).SetLoops(-1, Loop::kYoyo);
  }
  // The colour depends on whether hurry_ is running, so it is chosen after the change.
  ColourRing();
}

std::vector<Object*> PlayerHandler::ShownButtons() const {
  std::vector<Object*> shown;
  // The order here is the order in the row, and the three match the three button places of the
  // layout.
  for (Object* button : {giftWrap.get(), &talk->Chat(), &talk->Voice()}) {
    if (button->IsActiveSelf()) shown.push_back(button);
  }
  return shown;
}

void PlayerHandler::Arrange() {
  Owner().SetSize(form_.size);
  plate->SetSprite(SeatSprite("plate", index_, form_.lit ? "_on" : ""));
  std::vector<Object*> shown = ShownButtons();
  // The layout needs the number of buttons, so they are counted before ArrangeSeat is called.
  form_.buttons = int(shown.size());
  buttons->SetAlpha(form_.lit ? 0 : 1);
  // A group that is merely transparent would still catch taps meant for the dice.
  buttons->takesTouches = !form_.lit;
  ColourRing();
  SeatPlaces places = ArrangeSeat(form_);
  Place(*photo, places.photo);
  Place(playerColor->Owner(), places.mark);
  // On the photo the name keeps 6 free at both ends of its plate.
  float inPlate = places.nameOnPhoto ? 6 : 0;
  Place(playerName->Owner(),
        {places.name.min + Vec2{inPlate, 0}, places.name.size - Vec2{inPlate * 2, 0}});
  namePlate->Owner().SetActive(places.nameOnPhoto && !form_.played);
  Place(namePlate->Owner(), places.name);
  Place(tray->Owner(), places.tray);
  // The way back takes the place of the dice, too.
  bool showsDice = form_.lit || !form_.played;
  // The tray belongs to a waiting seat; the lit one shows its dice without it.
  tray->Owner().SetActive(!form_.lit && showsDice);
  Place(diceButton->Owner(), places.tray);
  for (size_t i = 0; i < 2; ++i) {
    // Its layout is 100 wide, so that it can be thrown at any size.
    Object& die = dices_[i]->Owner();
    Place(die, {places.dice[i].Centre() - Vec2{50, 50}, {100, 100}});
    // A place 80 wide gives a scale of 0.8. A die that gives way is scaled to 0 and stays active.
    die.SetScale(showsDice ? places.dice[i].size.x / 100 : 0);
  }
  Place(autoPlay->Owner(), places.back);
  // The shield or the medal has the outer corner, the last gift the inner one.
  PlaceInCorner(teamHandler->Owner(), form_.size.x, form_.mirrored, {4, 12});
  teamHandler->PlaceDiceShare(form_.mirrored);
  // Medal and gift are measured against the photo, the shield above against the whole seat.
  PlaceInCorner(rankImage->Owner(), places.photo.size.x, form_.mirrored, {6, 6});
  PlaceInCorner(lastGift->Owner(), places.photo.size.x, !form_.mirrored, {14, 16});
  Place(*spinner, {places.dice[0].Centre() - Vec2{27, 27}, {54, 54}});
  Place(*diceHolder, places.holder);
  Place(*pointer, places.pointer);
  // It points at the dice.
  pointer->Child(0).SetScale({form_.mirrored ? -1.f : 1.f, 1});
  for (size_t i = 0; i < shown.size(); ++i) {
    // On the lit seat the layout has no places for the buttons, so they stay where they were.
    if (!form_.lit) Place(*shown[i], places.buttons[i]);
  }
}

}  // namespace game
