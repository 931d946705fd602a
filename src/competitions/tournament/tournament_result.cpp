/*
 * Shows the end of a tournament: heading and pawns, the lines of the four seats, the chest and,
 * some seconds later, the buttons. SetWinner fills the places and ShowReward the chest, in either
 * order; chestRewards_ is null until there is a reward, and both the chest's visibility and the
 * collect button go by it. A winner collects through OpenChestBox, which ends by hiding the
 * bracket screen around the result, while others leave by the lobby button. ShowChest and TopPrize
 * also serve the bracket itself.
 */
#include "competitions/tournament/tournament_result.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/ready_dices.h"
#include "account/user_manager.h"
#include "economy/modals.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/asset_manager.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "play/board/seat_look.h"
#include "services/ads_manager.h"
#include "table/game_manager.h"
#include "table/game_stats.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/chest.h"
#include "wire/economy/vault_config.h"

namespace game {
namespace {

const Components<TournamentResultRow, TournamentResult> components;

constexpr float kButtonsAfter = 4, kButtonsAfterWatching = 6;
constexpr float kVaultAfter = 6;
constexpr float kVaultSlide = 230;

void ShowChestPicture(Image& image, const std::string& name) {
  The<AssetManager>().GetChest({image, [&image, name](const AssetManager::BundlePointer& bundle) {
                                  Sprite picture =
                                      bundle ? bundle->FindSprite("chest_close_" + name) : Sprite();
                                  // Without the bundle or the picture in it, the image keeps what
                                  // it shows.
                                  if (picture) image.SetSprite(picture);
                                }});
}

// Pulses without end; KillTweens in ShowButtons stops it.
void Press(Object& button) {
  Sequence()
      .Wait(0.5f)
      .Append(ScaleTo(button, 0.9f, 0.5f).SetEase(Ease::kInOutSine))
      .Append(ScaleTo(button, 1, 0.5f).SetEase(Ease::kInOutSine))
      .SetLoops(-1);
}

}  // namespace

void ShowChest(Image& chest, int cost) { ShowChestPicture(chest, std::to_string(cost) + "_v2"); }

int64_t TopPrize(int cost) {
  const auto* config = The<ConfigManager>().GetTournamentConfig();
  const auto* reward = config ? config->tournamentRewards.Get(int64_t{cost}) : nullptr;
  // Any missing link, be it the config, the cost or the gold, makes the prize 0.
  return reward && *reward && !(*reward)->maxGold.empty() ? (*reward)->maxGold[0] : 0;
}

// --- A line ---

void TournamentResultRow::OnCreated() {
  constexpr const char* kPrizes[] = {"chests/royal", "chests/metal", "chests/wood",
                                     "currency/club_points"};
  bool hasMedal = place <= 3;
  medal->SetSprite("Sprites/look/" + (hasMedal ? "medal_" + std::to_string(place) : "laurel"));
  number->SetText(hasMedal ? "" : std::to_string(place));
  // The picture goes by the place, counted from 1. ShowReward later replaces it in the first three
  // lines.
  chest->SetSprite(std::string("Sprites/") + kPrizes[std::clamp(place, 1, 4) - 1]);
}

void TournamentResultRow::Show(const FinalRow& row, const TournamentPlayerProfileInfo& player,
                               bool isOwn) {
  // Rank 0 means the player is still at the table, so the line says so in place of medal and
  // chest.
  bool isRanked = row.rank > 0;
  playing->SetActive(!isRanked);
  medal->Owner().SetActive(isRanked);
  chest->Owner().SetActive(isRanked);
  you->SetActive(isOwn);
  base->SetSprite(isOwn ? "Sprites/look/card_gold" : "Sprites/ui/card");
  playerName->SetLangText(player.name);
  photo->SetAvatarId(player.avatarID, player.profilePicURL);
  // The mask keeps the index between 0 and 3, whatever the seat.
  rim->SetSprite("Sprites/competitions/seat_" + std::string(kSeatColors[row.seat & 3]));
  mark->SetSprite(SeatSprite("mark", row.seat));
}

// --- The places ---

void TournamentResult::SetWinner(bool isLost, const wire::List<int32_t>& ranks, bool isSpectator,
                                 const std::array<TournamentPlayerProfileInfo, 4>& players,
                                 int self) {
  Owner().SetActive(true);
  // The reward may be there before the places, or come after an ad.
  chestContainer->SetActive(!chestRewards_.IsNull());
  vaultMeter->SetActive(false);
  ShowButtons(isLost, isSpectator);
  for (auto& row : rows) row->Owner().SetActive(ranks.size() >= rows.size());
  // With too few ranks no line can be filled, so they stay hidden and only the general heading
  // appears.
  if (ranks.size() < rows.size()) return ShowHero(0, 0);
  auto lines = FinalRows(ranks);
  int ownRank = 0;
  for (size_t i = 0; i < rows.size(); ++i) {
    // A spectator has no own line, nor has a player without a rank yet.
    bool isOwn = !isSpectator && lines[i].seat == self && lines[i].rank > 0;
    if (isOwn) ownRank = lines[i].rank;
    // FinalRows gives its four lines the seats 0 to 3, once each, so the index fits the players.
    // There must be no more than four rows.
    rows[i]->Show(lines[i], players[size_t(lines[i].seat)], isOwn);
  }
  // For ranks 2, 1, 4, 3 and own seat 0, the own line is the second and the pawns are those of
  // seat 0. A spectator gets seat 1, which came first.
  ShowHero(ownRank, ownRank > 0 ? self : lines[0].seat);
}

void TournamentResult::ShowHero(int rank, int seat) {
  bool hasWon = rank == 1;
  heading->SetTag(hasWon ? "CHAMPION" : "TOURNAMENT_OVER");
  ribbon->SetSprite(hasWon ? "Sprites/ui/ribbon_gold" : "Sprites/ui/ribbon_violet");
  // Whoever only watches sees the winner's pawns.
  for (auto& pawn : {leftPawn, rightPawn}) {
    // Rank 0 has no rank of its own to regret, so those pawns are the joyful ones too.
    pawn->SetSprite(SeatSprite("pawn", seat, rank > 1 ? "_calm" : "_joy"));
  }
  auto& audio = The<AudioManager>();
  audio.PlayEffect("victory");
  if (!hasWon) return;
  confetti->Play();
  audio.PlayEffect("confetti_cannon");
  audio.PlayEffect("crowd_cheer", 0.8f);
}

void TournamentResult::ShowButtons(bool isLost, bool isSpectator) {
  // A second call must not leave the earlier timer running, or the buttons would pop in twice and
  // by the old flags.
  CancelAfter(buttons_);
  for (Object* button : {lobbyBtn.get(), collectBtn.get(), shareBtn.get()}) {
    KillTweens(*button);
    button->SetActive(false);
  }
  buttons_ = After(isSpectator ? kButtonsAfterWatching : kButtonsAfter, [=, this] {
    lobbyBtn->SetActive(isSpectator || isLost);
    collectBtn->SetActive(!isSpectator && !isLost);
    shareBtn->SetActive(!isSpectator);
    // A spectator has just this button, so it stands at x = 0. For a loser it takes the place of
    // the hidden collect button.
    lobbyBtn->SetLocalPosition(
        {isSpectator ? 0 : collectBtn->LocalPosition().x, lobbyBtn->LocalPosition().y});
    for (Object* button : {lobbyBtn.get(), shareBtn.get(), collectBtn.get()}) {
      button->SetScale(0);
      Tween shown = ScaleTo(*button, 1, 0.5f).SetEase(Ease::kOutBack);
      // The pulse also works on the scale, so it waits until the pop-in has finished.
      if (button == collectBtn.get()) shown.OnComplete([button] { Press(*button); });
    }
  });
}

// --- The rewards ---

void TournamentResult::ShowReward(const wire::List<wire::Box<wire::ChestRewardData>>& rewards,
                                  bool isLost, bool showVault, int cost) {
  The<AdsManager>().HideBanner();
  if (showVault) After(kVaultAfter, [this] { FillVault(); });
  ShowChest(*chest, cost);
  // The first line gets the same chest as the big picture, since both are the winner's. The fourth
  // line keeps the picture from OnCreated.
  ShowChest(*rows[0]->chest, cost);
  ShowChestPicture(*rows[1]->chest, "metal");
  ShowChestPicture(*rows[2]->chest, "wood");
  chestRewards_ = rewards;
  std::string points;
  for (const auto& reward : rewards) {
    // Only a loser sees the points beside the chest; for a winner the text is emptied. Should
    // there be several such entries, the last one counts.
    if (isLost && reward && reward->type == wire::GameCurrencyType::ClubPoints)
      points = std::to_string(reward->count);
  }
  clubPoints->SetText(points);
  chestContainer->SetActive(true);
}

void TournamentResult::FillVault() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player) return;
  int coins = player->vaultCoins, capacity = VaultCapacity(*player);
  // A vault without capacity or one already full has no progress to show.
  if (capacity <= 0 || coins >= capacity) return;
  float amount = float(coins) / float(capacity);
  float won = float(The<ConfigManager>().GetVaultConfig().rewardPercent) / 100;
  // The bar starts lower by the reward's share and rises to the present amount. With 600 of 1000
  // coins and 10 percent it goes from 0.5 to 0.6; it never starts below 0.
  vaultFillMeter->SetFillAmount(std::max(0.f, amount - won));
  vaultPercent->SetText(NumberFormatter::ToSimpleK(coins) + " / " +
                        NumberFormatter::ToSimpleK(capacity));
  vaultMeter->SetActive(true);
  float rest = vaultMeter->LocalPosition().y;
  auto slide = [&](float y) { return MoveLocalY(*vaultMeter, y, 1).SetEase(Ease::kInOutQuint); };
  // The meter slides out in the first second, fills from 1 to 3, slides back from 3.5 to 4.5 and
  // is then hidden at its old position.
  Sequence()
      .Append(slide(rest - kVaultSlide))
      .Insert(1, FillTo(*vaultFillMeter, amount, 2).SetEase(Ease::kInOutQuint))
      .Insert(3.5f, slide(rest))
      .Call([this] { vaultMeter->SetActive(false); });
}

// What is in the chest was credited with the result.
void TournamentResult::OpenChestBox() {
  // Without a reward there is nothing to open, so the player gets the way to the lobby instead.
  // ShowButtons put that button at scale 0 for its pop-in, hence the full scale here.
  if (chestRewards_.IsNull()) {
    collectBtn->SetActive(false);
    lobbyBtn->SetActive(true);
    return lobbyBtn->SetScale(1);
  }
  Click();
  chestContainer->SetActive(false);
  modals::OpenChestBox(wire::ChestType::TournamentChest, Filled(chestRewards_), 0);
  UserData& player = CurrentUser();
  FindReadyDices(player);
  if (!player.readyBasicDices.empty()) {
    Raise("completed-dice-available");
    CollectDices(player.readyBasicDices, FaceSource::Chest);
  }
  Owner().GetInParents<BracketScreen>()->Owner().SetActive(false);
}

void TournamentResult::OnLobbyBtn() {
  Click();
  The<GameManager>().MoveToLobby();
}

}  // namespace game
