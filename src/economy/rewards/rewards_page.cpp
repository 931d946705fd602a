/*
 * Keeps the lobby's cards for free games up to date and opens the game behind a card when it is
 * pressed. On Initialize and on three update events the page counts what is left of each game and
 * makes its cards active or inactive. An inactive card with a countdown then refreshes its own
 * time in OnUpdate.
 */
#include "economy/rewards/rewards_page.h"

#include "account/user_manager.h"
#include "economy/modals.h"
#include "economy/rewards/rewarded_ads_layer.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/yr_time.h"
#include "net/modals.h"

namespace game {
namespace {

const Components<RewardsPage, RewardsPageCard> components;

enum RewardsCardType { kMagicRoll, kMagicPick, kCinema };

}  // namespace

void RewardsPageCard::SetNotifActive(int count) {
  // Indexed by cardType, so the order is that of RewardsCardType: 2 gives FILMS_WAIT. The scene's
  // setting must lie between 0 and 2.
  constexpr const char* kInvitations[] = {"ROLLS_FROM_FRIENDS", "CARDS_WAIT", "FILMS_WAIT"};
  collectBtn->SetActive(true);
  countdown->SetActive(false);
  infoText->SetTag(kInvitations[cardType]);
  badge->UpdateCount(count);
}

// The magic roll stays open: there one can ask friends for rolls.
void RewardsPageCard::SetNotifInactive() {
  constexpr const char* kReasons[] = {"NO_ROLLS_YET", "NEXT_CARD_IN", "NEXT_FILM_IN"};
  collectBtn->SetActive(cardType == kMagicRoll);
  countdown->SetActive(cardType != kMagicRoll);
  infoText->SetTag(kReasons[cardType]);
  badge->UpdateCount(0);
}

void RewardsPageCard::OnUpdate() {
  if (!countdown->IsActive()) return;
  const UserData& user = CurrentUser();
  float left = cardType == kCinema ? user.adRewardTimeLeft : user.dailyBonusTime;
  // A negative time leaves the last text standing. The cast drops the fraction: 59.9 is passed on
  // as 59.
  if (left >= 0) countdownText->SetText(YRTime::FormatTime(int32_t(left), 2, true));
}

void RewardsPageCard::OnClick() {
  Click();
  if (cardType == kMagicRoll) return modals::OpenMagicRollLayer();
  if (cardType == kCinema) return modals::OpenRewardedAdsLayer();
  if (!modals::CanShowNetworkError(true)) modals::OpenPickCardLayer();
}

void RewardsPage::OnCreated() {
  TableItem::OnCreated();
  ListenWhileShown("chest-update", this, &RewardsPage::ShowCards);
  ListenWhileShown("hud-update", this, &RewardsPage::ShowCards);
  ListenWhileShown("mr-count-update", this, &RewardsPage::ShowCards);
}

void RewardsPage::ShowCards() {
  if (!The<UserManager>().GetUser()) return;
  const UserData& user = CurrentUser();
  bool hasPlayed = user.gameStat.gamesPlayed > 0;
  active->SetActive(hasPlayed);
  locked->SetActive(!hasPlayed);
  // Entry i goes to cards[i], so the scene must list its cards in the order of RewardsCardType.
  // Two cards and a bonus to collect make 3 for the magic pick.
  const int counts[] = {user.GetMagicRollsCount(),
                        user.cardsCount + (user.CanCollectBonus() ? 1 : 0),
                        RewardedAdsLayer::kAds - user.adNum};
  for (size_t i = 0; i < std::min(cards.size(), std::size(counts)); ++i) {
    counts[i] > 0 ? cards[i]->SetNotifActive(counts[i]) : cards[i]->SetNotifInactive();
  }
}

}  // namespace game
