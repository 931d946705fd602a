/*
 * Turns an offline game into one text and back. The configuration, each player and each token
 * become JSON texts of their own inside a `SaveOfflineConfig`, and `kPlayers` tells both
 * directions which field holds which. `Read` undoes what `Write` did and refuses whatever
 * `IsPossible` can rule out without a board. `Check` comes after it, as only an engine knows the
 * squares, and it may still change whose turn it is.
 */
#include "table/saved_game.h"

#include <algorithm>
#include <set>
#include <span>

#include "rules/game_engine.h"
#include "wire/json.h"
#include "wire/table/saved_game.h"

namespace game {
namespace {

using wire::SaveOfflineConfig;
using wire::Text;

// The texts of one player: the record, and its tokens.
struct PlayerTexts {
  // Pointers to members, so that a loop can choose by number among fields that are no array.
  Text SaveOfflineConfig::*player;
  Text SaveOfflineConfig::*tokens[4];
};
using S = SaveOfflineConfig;
// The row is the player's id, the column the token's index, both from 0: token 3 of player "2" is
// kept in `m_token34`.
constexpr PlayerTexts kPlayers[] = {
    {&S::m_player1, {&S::m_token11, &S::m_token12, &S::m_token13, &S::m_token14}},
    {&S::m_player2, {&S::m_token21, &S::m_token22, &S::m_token23, &S::m_token24}},
    {&S::m_player3, {&S::m_token31, &S::m_token32, &S::m_token33, &S::m_token34}},
    {&S::m_player4, {&S::m_token41, &S::m_token42, &S::m_token43, &S::m_token44}},
};

// Offline nobody talks; whatever the tokens hold stays out of the file.
rules::GameConfiguration WithoutSecrets(rules::GameConfiguration game) {
  // `game` is a copy, so the running table keeps its tokens.
  game.voiceChannelId = game.vxLoginToken = game.vxChannelToken = "";
  return game;
}

// Judges a text that may hold any numbers at all, so that later code can use seats, colours and
// counts as indexes.
bool IsPossible(const SavedGame& game) {
  const rules::GameConfiguration& config = game.configuration;
  int players = config.PlayerCount();
  bool isRoom = config.gameType != rules::GameType::SnakeAndLadder &&
                rules::FindRoom(config.gameType, config.roomType);
  if (config.isRemoteGame || config.againstAI || config.matchType != rules::MatchType::None ||
      !isRoom || players < 2 || players > 4)
    return false;
  // Some rules ask the mode and some the flag; they must hear the same.
  if (config.teamup != config.IsTeamup() || (config.teamup && players != 4)) return false;
  if (config.numOfAI < 0 || config.numOfAI > players || config.offlineColorIndex < 0 ||
      config.offlineColorIndex > 3)
    return false;
  // A set drops doubles: with three players on seats 0, 2 and 2 it holds two, and the game is
  // refused.
  std::set<int> seats;
  for (const rules::PlayerInfo& player : game.players) {
    if (player.index < 0 || player.index > 3 || player.id.empty()) return false;
    if (player.playerType != rules::PlayerType::Self && player.playerType != rules::PlayerType::Bot)
      return false;
    // Relies on the order of the enum: whatever lies between Active and Partner passes.
    if (player.playerState < rules::PlayerState::Active ||
        player.playerState > rules::PlayerState::Partner)
      return false;
    seats.insert(player.index);
  }
  return std::ssize(seats) == players;
}

}  // namespace

std::string SavedGame::Write(const rules::GameData& data) {
  SaveOfflineConfig saved;
  saved.m_selfIndex = data.GetSelfIndex();
  saved.m_gameConfig = wire::ToNamedJson(WithoutSecrets(*data.gameConfig));
  saved.m_activeIndex = data.activeIndex;
  for (const auto& player : data.GetPlayers()) {
    // Only the ids "0" to "3" have a row. A longer or empty id becomes 4, and a character below
    // '0' wraps round to a huge number; both are skipped below.
    size_t number = player->id.size() == 1 ? player->id[0] - '0' : 4;
    if (number >= std::size(kPlayers)) continue;
    const PlayerTexts& texts = kPlayers[number];
    // A fresh record with chosen fields. Whatever else the player holds stays out of the file, and
    // the tokens get texts of their own.
    rules::PlayerInfo record;
    record.index = player->index;
    record.id = player->id;
    record.name = player->name;
    record.playerType = player->playerType;
    record.playerState = player->playerState;
    record.goalCount = player->goalCount;
    record.rank = player->rank;
    saved.*texts.player = wire::ToNamedJson(record);
    for (const auto& token : player->tokenData) {
      // The index picks one of four fields, so it must be 0 to 3.
      if (token)
        saved.*texts.tokens[token->index] =
            wire::ToNamedJson(rules::TokenInfo{.id = token->index, .position = token->position});
    }
  }
  return wire::ToNamedJson(saved);
}

std::optional<SavedGame> SavedGame::Read(std::string_view text) {
  SaveOfflineConfig saved;
  SavedGame game;
  if (!wire::FromNamedJson(text, saved) ||
      !wire::FromNamedJson(saved.m_gameConfig, game.configuration))
    return {};
  game.activeIndex = saved.m_activeIndex;
  // The count is still unchecked here, and `first` must not go beyond the four rows. A count of 9
  // reads four players, and `IsPossible` then refuses it.
  int players = std::clamp(game.configuration.PlayerCount(), 0, 4);
  for (const PlayerTexts& texts : std::span(kPlayers).first(players)) {
    rules::PlayerInfo& player = game.players.emplace_back();
    if (!wire::FromNamedJson(saved.*texts.player, player)) return {};
    // Only the four separate texts count. With the test of the id below, each token ends up at the
    // place of its own id.
    player.tokens.clear();
    for (int id = 0; id < 4; ++id) {
      rules::TokenInfo token;
      if (!wire::FromNamedJson(saved.*texts.tokens[id], token) || token.id != id) return {};
      player.tokens.push_back(token);
    }
  }
  if (!IsPossible(game)) return {};
  return game;
}

bool SavedGame::Check(const rules::GameEngine& engine) {
  auto plays = [this](int seat) {
    return std::ranges::any_of(players, [seat](const rules::PlayerInfo& player) {
      return player.index == seat && player.playerState != rules::PlayerState::Left &&
             player.playerState != rules::PlayerState::Completed;
    });
  };
  // Goes round the four seats: from 3, `(3 + 1) & 3` is 0. Four steps reach each seat once, also
  // from a saved number above 3: 9 leads to 2, 3, 0 and 1.
  for (int step = 0; step < 4 && !plays(activeIndex); ++step) activeIndex = (activeIndex + 1) & 3;
  return plays(activeIndex) && std::ranges::all_of(players, [&](const rules::PlayerInfo& player) {
           return std::ranges::all_of(player.tokens, [&](const auto& token) {
             return engine.IsSquare(player.index, token->position);
           });
         });
}

}  // namespace game
