/*
 * Shows how the season ended and pays out the prize. Collecting books the amounts through Take,
 * then sends coins and gems flying one after the other, and the last landing closes the dialog.
 * OnDestroyed calls Take too, so isCollected_ makes sure that a prize is booked once, whichever
 * comes first.
 */
#include "clubs/league/club_league_reward.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/widgets/currency_flight.h"
#include "lobby/currency_counter.h"
#include "wire/social/club_prizes.h"

namespace game {
namespace {

const Components<ClubLeagueReward> components;

constexpr float kBetweenFlights = 1.5f;

}  // namespace

void ClubLeagueReward::Initialize(int gemCount, int coinCount, wire::ClubLeague pLeague,
                                  wire::ClubLeague cLeague, int rank) {
  isCollected_ = false;
  // One of them can be left out.
  coins_ = std::max(coinCount, 0);
  gems_ = std::max(gemCount, 0);
  oldLeague_ = pLeague;
  coinIcon->SetGrey(false);
  gemIcon->SetGrey(false);
  coins->SetText(NumberFormatter::ToSimpleK(coins_));
  gems->SetText(NumberFormatter::ToSimpleK(gems_));
  bool tookPart = rank < wire::kTookNoPart;
  rankPill->SetActive(tookPart);
  notParticipated->SetActive(!tookPart);
  rankText->SetText(Localized("RANK") + " #" + std::to_string(rank + 1));
  ShowLeagues(pLeague, cLeague);
  bool hasReward = coins_ > 0 || gems_ > 0;
  reward->SetActive(hasReward);
  noReward->SetActive(!hasReward);
  collectText->SetTag(hasReward ? "COLLECT" : "OKAY");
  using enum wire::GameCurrencyType;
  // Puts the landing points over the icons of the top bar; where the bar has no such counter, the
  // scene's own position stays.
  if (auto* held = CurrencyCounter::InTopBar(Gold)) coinCounter->SetPosition(held->IconPosition());
  if (auto* held = CurrencyCounter::InTopBar(Gem)) gemCounter->SetPosition(held->IconPosition());
}

void ClubLeagueReward::ShowLeagues(wire::ClubLeague before, wire::ClubLeague now) {
  previous->Show(before);
  current->Show(now);
  for (auto& part : promotion) part->SetActive(before < now);
  demotion->SetActive(now < before);
  constexpr const char* kTags[] = {"CLUB_DEMOTED", "CLUB_SAME", "CLUB_PROMOTED"};
  // A true comparison counts as 1, so the index is 0 for down, 1 for the same and 2 for up: a
  // promotion gives 1 + 1 - 0. Tags and colours share this order.
  size_t change = 1 + (now > before) - (now < before);
  message->SetTag(kTags[change]);
  if (changeColors.size() == 3) message->SetColor(changeColors[change]);
}

bool ClubLeagueReward::Take() {
  // The exchange sets the flag and returns its old value, so a second tap or the later destruction
  // finds it true and books nothing.
  if (std::exchange(isCollected_, true)) return false;
  if (UserData* player = The<UserManager>().GetUser()) player->Take(coins_, gems_);
  return true;
}

void ClubLeagueReward::OnClickCollect() {
  if (!Take()) return;
  Raise("hud-update");
  // Both flights are counted before the first starts; otherwise the coins' landing would bring the
  // count to 0 and close the dialog before the gems fly. With 100 coins and 5 gems it starts at 2.
  flights_ = (coins_ > 0) + (gems_ > 0);
  if (flights_ == 0) return CloseModal(false);
  Fly(wire::GameCurrencyType::Gold, coins_, *coinIcon, *coinCounter);
  // Gems wait for the coins, or leave without delay if there are none.
  After(coins_ > 0 ? kBetweenFlights : 0,
        [this] { Fly(wire::GameCurrencyType::Gem, gems_, *gemIcon, *gemCounter); });
}

void ClubLeagueReward::Fly(wire::GameCurrencyType type, int count, Image& icon, Object& counter) {
  // An empty flight was not counted in flights_, so it must not land either.
  if (count == 0) return;
  CurrencyFlight{.type = type,
                 .from = icon.Owner(),
                 .to = counter,
                 .layer = Panel(),
                 .icons = count,
                 .landed =
                     [this](int left) {
                       // Only the last icon of a flight ends it.
                       if (left > 0) return;
                       Raise("hud-update");
                       if (--flights_ == 0) CloseModal(false);
                     }}
      .Start();
  icon.SetGrey(true);
}

void ClubLeagueReward::OnBackBtn(const EventData*) {
  // Leaves the button to a dialog lying on top of this one.
  if (The<ModalManager>().IsTopModal(*this)) OnClickCollect();
}

void ClubLeagueReward::OnClickMoreInfo() {
  // Names the minimum of the tier before the change, not of the new one.
  FloatMessage(Localized(
      "EARNED_LESS_THAN_MIN_CP", "CLUB_POINTS",
      std::to_string(MinClubPoints(The<ConfigManager>().GetClubLeagueConfig(), oldLeague_))));
}

}  // namespace game
