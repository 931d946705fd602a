#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/label.h"
#include "engine/tween.h"
#include "play/board/spectator_slot.h"
#include "table/screens.h"
#include "wire/table/table_chat.h"

namespace game {

// The row of those who watch a room: as many pictures as fit, a counter for the rest, and the emoji
// that they send. Changes are shown one after the other.
class SpectatorHud : public Component {
 public:
  // Replaces the whole row at once.
  void Init(const Spectators& viewers);
  // False for somebody who is there already, or who is not there.
  bool AddSpectator(const wire::Spectator& viewer);
  bool RemoveSpectator(const std::string& userId);
  void ShowEmoji(const wire::Emoji& emoji);
  int GetSpectatorCount() const { return int(shown_.size() + waiting_.size()); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

 private:
  struct Viewer {
    std::string userId, avatarId;
  };
  struct Change {
    enum Kind { kAdd, kRemove, kEmoji } kind = kAdd;
    Viewer viewer;
    int emoji = 0;
  };
  using Viewers = std::vector<Viewer>;
  static Viewers::iterator Find(Viewers& viewers, const std::string& userId);
  bool IsHere(const std::string& userId);

  void Play(const Change& change);
  void Add(const Viewer& viewer);
  void Remove(const std::string& userId);
  void PlayEmoji(const std::string& userId, int emoji);
  // The slot leaves the row and comes back as the last one, with the next who waits.
  void Swap(size_t slot, std::function<void()> done);
  void Shift(size_t slot);
  void ShowCounts();

  std::vector<Ref<SpectatorSlot>> spectatorContainer;  // from left to right
  Ref<Label> moreCount, spectatorCount;
  Ref<Object> liveContainer;
  std::vector<float> positions_;
  Viewers shown_, waiting_;
  std::deque<Change> queue_;
  bool busy_ = false;
  Sequence swap_;

 public:
  static constexpr auto scene =
      Scene(Needs<&SpectatorHud::spectatorContainer>, Needs<&SpectatorHud::moreCount>,
            Needs<&SpectatorHud::spectatorCount>, Optional<&SpectatorHud::liveContainer>);
};

}  // namespace game
