#pragma once

#include "table/screens.h"

namespace wire {
struct RemoveSpectatorAck;
struct SpectatorAdd;
struct SpectatorRemove;
}  // namespace wire

namespace game {

class GameManager;

// Those who watch a room of a tournament. Players see them in the HUD; this player can be one of
// them, and has another screen then.
class Audience {
 public:
  explicit Audience(GameManager& games) : games_(games) {}

  void SpectatorAdd(const wire::SpectatorAdd& spectator);
  void SpectatorRemove(const wire::SpectatorRemove& spectator);
  void ShowEmoji(const wire::Emoji& emoji);

  // The answers to this player's wish to watch, and to stop.
  void AddSpectatorAck(const wire::AddSpectatorAck& answer);
  void RemoveSpectatorAck(const wire::RemoveSpectatorAck& answer);
  // In place of HUD, chat and bracket.
  void ShowWatching(const Spectators& spectators);

 private:
  void Refuse(const wire::AddSpectatorAck& answer);
  void BackToBracket(const wire::RemoveSpectatorAck& answer);

  GameManager& games_;
};

}  // namespace game
