#pragma once

#include <array>
#include <string>
#include <vector>

#include "competitions/tournament/final_rows.h"
#include "competitions/tournament/tournament_seat.h"
#include "engine/label.h"
#include "engine/particles.h"

namespace wire {
struct ChestRewardData;
}

namespace game {

// A line of the result: a player, their place, and what it is worth.
class TournamentResultRow : public Component {
 public:
  void Show(const FinalRow& row, const TournamentPlayerProfileInfo& player, bool isOwn);

  void OnCreated() override;

  Ref<Image> chest;

 private:
  int place = 1;  // 1 is the winner's

  Ref<AnyLangSupport> playerName;
  Ref<AvatarPicture> photo;
  Ref<Image> base, rim, mark, medal;
  Ref<Object> playing, you;
  Ref<Label> number;

 public:
  static constexpr auto scene =
      Scene(Setting<&TournamentResultRow::place>, Needs<&TournamentResultRow::number>,
            Needs<&TournamentResultRow::chest>, Needs<&TournamentResultRow::playerName>,
            Needs<&TournamentResultRow::photo>, Needs<&TournamentResultRow::base>,
            Needs<&TournamentResultRow::rim>, Needs<&TournamentResultRow::mark>,
            Needs<&TournamentResultRow::medal>, Needs<&TournamentResultRow::playing>,
            Needs<&TournamentResultRow::you>);
};

// The end of a tournament: the places of the final, and the chest of those who won something.
class TournamentResult : public Component {
 public:
  // `players` are the finalists by seat, `self` is the player's own seat.
  void SetWinner(bool isLost, const wire::List<int32_t>& ranks, bool isSpectator,
                 const std::array<TournamentPlayerProfileInfo, 4>& players, int self);
  void ShowReward(const wire::List<wire::Box<wire::ChestRewardData>>& rewards, bool isLost,
                  bool showVault, int cost);
  // The button "Collect".
  void OpenChestBox();
  void OnLobbyBtn();

 private:
  void ShowHero(int rank, int self);
  void ShowButtons(bool isLost, bool isSpectator);
  void FillVault();

  std::vector<Ref<TournamentResultRow>> rows;
  Ref<Object> chestContainer, lobbyBtn, collectBtn, shareBtn, vaultMeter;
  Ref<Image> chest, leftPawn, rightPawn, vaultFillMeter, ribbon;
  Ref<Label> heading, clubPoints, vaultPercent;
  Ref<Particles> confetti;
  // None until the server has told them; collected once.
  wire::List<wire::Box<wire::ChestRewardData>> chestRewards_;
  int buttons_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&TournamentResult::rows>, Needs<&TournamentResult::chestContainer>,
            Needs<&TournamentResult::lobbyBtn>, Needs<&TournamentResult::collectBtn>,
            Needs<&TournamentResult::shareBtn>, Needs<&TournamentResult::vaultMeter>,
            Needs<&TournamentResult::chest>, Needs<&TournamentResult::leftPawn>,
            Needs<&TournamentResult::rightPawn>, Needs<&TournamentResult::vaultFillMeter>,
            Needs<&TournamentResult::ribbon>, Needs<&TournamentResult::heading>,
            Needs<&TournamentResult::clubPoints>, Needs<&TournamentResult::vaultPercent>,
            Needs<&TournamentResult::confetti>, Tap<&TournamentResult::OpenChestBox>,
            Tap<&TournamentResult::OnLobbyBtn>);
};

// The winner's chest for an entry fee. It changes when its picture has been downloaded.
void ShowChest(Image& chest, int cost);
// The most coins that it can hold.
int64_t TopPrize(int cost);

}  // namespace game
