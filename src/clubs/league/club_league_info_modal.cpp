/*
 * Lists the tiers of the club league with their best prizes, pages through them and the rules, and
 * breaks one tier down by place. Amounts come from the club league config through ClubPrize. A tap
 * on a tier's row passes its index to the dialog with the places, which turns it back into a tier.
 */
#include "clubs/league/club_league_info_modal.h"

#include <algorithm>

#include "account/config_manager.h"
#include "clubs/club_league_manager.h"
#include "clubs/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/number_formatter.h"
#include "social/club_manager.h"
#include "wire/social/club_prizes.h"

namespace game {
namespace {

const Components<ClubLeaguePrizeItem, ClubLeagueInfoModal, ClubLeaguePrizeInfoModal> components;

constexpr float kBeforeTurning = 0.5f;
// The first place of each prize.
constexpr int kPrizeRanks[] = {0, 1, 2, 3, 11};

}  // namespace

// --- A tier ---

void ClubLeaguePrizeItem::Initialize(wire::ClubLeague tier, const wire::ClubReward& best) {
  league_ = tier;
  league->Show(tier);
  gems->SetText(NumberFormatter::ToSimpleK(best.gems));
  coins->SetText(NumberFormatter::ToSimpleK(best.coins));
  own->SetActive(tier == The<ClubLeagueManager>().GetCurrentLeague());
}

void ClubLeaguePrizeItem::OnClickInfo() {
  Click();
  // That dialog counts tiers from 0 and adds the 1 again: tier value 3 goes out as 2.
  modals::OpenClubLeaguePrizeInfoModal(int(league_) - 1);
}

// --- All tiers, and the rules ---

void ClubLeagueInfoModal::Initialize(int pageNumber) {
  ShowPrizes();
  const auto& club = The<ClubManager>().GetClubData();
  // Without a club the rule for free removal is shown.
  bool needsMinimum = club && club->kickLogic != 0;
  kickBelowMinimum->SetActive(needsMinimum);
  kickFreely->SetActive(!needsMinimum);
  // Callers count pages from 1, the scroller from 0. With three pages, 0 opens the first and 9 the
  // last.
  int page = std::clamp(pageNumber, 1, pages->PageCount()) - 1;
  // Sets dots and arrows at once, since the scroller turns only after the delay.
  OnPage(page);
  After(kBeforeTurning, [this, page] { pages->GoTo(page); });
}

void ClubLeagueInfoModal::ShowPrizes() {
  size_t tiers = The<ConfigManager>().GetClubLeagueConfig().clubPromoteRewards.size();
  // Rows start at tier value 1, so there is one fewer than reward entries: 6 entries give 5 rows.
  // Adding 1 on the left avoids subtracting from an unsigned 0. Rows from an earlier call are used
  // again.
  while (prizes_.size() + 1 < tiers) {
    prizes_.push_back(Instantiate(prizePrefab, prizeHolder.get()).Get<ClubLeaguePrizeItem>());
    // The highest tier comes first.
    prizes_.back()->Owner().SetSiblingIndex(0);
  }
  for (size_t i = 0; i < prizes_.size(); ++i) {
    auto tier = static_cast<wire::ClubLeague>(i + 1);
    prizes_[i]->Initialize(tier, ClubPrize(The<ConfigManager>().GetClubLeagueConfig(), tier, 0));
  }
}

void ClubLeagueInfoModal::OnPage(int page) {
  for (int i = 0; i < std::ssize(dots); ++i) {
    PageIndicator& dot = *dots[size_t(i)];
    i == page ? dot.ActiveTransition() : dot.InactiveTransition();
  }
  prevBtn->SetActive(page > 0);
  nextBtn->SetActive(page < pages->PageCount() - 1);
}

// --- The prizes of a tier ---

void ClubLeaguePrizeInfoModal::Initialize(int index) {
  auto tier = static_cast<wire::ClubLeague>(index + 1);
  league->Show(tier);
  // Stops at the shortest list, so a scene with fewer labels than prizes is not read past its end.
  for (size_t i = 0; i < std::min({std::size(kPrizeRanks), coins.size(), gems.size()}); ++i) {
    wire::ClubReward prize =
        ClubPrize(The<ConfigManager>().GetClubLeagueConfig(), tier, kPrizeRanks[i]);
    coins[i]->SetText(NumberFormatter::ToSimpleK(prize.coins));
    gems[i]->SetText(NumberFormatter::ToSimpleK(prize.gems));
  }
}

}  // namespace game
