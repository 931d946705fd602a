/*
 * Fills the start dialog of a tournament with a row of chest pictures, one for an entry fee, and
 * with the rewards of the chosen fee. The row slides so that the chosen chest comes to the middle
 * and the others turn grey and small. GetBets gives the fees in the order of the chests, so the
 * index in betSetter is also the index in chestList. A change of fee goes through UpdateWinAmount,
 * which moves the row and fills the popup.
 */
#include "competitions/tournament/tournament_game_start.h"

#include "account/user_data.h"
#include "competitions/modals.h"
#include "economy/chests/chest.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "wire/competitions/tournament.h"

namespace game {
namespace {

const Components<TournamentGameStart> components;

constexpr float kAnimTime = 0.25f;
constexpr float kBetweenChests = 200;
constexpr float kInactiveScale = 0.7f;

// The winner's share; 0 where the document has none.
template <class T>
T First(const wire::List<T>& values) {
  return values.empty() ? 0 : values[0];
}

}  // namespace

void TournamentGameStart::Initialize(wire::GameMode mode, const std::string& fbid,
                                     bool isTournament, const ExtraData& extraData) {
  // Made before the base class runs, so that an UpdateWinAmount from there would find the chests.
  MakeChests(GetBets());
  BaseStartModal::Initialize(mode, fbid, isTournament, extraData);
  popup->Owner().SetActive(false);
  const auto& tournament = CurrentUser().tournamentConfig;
  // Without a first rule, selectedRoom keeps the value it had.
  if (tournament && !tournament->rules.empty() && tournament->rules[0]) {
    selectedRoom = tournament->rules[0]->roomType;
  }
  // Zero seconds puts the row in place at once; UpdateWinAmount slides it.
  ShowChests(0);
}

std::vector<int64_t> TournamentGameStart::GetBets() const {
  return CurrentUser().availableTournamentBets;
}

void TournamentGameStart::UpdateWinAmount() {
  ShowChests(kAnimTime);
  const auto& tournament = CurrentUser().tournamentConfig;
  int64_t fee = betSetter->GetBet();
  const auto* reward = tournament ? tournament->tournamentRewards.Get(fee) : nullptr;
  winText->Owner().SetActive(reward && *reward);
  // A fee without a reward leaves the popup with its earlier content.
  if (!reward || !*reward) return;
  const wire::TournamentReward& win = **reward;
  // This second table, under the same fee, gives only the ammo, and 0 if it has no entry.
  const auto* old = tournament->rewards.Get(fee);
  winText->SetTag(win.winTextLoc);
  popup->Initialize(First(win.maxGold), First(win.minGold), First(win.maxGems), First(win.minGems),
                    First(win.maxDices), First(win.minDices), First(win.clubPoints),
                    old && *old ? (*old)->ammo : 0);
}

// --- The chests ---

void TournamentGameStart::MakeChests(const std::vector<int64_t>& entries) {
  // A repeated Initialize would otherwise leave the former pictures under the new ones.
  for (const Ref<Image>& old : chestList) old->Owner().Destroy();
  chestList.clear();
  for (size_t i = 0; i < entries.size(); ++i) {
    Object& made = Instantiate(chest, chestContainer.get());
    made.SetLocalPosition({static_cast<float>(i) * kBetweenChests, 0});
    Image& picture = *made.Get<Image>();
    picture.SetSprite("Sprites/" + WinnersChest(entries[i]));
    chestList.push_back(picture);
  }
}

void TournamentGameStart::ShowChests(float seconds) {
  int selected = betSetter->GetIndex();
  // Index 2 moves the container to x = -400, which cancels the 400 of the third chest's own
  // position.
  MoveLocalX(*chestContainer, -static_cast<float>(selected) * kBetweenChests, seconds);
  for (int i = 0; i < std::ssize(chestList); ++i) {
    chestList[i]->SetGrey(i != selected);
    ScaleTo(chestList[i]->Owner(), i == selected ? 1 : kInactiveScale, seconds);
  }
}

// --- Starting ---

bool TournamentGameStart::CanStart() {
  float wait = CurrentUser().tournStartTimeLeft;
  // Checked before the coins, so nobody gets past it while time is left.
  if (wait != 0) {
    FloatMessage(Localized("TOURN_NOT_RUNNING") + " " +
                 YRTime::FormatTime(static_cast<int32_t>(wait), 2, false));
    return false;
  }
  // Who lacks the coins goes to the store, connected or not.
  return CurrentUser().gold < betSetter->GetBet() || !modals::CanShowNetworkError(true);
}

void TournamentGameStart::Complete(rules::GameConfiguration& game) const {
  game.matchType = wire::MatchType::Tournament;
}

void TournamentGameStart::OnClickTournamentInfoBtn() {
  Click();
  modals::OpenTournamentInfoModal(false);
}

void TournamentGameStart::OnClickRewardInfo() {
  Click();
  Object& shown = popup->Owner();
  shown.SetActive(!shown.IsActiveSelf());
}

}  // namespace game
