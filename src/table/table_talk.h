#pragma once

#include <string>

#include "wire/types.h"

namespace wire {
struct AddBuddy;
struct BuddyResponse;
struct Chat;
struct ClubChatMessage;
struct Emoji;
struct GiftPayload;
struct PlayerStat;
struct SpecialEventAmmo;
}  // namespace wire

namespace rules {
class PlayerData;
}

namespace game {

class GameManager;
struct EventData;

// What players say and give to each other at the table. None of it waits for the game.
class TableTalk {
 public:
  explicit TableTalk(GameManager& games) : games_(games) {}

  void Chat(const wire::Chat& chat);
  // From a seat, or from the audience.
  void Emoji(const wire::Emoji& emoji);
  void Gift(const wire::GiftPayload& gift);
  void AddBuddy(const wire::AddBuddy& request);
  void BuddyResponse(const wire::BuddyResponse& response);
  void SpecialEventAmmo(const wire::SpecialEventAmmo& ammo);
  void PlayerStat(const wire::PlayerStat& stat);

  // Calls a friend to the game that waits for players.
  void Invite(const wire::Text& fbid, const wire::Text& synergyScore = {},
              const wire::Text& synergyRank = {});
  // The table's channel of the chat service: one line, and all earlier ones.
  void AddChatMessage(const wire::ClubChatMessage& line);
  void AddChatList(const wire::List<wire::ClubChatMessage>& lines);

 private:
  // None for an empty seat, and for one that this player does not want to hear.
  const rules::PlayerData* Speaker(int index) const;

  GameManager& games_;
};

}  // namespace game
