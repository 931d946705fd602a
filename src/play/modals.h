/*
 * Declares the calls that open the dialogs for starting games, for the offline result, for gifts
 * and for rules.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace wire {
// Declared with its underlying type, the enum can be passed by value here without its header; the
// type must match the definition.
enum class GameMode : int32_t;
}  // namespace wire

namespace game {

// A reference needs no more than this declaration.
struct OfflineGameEnd;

// The dialogs of starting and playing games.
namespace modals {

void OpenGameStartModal(wire::GameMode mode, const std::string& fbid, bool isTournament,
                        const std::map<std::string, std::vector<std::string>>& extraData);
void OpenSnakeLadderGameStartModal();
void OpenHowToPrivateGameModal(wire::GameMode gameMode, bool showPlayer, const std::string& fbId,
                               bool isTourn);
void OpenGameOffline();
void OpenGameEndOffline(const OfflineGameEnd& offlineGameEnd);
void OpenGiftModal(int playerIndex);
void OpenSnakeLadderRulesModal();

}  // namespace modals

}  // namespace game
