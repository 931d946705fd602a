#pragma once

#include <any>
#include <optional>
#include <string>

#include "engine/sprite.h"
#include "foundation/asset_manager.h"
#include "foundation/base_modal.h"
#include "foundation/special_event_prefab_type.h"
#include "wire/account/player_progress.h"
#include "wire/competitions/special_event.h"

// What the screens of a special event share. Their layouts and texts come with the event.
namespace game {

// None once the event is over.
const wire::SpecialEventData* FindSpecialEvent(const std::string& eventID);
// How far the player is in it; none without a part in it.
wire::SpecialEventUserData* FindEventProgress(const std::string& eventID);
// A text that the event brings along.
std::string EventText(const std::string& eventID, std::string_view tag);
// Takes them from its bundle of materials, if that could be had.
void AddEventTexts(const std::string& bundleID, const AssetManager::BundlePointer& materials);
// Its bundle of layouts, but never before the texts that they show.
void GetEventLayouts(const std::string& bundleID, AssetManager::Completion completion);

// Until it starts, or until it ends.
struct EventCountdown {
  bool hasStarted = false;
  std::string time;
};
// Nothing while the event is about to be taken away.
std::optional<EventCountdown> CountdownOf(const wire::SpecialEventData& event);
// "Ends in 2d 6h", or only the time of it; empty as above.
std::string CountdownText(const std::string& eventID, bool isShort = false);

// Whether a reward waits on a track that the player may take from.
bool HasPendingReward(const wire::SpecialEventData& event,
                      const wire::SpecialEventUserData& progress);

// A reward of the tracks as the player sees it. The picture of a heap is for the paid track.
Sprite RewardPicture(const wire::LevelReward& reward, bool isPaid);

// The base of the modals that come with an event, and go with it. `extra` is what the opener handed
// over.
class SpecialEventModal : public BaseModal {
 public:
  void Open(const std::string& eventID, const std::any& extra);

  void OnCreated() override;

 protected:
  virtual void Initialize(const std::any& extra) = 0;
  std::string eventID;

 private:
  void OnEventEnded(const std::string& ended);
};

}  // namespace game
