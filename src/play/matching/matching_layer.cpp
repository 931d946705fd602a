/*
 * Runs the wait for a game from the empty seats to the result. InitScreen stores the game, on
 * which the choice of seats, the pools and the pictures depend, so it comes before players are
 * added. AddPlayer and RemovePlayer go through Seating, which turns a player's index into a seat
 * on this screen. The arrival that fills the table starts the flight of the bets, or the event
 * hint, and a timer that takes the wait away. That timer is shared through hiding_, and whatever
 * brings the wait back or shows the result cancels it first.
 */
#include "play/matching/matching_layer.h"

#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/widgets/currency_flight.h"
#include "foundation/yr_time.h"
#include "services/ads_manager.h"
#include "table/game_manager.h"
#include "wire/table/game_name.h"

namespace game {
namespace {

const Components<MatchingLayer> components;

constexpr int kCoins = 10;  // of one flight
constexpr float kFlightSeconds = 3.5f;
constexpr float kEventHintSeconds = 5;
constexpr Vec2 kThirdOfThree{56, -59};  // from its usual place

const char* BoardSprite(wire::GameType type) {
  switch (type) {
    case wire::GameType::Vesko:
      return "Sprites/table/vesko_board";
    case wire::GameType::SnakeAndLadder:
      return "Sprites/table/snake_board";
    default:
      return "Sprites/table/ludo_board";
  }
}

const char* WinTypeTag(wire::WinType type) {
  return type == wire::WinType::Kill ? "KILL" : type == wire::WinType::Goal ? "GOAL" : "WIN";
}

const char* TrophySprite(wire::WinType type) {
  return type == wire::WinType::Kill   ? "Sprites/competitions/kind_kill"
         : type == wire::WinType::Goal ? "Sprites/competitions/kind_goal"
                                       : "Sprites/competitions/kind_win";
}

}  // namespace

void MatchingLayer::OnCreated() {
  // Read before InitScreen first moves this seat.
  thirdSeatRest_ = players[2]->Owner().LocalPosition();
  result->Owner().SetActive(false);
  teamupContainer->Owner().SetActive(false);
  matchContainer->SetActive(false);
  gameInfo->Owner().SetActive(false);
}

void MatchingLayer::OnEnabled() { The<AdsManager>().DestroyBanner(); }

void MatchingLayer::InitScreen(const rules::GameConfiguration& game, int selfIndex,
                               bool playSound) {
  // Seats(), Wait() and ShowGameKind() all read game_, so it has to be set before them.
  game_ = game;
  seating_.Reset(game.PlayerCount(), selfIndex, game.IsTeamup());
  // The result tells how the vault has filled, and the game may be credited before it is shown.
  vaultCoins_ = CurrentUser().vaultCoins;
  Wait();
  result->Owner().SetActive(false);
  ExitTeamInvite();
  if (playSound) audioLoopSource->Play();
  ShowGameKind();

  bool isEvent = !game.lbEventId.empty();
  for (auto& seat : players) seat->Owner().SetActive(false);
  for (auto& seat : duel) seat->Owner().SetActive(false);
  for (int seat = 0; seat < int(Seats().size()); ++seat) {
    // Not every seat is used in every game, so all were switched off above and only the usable
    // ones come back.
    if (!seating_.CanShow(seat)) continue;
    Seats()[seat]->Owner().SetActive(true);
    Seats()[seat]->Search(game.roomCost, !isEvent && game.roomCost > 0);
  }
  // Counted from the stored place, not the present one, so that several games for three in a row
  // don't push the seat further each time.
  players[2]->Owner().SetLocalPosition(thirdSeatRest_ +
                                       (game.PlayerCount() == 3 ? kThirdOfThree : Vec2()));

  goldStack->SetActive(!isEvent && game.roomCost > 0);
  lbEventPool->SetActive(isEvent);
  eventType->SetTag(WinTypeTag(game.winType));
  eventTrophy->SetSprite(TrophySprite(game.winType));
}

// Also undoes a pool animation that has begun: the coins in flight are removed, and each seat
// shows its full bet again after being counted down.
void MatchingLayer::Wait() {
  CancelAfter(hiding_);
  wait->SetActive(true);
  flights->DestroyChildren();
  for (auto& seat : Seats()) seat->value->SetNum(game_.roomCost);
  pool->SetActive(false);
  secondPool->SetActive(false);
  cancelBtn->Owner().SetActive(game_.gameMode != wire::GameMode::Teamup);
  cancelBtn->SetInteractable(true);
}

void MatchingLayer::InitForTeamup(const std::string& teamCode, wire::RoomType roomType) {
  CancelAfter(hiding_);
  // Only the mode and the room type change here; the bet and the rest stay as the last InitScreen
  // left them.
  game_.gameMode = wire::GameMode::Teamup;
  game_.roomType = roomType;
  wait->SetActive(true);
  result->Owner().SetActive(false);
  matchContainer->SetActive(false);
  cancelBtn->Owner().SetActive(false);
  audioLoopSource->Stop();
  ShowGameKind();
  teamupContainer->Initialize(teamCode);
}

void MatchingLayer::ExitTeamInvite() {
  matchContainer->SetActive(true);
  if (teamupContainer->Owner().IsActive()) teamupContainer->OnExit();
}

void MatchingLayer::ShowGameKind() {
  modeName->SetTag(wire::GameNameTag(game_.gameType, game_.roomType));
  board->SetSprite(BoardSprite(game_.gameType));
  // The number of players goes first: a game for two shows the pair of pawns whatever its mode.
  bool duel = game_.PlayerCount() == 2;
  pawns2->SetActive(duel);
  pawnsTeam->SetActive(!duel && game_.IsTeamup());
  pawns4->SetActive(!duel && !game_.IsTeamup());
}

void MatchingLayer::AddPlayer(int index, const std::string& name, const std::string& avatarId,
                              const std::string& profilePicURL, bool animate) {
  // Compared with the count after seating, this tells a new arrival from a player who is announced
  // again. The latter only gets name and picture refreshed, without a sound or a second start of
  // the full table.
  int before = seating_.Seated();
  int seat = seating_.GetSeatFor(index);
  if (seat < 0) return;
  seated_[seat] = {name, avatarId, profilePicURL};
  Seats()[seat]->SetPlayerInfo(index, name, avatarId, profilePicURL);
  if (!animate || seating_.Seated() == before) return;
  // The first to sit down makes no sound, as nobody has been matched yet.
  if (before > 0) PlaySound("matched");
  if (seating_.Seated() == game_.PlayerCount()) OnTableFull();
}

void MatchingLayer::RemovePlayer(int index) {
  int seat = seating_.Leave(index);
  if (seat < 0) return;
  Seats()[seat]->Search(game_.roomCost, game_.lbEventId.empty() && game_.roomCost > 0);
  // The leaver is already out of the count, so adding one gives the count before. In a game for
  // four, going from 3 to 2 stops here, while going from 4 to 3 returns to waiting.
  if (seating_.Seated() + 1 < game_.PlayerCount()) return;
  // The game would have begun at any moment.
  audioLoopSource->Play();
  Wait();
}

void MatchingLayer::OnTableFull() {
  audioLoopSource->Stop();
  cancelBtn->Owner().SetActive(false);
  // An event game has no bets to fly, so it hides the wait after one second and may then explain
  // how points are won.
  if (game_.lbEventId.empty()) return ShowGoldPoolAnimation();
  HideScreenAfter(1, [this] {
    const auto& event = CurrentUser().lbEventInfo;
    // With a play duration of 60 or less the hint is left out.
    if (event && event->time && event->time->playDuration > 60) ShowQuickAnimation(game_.winType);
  });
}

void MatchingLayer::ShowGoldPoolAnimation() {
  // Set before the check of the bet, so that a free game also leaves the waiting screen.
  HideScreenAfter(kFlightSeconds, {});
  int bet = game_.roomCost;
  if (bet == 0) return;
  ShowPool(0, 0);
  int last = game_.PlayerCount() - 1;
  for (int seat = 0; seat <= last; ++seat) {
    MatchingSeat& from = *Seats()[seat];
    // With a second pool, the last seat's bet goes there and the others go to the first. Four bets
    // of 5,000 make 15,000 and 5,000. ShowPool must have run, since it decides whether the second
    // pool is there.
    bool isForSecond = seat == last && secondPool->IsActiveSelf();
    CurrencyFlight{.from = from.goldIcon,
                   .to = goldStack,
                   .layer = flights,
                   .icons = kCoins,
                   .way = CurrencyFlight::Way::kStream,
                   .clinkEvery = 0,
                   .landed =
                       [this, value = from.value, total = isForSecond ? poolRank2 : poolRank1,
                        share = bet / kCoins, rest = bet % kCoins](int left) {
                         // The last coin carries what the division leaves over, so the sums come
                         // out exact. A bet of 5,025 lands as nine times 502 and once 507.
                         int coins = share + (left == 0 ? rest : 0);
                         value->UpdateNum(-coins);
                         total->UpdateNum(coins);
                         WobblePool();
                       }}
        .Start();
  }
}

void MatchingLayer::ShowPool(int rank1, int rank2) {
  pool->SetActive(true);
  // Only single players at a table of three or more play for a second prize; two players and teams
  // have one pool.
  secondPool->SetActive(game_.PlayerCount() > 2 && !game_.IsTeamup());
  poolRank1->SetNum(rank1);
  poolRank2->SetNum(rank2);
}

void MatchingLayer::WobblePool() {
  Sequence()
      .Append(ScaleTo(*goldStack, 1.05f, 0.05f).SetEase(Ease::kInBounce))
      .Append(ScaleTo(*goldStack, 1, 0.05f));
}

void MatchingLayer::HideScreenAfter(float seconds, std::function<void()> then) {
  // One timer at a time: an older one would hide a wait that has since begun anew, or run its
  // follow-up twice.
  CancelAfter(hiding_);
  hiding_ = After(seconds, [this, then = std::move(then)] {
    wait->SetActive(false);
    if (then) then();
  });
}

void MatchingLayer::ShowQuickAnimation(wire::WinType winType) {
  bool isWin = winType == wire::WinType::Win;
  std::string type = Localized(WinTypeTag(winType));
  gameInfo->Show(isWin                            ? "WIN_EVENT"
                 : winType == wire::WinType::Kill ? "KILL_EVENT"
                                                  : "GOAL_EVENT",
                 isWin ? "LBE_WIN_GAME" : Localized("LBE_WIN_INFO", "TYPE", type),
                 kEventHintSeconds);
}

void MatchingLayer::ToggleEventTimer(bool enable) {
  if (!enable) return gameInfo->Hide();
  // The notice belongs to this screen, so the screen has to be active to show it. The wait is then
  // switched off, or it would cover the board in the middle of a game.
  if (!Owner().IsActiveSelf()) {
    Owner().SetActive(true);
    wait->SetActive(false);
  }
  const auto& event = CurrentUser().lbEventInfo;
  // Without event data the notice shows a time of zero.
  int left = event && event->time ? int(event->time->playDuration) : 0;
  // The clock goes on above the board.
  gameInfo->Show("EVENT_END",
                 Localized("EVENT_ABOUT_END") + " " + YRTime::FormatTime(left, 2, false),
                 kEventHintSeconds);
}

void MatchingLayer::ShowGameEnd(const wire::GameEnd& end, const std::array<int, 4>& ammoCount,
                                const std::string& bundleID) {
  // The result may come while the hide timer still runs, and its follow-up could open the event
  // hint over the result.
  CancelAfter(hiding_);
  gameInfo->Owner().SetActive(false);
  wait->SetActive(false);
  std::vector<ResultPlayer> all;
  // The order of the list matters: MatchingResult takes its first entry for the player's own place
  // and puts the others beside it. Empty seats are skipped, so the list has no gaps.
  for (int seat = 0; seat < Seating::kSeats; ++seat) {
    int index = seating_.PlayerAt(seat);
    if (index < 0) continue;
    const Player& player = seated_[seat];
    // Ammo is looked up by the player's index, while name and pictures are kept by seat.
    all.push_back({.index = index,
                   .name = player.name,
                   .avatarId = player.avatarId,
                   .profilePicURL = player.profilePicURL,
                   .ammo = size_t(index) < ammoCount.size() ? ammoCount[index] : 0});
  }
  result->ShowGameEnd(game_, end, all, bundleID, vaultCoins_);
}

void MatchingLayer::OnCancelled() {
  Click();
  The<GameManager>().CancelMatch();
  // Prevents a second cancel; Wait() makes the button usable again.
  cancelBtn->SetInteractable(false);
}

}  // namespace game
