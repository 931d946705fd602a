/*
 * Fills the view that tells how a league season ended. Two entry points take the season just over
 * or the one before it, and both reduce the old and new league to a change of 1, 0 or -1. That
 * number picks the text, its colour and the arrow in helpers the two share. The league named in
 * the text and the prize amounts come from LeagueManager, so it should hold the player's standing
 * by then; without one it answers None.
 */
#include "competitions/league/league_outcome.h"

#include "account/user_manager.h"
#include "competitions/league/league_rules.h"
#include "competitions/league_manager.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"

namespace game {
namespace {

const Components<LeagueOutcome, LeagueEmblem> components;

using wire::GameCurrencyType;
using wire::League;

// Relies on the order of the enum, lowest league first. Silver to Gold gives 1 - 0 = 1, and
// callers add 1 to index tables laid out as down, same, up, here entry 2.
int ChangeOf(League before, League after) { return (after > before) - (after < before); }

}  // namespace

void LeagueEmblem::Show(League league) {
  icon->SetSprite(LeagueBadge(league));
  text->SetText(LeagueText(league));
}

void LeagueOutcome::Show(const wire::LeagueResult& result) {
  constexpr const char* kTags[] = {"DEMOTED_LEAGUE", "RETAINED_LEAGUE", "PROMOTED_LEAGUE"};
  League now = The<LeagueManager>().GetLeague();
  int change = ChangeOf(result.oldLeague, result.league);
  heading->SetTag("LEAGUE_RESULT");
  ShowRank(result.rank);
  // Ruby glows without a promotion too, as the view offers no league above it.
  ShowLeagues(now, change == 1 || now == League::Ruby);
  ShowMessage(Localized(kTags[change + 1], "X", LeagueText(now)), change);
  ShowPrizes(result.oldLeague, result.rank, true);
  // The button's label depends on what ShowPrizes has just put into prizes, so this has to follow
  // it.
  collectText->SetTag(prizes->HasAny() ? "COLLECT" : "OKAY");
  if (prizes->HasAny()) effect->Play();
}

void LeagueOutcome::Show(const wire::LeagueLastResult& result) {
  constexpr const char* kTags[] = {"DEMOTED_SCORE", "RETAINED_SCORE", "PROMOTED_SCORE"};
  League now = The<LeagueManager>().GetLeague();
  int change = ChangeOf(result.league, now);
  heading->SetTag("LAST_LEAGUE_RESULT");
  ShowRank(result.rank);
  ShowLeagues(PlayedLeague(result.league), change >= 0 || result.league == League::Ruby);
  ShowMessage(
      The<LocaleManager>().GetLocaleReplace(kTags[change + 1], "X", LeagueText(now), "SCORE",
                                            NumberFormatter::WithThousands(result.score)),
      change);
  ShowPrizes(result.league, result.rank, false);
  // These prizes are shown as not new, so the button merely closes the subject: no "COLLECT" and
  // no effect here.
  collectText->SetTag("OKAY");
}

void LeagueOutcome::ShowRank(int place) {
  rank->SetText(Localized("RANK") + " " + std::to_string(place));
}

void LeagueOutcome::ShowLeagues(League middle, bool isBright) {
  avatar->SetAvatarId(CurrentUser().avatarId);
  current->Show(middle);
  glow->SetActive(isBright);
  // The neighbours are hidden at the ends: Bronze has none below and Ruby none above.
  relegate->Owner().SetActive(middle > League::Bronze);
  promote->Owner().SetActive(middle < League::Ruby);
  relegate->Show(LeagueOfZone(middle, -1));
  promote->Show(LeagueOfZone(middle, 1));
}

void LeagueOutcome::ShowMessage(const std::string& text, int change) {
  info->SetText(text);
  // The colours are a scene setting of free length. With other than three entries the label keeps
  // its colour instead of being indexed out of range.
  if (changeColors.size() == 3) info->SetColor(changeColors[size_t(change + 1)]);
  arrow->Owner().SetActive(change != 0);
  arrow->SetSprite(change == 1 ? "Sprites/look/promote" : "Sprites/look/demote");
}

void LeagueOutcome::ShowPrizes(League playedIn, int place, bool areNew) {
  auto& league = The<LeagueManager>();
  prizes->Show(league.GetReward(GameCurrencyType::Gold, playedIn, place),
               league.GetReward(GameCurrencyType::Gem, playedIn, place), areNew);
}

}  // namespace game
