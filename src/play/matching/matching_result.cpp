/*
 * Turns the server's end of a game into the result screen. ShowGameEnd joins ranks and points to
 * the players, fills a seat for each and keeps the first as own_, on which the banner, the vault,
 * the event streak and the ad offer all depend. Prizes then fly from the gold stack to the seats
 * and are counted up as the coins land. In an event, points and the streak take the place of
 * coins, vault and sharing. ShowReward later reuses the player's own seat for a reward.
 */
#include "play/matching/matching_result.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "foundation/asset_manager.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"
#include "play/board/seat_look.h"
#include "table/game_manager.h"
#include "table/game_results.h"
#include "table/game_stats.h"
#include "wire/economy/vault_config.h"

namespace game {
namespace {

const Components<MatchingResult> components;

constexpr int kCoins = 10;
// In events no vault slides in above, and the streak wants its place below.
constexpr float kEventRise = 96;

}  // namespace

void MatchingResult::ShowGameEnd(const rules::GameConfiguration& game, const wire::GameEnd& end,
                                 const std::vector<ResultPlayer>& players,
                                 const std::string& bundleID, int vaultCoins) {
  // Without a first player there is nobody to take for own_, so the screen stays as it is.
  if (players.empty()) return;
  game_ = game;
  end_ = end;
  Owner().SetActive(true);
  for (auto& seat : others) seat->Owner().SetActive(false);
  // One seat is the player's own, so there is room for one more than `others` holds; further
  // players are left out.
  for (size_t i = 0; i < players.size() && i <= others.size(); ++i) {
    ResultPlayer player = players[i];
    // Ranks and points are looked up by the player's index in the game, not by the place in this
    // list.
    player.rank = BySeat(end.ranks, player.index);
    // In a draw nobody counts as a winner, even with rank 1.
    player.hasWon = player.rank == 1 && !end.draw;
    player.clubPoints = BySeat(end.clubPoints, player.index);
    player.eventPoints = BySeat(end.lbPoints, player.index);
    ShowSeat(i == 0 ? *self : *others[i - 1], player);
    if (i == 0) own_ = player;
  }

  bool won = own_.hasWon;
  // A second place counts as paid only where the game has a prize for it. It gets happy pawns and
  // no ad offer, but neither the gold ribbon nor confetti.
  bool isSecondPaid = own_.rank == 2 && game.WinAmount(2) > 0;
  message->SetTag(end.gameEndMessage);
  gameEndBanner->SetSprite(won ? "Sprites/ui/ribbon_gold" : "Sprites/ui/ribbon_violet");
  for (auto& pawn : {leftPawn, rightPawn}) {
    pawn->SetSprite(SeatSprite("pawn", own_.index, won || isSecondPaid ? "_joy" : "_sad"));
  }
  PlaySound("cheer");
  if (won) confetti->Play();
  // Needs own_ from the loop above, because only the winner's vault fills.
  ShowVaultAnimation(vaultCoins);
  FetchAmmoIcon(bundleID);

  bool isEvent = !game.lbEventId.empty();
  lobbyName->SetTag(isEvent ? "EVENTS" : "LOBBY");
  lobbyIcon->SetSprite(isEvent ? "Sprites/ui/trophy" : "Sprites/ui/home");
  rewardInfo->Owner().SetActive(false);
  people->SetLocalPosition({0, isEvent ? kEventRise : 0});
  shareBtn->SetActive(!isEvent);
  streak->Owner().SetActive(isEvent);
  if (isEvent) ShowEventResult();
  // Comes after the seats are filled, since ShowSeat switches the prize row on and the offer may
  // hide it again.
  adOffer->Offer(own_.rank > 1 && !isSecondPaid, end, game.roomCost);
  // What can be won back stands in the place of nothing won.
  if (adOffer->IsOffered() && !isEvent) self->contri->SetActive(false);
}

void MatchingResult::ShowSeat(ResultSeat& seat, const ResultPlayer& player) {
  seat.Show(player);
  bool isEvent = !game_.lbEventId.empty();
  const UserData& user = CurrentUser();
  bool hasClub = user.clubData && !user.clubData->clubCode.empty();
  bool hasSpecialEvent = !user.activeSpecialEvents.empty();
  // Club points of a private game show only while a special event is active.
  bool showClub = hasClub && player.clubPoints != 0 &&
                  (hasSpecialEvent || game_.gameMode != wire::GameMode::Private);
  seat.ShowExtras(player.clubPoints, showClub && !isEvent, player.ammo,
                  hasSpecialEvent && !isEvent && player.ammo > 0);
  // A free game has no prize row, unless it is an event or there are gems to recover.
  seat.contri->SetActive(isEvent || game_.roomCost > 0 || end_.recoveryGems > 0);
  if (isEvent) {
    seat.icon->SetSprite("Sprites/competitions/kind_win");
    return seat.ShowPoints(player.eventPoints);
  }
  seat.icon->SetSprite("Sprites/currency/coin_pile");
  FlyPrize(seat, int(game_.WinAmount(player.rank)));
}

void MatchingResult::FlyPrize(ResultSeat& seat, int amount, wire::GameCurrencyType type) {
  if (amount <= 0) return;
  // Gems travel as a single icon that carries the whole amount; gold is split over ten.
  int icons = type == wire::GameCurrencyType::Gem ? 1 : kCoins;
  CurrencyFlight{.type = type,
                 .from = goldStack,
                 .to = seat.icon->Owner(),
                 .layer = Owner(),
                 .icons = icons,
                 .way = CurrencyFlight::Way::kStream,
                 .clinkEvery = 0,
                 .landed =
                     [value = seat.value, share = amount / icons, rest = amount % icons](int left) {
                       if (value) value->UpdateNum(share + (left == 0 ? rest : 0));
                     }}
      .Start();
}

void MatchingResult::FetchAmmoIcon(const std::string& bundleID) {
  if (bundleID.empty()) return;
  // The bundle may come later or not at all. Until then, and when it lacks the icon, the seats
  // keep the picture they have.
  The<AssetManager>().GetSpecialEventMaterials(
      bundleID, {*this, [this](const AssetManager::BundlePointer& bundle) {
                   Sprite icon = bundle ? bundle->FindSprite("secondary_ammo_icon") : Sprite();
                   if (!icon) return;
                   self->ammoIcon->SetSprite(icon);
                   for (auto& seat : others) seat->ammoIcon->SetSprite(icon);
                 }});
}

void MatchingResult::ShowEventResult() {
  const UserData& user = CurrentUser();
  wire::List<int32_t> points = user.lbEventInfo ? user.lbEventInfo->streakPoint : wire::List<int>();
  streak->SetStreakPoints(points, game_.winType);
  // Keeps the step within the bar, so a streak of 5 is paid like the third step.
  int steps = std::min(user.lbEventStreak, LbEventStreak::kSteps);
  int extra = StreakStepValue(points, steps);
  std::string info = Localized("LBE_DEFAULT_SUBINFO");
  // Only a streak that has just grown is played as a gain. A draw leaves it as it stands, and all
  // else shows as lost.
  if (steps >= 1 && !end_.draw && !user.lbEventStreakLost) {
    // The bonus is held back until its label arrives. With 30 points of which 10 are bonus, the
    // seat shows 20 first and 30 when the flight ends.
    self->ShowPoints(own_.eventPoints - extra);
    streak->Fill(user.lbEventStreak, extra, self->valueText->Owner(),
                 [this] { self->ShowPoints(own_.eventPoints); });
  } else if (end_.draw) {
    info = Localized("LBE_DRAW_SUBINFO");
    streak->SetFilled(steps, false);
  } else {
    // With no streak to lose, the default text stays.
    if (steps >= 1) info = Localized("LBE_LOSE_SUBINFO", "X", std::to_string(extra));
    streak->SetLost(steps, false);
  }
  sub_msg->SetText(info);
}

bool MatchingResult::CanFillVault(int vaultCoins, int capacity) const {
  // A vault that is exactly full still passes and can be shown; one above its capacity does not.
  return game_.roomCost > 0 && capacity > 0 && vaultCoins <= capacity && own_.rank == 1 &&
         game_.lbEventId.empty();
}

void MatchingResult::ShowVaultAnimation(int vaultCoins) {
  int capacity = VaultCapacity(CurrentUser());
  // Switched off first, so that a meter from the last game doesn't stay when this one fills
  // nothing.
  vaultMeter->Owner().SetActive(false);
  if (CanFillVault(vaultCoins, capacity)) {
    int percent = The<ConfigManager>().GetVaultConfig().rewardPercent;
    vaultMeter->Fill(vaultCoins, capacity, percent, *goldStack);
  }
}

void MatchingResult::ShowReward(bool isGems, int amount, int gemsBefore) {
  othersRow->SetActive(false);
  shareBtn->SetActive(false);
  rewardInfo->Owner().SetActive(true);
  rewardInfo->SetText(Localized(isGems ? "GAME_END_REWARD_GEMS" : "GAME_END_REWARD_COINS", "100",
                                NumberFormatter::ToSimpleK(amount)));
  // The row may be hidden, either for the ad offer or because the game was free.
  self->contri->SetActive(true);
  self->icon->SetSprite(isGems ? "Sprites/currency/gem_pile" : "Sprites/currency/coin_pile");
  // Gems count up from what the player had, gold from zero. The flight below adds the amount, so
  // the number has to be set before it starts.
  self->value->SetNum(isGems ? gemsBefore : 0);
  FlyPrize(*self, amount, isGems ? wire::GameCurrencyType::Gem : wire::GameCurrencyType::Gold);
  if (!isGems) PlaySound("cheer");
}

void MatchingResult::OnLobbyBtn() {
  Click();
  The<GameManager>().MoveToLobby();
}

}  // namespace game
