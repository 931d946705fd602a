#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/binding.h"

namespace game {

using namespace engine;

// What the lobby shows of a special event: a tile, an icon, a sale. Its layout comes with the
// event.
class SpecialEventTile : public Component {
 public:
  std::string eventID;

  // Shows the event as it stands now; keeps its id.
  virtual void SetInfo(const std::string& id) = 0;
};

// Puts such a tile below its object for each special event that is on.
class SpecialEventTiles : public Component {
 public:
  std::function<void()> onChange;  // a tile came or went

  const std::vector<Ref<SpecialEventTile>>& Tiles() const { return tiles_; }
  // Shows all of them as they stand now.
  void Refresh();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void AttachAll();
  void Attach(const std::string& bundleID, const std::string& eventID);
  SpecialEventTile* Find(const std::string& eventID) const;
  bool IsWanted(const std::string& eventID) const;

  std::string prefab;        // the layout in the event's bundle
  int layout = 0;            // only while the player's lobby has this layout; 0 is any
  bool onlyRunning = false;  // none before the event has started
  std::vector<Ref<SpecialEventTile>> tiles_;

 public:
  static constexpr auto scene =
      Scene(Setting<&SpecialEventTiles::prefab>, Setting<&SpecialEventTiles::layout>,
            Setting<&SpecialEventTiles::onlyRunning>);
};

}  // namespace game
