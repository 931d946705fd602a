/*
 * Holds the lookups, texts, countdowns and pictures that the event's screens share, and the base
 * of its modals. Most functions take an event id and look the event up at each call, so they have
 * an answer ready for an event that is gone: null, the bare tag or an empty text. Layouts are
 * handed out only once the texts of their bundle are loaded. A modal gets its id through Open and
 * closes when a configuration update names that id.
 */
#include "competitions/special/special_event.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/reward_card.h"
#include "engine/bundle.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"
#include "rules/special_event.h"

namespace game {

// Null both while there is no configuration and when it lacks the event. The pointer does not own
// the data.
const wire::SpecialEventData* FindSpecialEvent(const std::string& eventID) {
  const auto* config = The<ConfigManager>().GetSpecialEventConfig();
  const auto* event = config ? config->events.Get(eventID) : nullptr;
  return event ? event->get() : nullptr;
}

wire::SpecialEventUserData* FindEventProgress(const std::string& eventID) {
  UserData* player = The<UserManager>().GetUser();
  auto* progress = player ? player->specialEventData.Get(eventID) : nullptr;
  return progress ? progress->get() : nullptr;
}

std::string EventText(const std::string& eventID, std::string_view tag) {
  const auto* event = FindSpecialEvent(eventID);
  // Without the event the tag itself is returned, so a caller that must not show it has to check
  // for the event first, as KTMWidget does.
  return event ? The<LocaleManager>().GetEventLocaleString(event->bundleID, tag) : std::string(tag);
}

void AddEventTexts(const std::string& bundleID, const AssetManager::BundlePointer& materials) {
  auto texts = materials ? materials->Read("event-locale.json") : std::nullopt;
  if (texts) The<LocaleManager>().AddLocaleJSON(bundleID, *texts);
}

void GetEventLayouts(const std::string& bundleID, AssetManager::Completion completion) {
  auto& assets = The<AssetManager>();
  auto& locale = The<LocaleManager>();
  // With the texts already there, the materials are not asked for again.
  if (locale.HasEventTexts(bundleID)) return assets.GetSpecialEventPrefabs(bundleID, completion);
  // The id and the completion are copied, because this can run after GetEventLayouts has returned.
  auto goOn = [&assets, &locale, bundleID,
               completion](const AssetManager::BundlePointer& materials) {
    AddEventTexts(bundleID, materials);
    // Asked again because the materials may be missing or bring no texts. The completion is still
    // called, with null, so the caller is not left without an answer.
    if (!locale.HasEventTexts(bundleID)) return completion(nullptr);
    assets.GetSpecialEventPrefabs(bundleID, completion);
  };
  assets.GetSpecialEventMaterials(bundleID, {locale, goOn});
}

std::optional<EventCountdown> CountdownOf(const wire::SpecialEventData& event) {
  bool hasStarted = event.startTimeDuration <= 0;
  // An event with 3600 to its start and 90000 to its end counts down the 3600; once the start is
  // at 0 or below, it counts down to the end.
  float left = hasStarted ? event.endTimeDuration : event.startTimeDuration;
  if (left <= 0) return {};
  return EventCountdown{hasStarted, YRTime::FormatTime(static_cast<int32_t>(left), 2, true)};
}

std::string CountdownText(const std::string& eventID, bool isShort) {
  const auto* event = FindSpecialEvent(eventID);
  auto left = event ? CountdownOf(*event) : std::nullopt;
  if (!left) return {};
  if (isShort) return left->time;
  const char* tag = left->hasStarted ? "ENDS_IN" : "STARTS_IN";
  return Localized(tag) + " " + left->time;
}

bool HasPendingReward(const wire::SpecialEventData& event,
                      const wire::SpecialEventUserData& progress) {
  // Both tracks share the points, but each has its own count of rewards taken. With 3 taken on the
  // free track and 1 on the paid one, a reward can wait on the paid track alone, and it counts
  // only with the pass.
  auto isPending = [&](int taken) {
    return rules::IsRewardPending(event.levelHP, progress.points, taken);
  };
  return isPending(progress.rewardsToCollect) ||
         (progress.rpPurchased && isPending(progress.paidRewardsToCollect));
}

Sprite RewardPicture(const wire::LevelReward& reward, bool isPaid) {
  switch (reward.type) {
    case wire::GameCurrencyType::Gold:
      return FindSprite(isPaid ? "Sprites/currency/coin_pile" : "Sprites/currency/coin");
    case wire::GameCurrencyType::Gem:
      return FindSprite(isPaid ? "Sprites/currency/gem_pile" : "Sprites/currency/gem");
    case wire::GameCurrencyType::Boost:
      return FindSprite("Sprites/currency/boost");
    case wire::GameCurrencyType::Chest: {
      // ChestBox shows the same one.
      Sprite own = FindSprite("Sprites/chests/chest_" + std::to_string(reward.count));
      // The count is part of the picture's name, so 4 looks for chest_4; a number without a
      // picture of its own gets the royal chest.
      return own ? own : FindSprite("Sprites/chests/royal");
    }
    case wire::GameCurrencyType::ItemDice:
      return DiceFace(reward.id);
    default:
      // An empty sprite stands for no picture, and KTMRewardCard tests for it before setting its
      // icons.
      return {};
  }
}

// A derived modal that overrides this has to call it, as KTMOffer does, or it will not close with
// its event.
void SpecialEventModal::OnCreated() {
  ListenWhileShown("special-event-config-update", this, &SpecialEventModal::OnEventEnded);
}

void SpecialEventModal::Open(const std::string& id, const std::any& extra) {
  // Set before Initialize, whose overrides find their event through it.
  eventID = id;
  Initialize(extra);
}

void SpecialEventModal::OnEventEnded(const std::string& ended) {
  // The update can name another event, which must not close this modal.
  if (ended == eventID) CloseModal(false);
}

}  // namespace game
