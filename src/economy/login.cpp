/*
 * Reacts to account events through constant Hearer objects, so no function here is called by name.
 * Fetched data fills the quests and resets the flags that hide offers, and logging out reloads the
 * quest and purchase managers.
 */
#include "account/moments.h"
#include "account/user_manager.h"
#include "economy/hidden_offers.h"
#include "economy/package_price.h"
#include "economy/purchase_manager.h"
#include "economy/quest_manager.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "foundation/yr_player_prefs.h"
#include "table/moments.h"
#include "wire/account/user_payload.h"

// Quests and offers of a player who logs in or out.
namespace game {
namespace {

const Hearer takeQuests(playerFetched, [](const wire::UserPayload& payload) {
  The<QuestManager>().SetQuestData(payload.questData);
  if (payload.newbieOffer) YRPlayerPrefs::SetBool(HiddenOffers::Newbie, false);
  // The next one may be seen again.
  if (!payload.ramadanSaleOffer) YRPlayerPrefs::SetBool(HiddenOffers::FestivalSale, false);
});

const Hearer advance(questsAdvanced, [](int first, int second) {
  auto& quests = The<QuestManager>();
  // The order is crossed: the first value goes to quest index 1, the second to index 0.
  quests.UpdateQuestData(1, first);
  quests.UpdateQuestData(0, second);
});

const Hearer reportRefunds(playerArrived, [] {
  for (const wire::Text& package : CurrentUser().refundedPackages) {
    auto price = PackagePrice::Of(package);
    // A package without a known price is not logged, since the event needs an amount and a
    // currency.
    if (!price) continue;
    ThePhone().social->LogEvent(
        "purchase_refund", price->amount,
        {{"fb_currency", price->currency}, {"fb_content_id", std::string(package)}});
  }
});

const Hearer forgetQuests(loggedOut, [] {
  The<PurchaseManager>().Reload();
  The<QuestManager>().Reload();
});

}  // namespace
}  // namespace game
