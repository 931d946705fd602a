/*
 * Draws the result of a game: the players by rank, the bet and the mode. Show chooses between a
 * layout for two and a table, puts each player at the place of their rank and leaves the rest to
 * ShowGame. A tap on More slides the details to their second line and back, with isSliding_
 * keeping a second slide from starting meanwhile.
 */
#include "clubs/feed/club_result_node.h"

#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_helper.h"

namespace game {
namespace {

const Components<ClubResultNode, SetClubPlayerInfo> components;

// Where the details stand, and where their second line shows.
constexpr float kRestY = -10;
constexpr float kMoreY = 45;
constexpr float kSlideSeconds = 0.4f;

}  // namespace

// --- A player ---

void SetClubPlayerInfo::SetInfo(const wire::ClubPlayerInfo& player, bool isDuel) {
  bool isTeam = !player.team.empty();
  // The duel has room for longer names, 12 against 9 in the table.
  playerName->SetLangText(YrHelper::GetTextThreeDotFormat(player.name, isDuel ? 12 : 9));
  if (player.clubName.empty()) {
    clubName->SetTag("NONE");
  } else {
    clubName->SetLangText(YrHelper::GetTextThreeDotFormat(player.clubName, isDuel ? 12 : 7));
  }
  // Without a club it would show the badge of who stood here before.
  badge->Owner().SetActive(!player.clubName.empty());
  badge->SetBadgeIconByID(player.badgeID);
  // In a team game ranks 1 and 2 both wear the crown, otherwise only rank 1 does.
  bool hasCrown = player.Rank == 1 || (isTeam && player.Rank == 2);
  rank->SetText(std::to_string(player.Rank));
  rank->Owner().SetActive(!isTeam);
  // Team players show no rank number, so one without a crown, at rank 3 for instance, loses the
  // disc as well.
  disc->SetActive(!isTeam || hasCrown);
  crown->SetActive(hasCrown);
}

// --- The game ---

void ClubResultNode::Show(const ClubChatScrollData& line) {
  bool isDuel = line.players.size() == 2;
  duel->SetActive(isDuel);
  table->SetActive(!isDuel);
  auto& places = isDuel ? duelists : players;
  // Clears what an earlier line left, since places without a player are not touched again below.
  for (auto& place : places) place->Owner().SetActive(false);
  for (const auto& player : line.players) {
    // Rank 1 goes to place 0. A rank of 0 wraps round to a huge number and is skipped by the range
    // test, just like a missing player, who gets places.size().
    size_t place = player ? size_t(player->Rank) - 1 : places.size();
    if (place >= places.size()) continue;
    places[place]->Owner().SetActive(true);
    places[place]->SetInfo(*player, isDuel);
  }
  // The first player speaks for the whole game.
  bool isTeam = !line.players.empty() && line.players[0] && !line.players[0]->team.empty();
  ShowGame(line, isTeam);
}

void ClubResultNode::ShowGame(const ClubChatScrollData& line, bool isTeam) {
  auto& locale = The<LocaleManager>();
  // The row can get a new line in the middle of a slide. The flag is reset by hand so that More
  // doesn't depend on the old slide reaching its last step.
  KillTweens(*details);
  isSliding_ = false;
  YrHelper::UpdateLocalPosY(*details, kRestY);
  modeIcon->SetSprite(isTeam && line.roomCost > 0 ? "Sprites/social/stat_team" : "Sprites/look/vs");
  bet->Owner().SetActive(line.roomCost > 0);
  bet->SetText(locale.GetLocaleString("BET") + " " + NumberFormatter::ToSimpleK(line.roomCost));
  roomType->SetText(line.gameType == wire::GameType::SnakeAndLadder
                        ? locale.GetLocaleString("SNAKES_LADDERS")
                        : locale.GetLocaleString("MODE") + ": " +
                              locale.GetLocaleRoomType(line.roomType));
}

void ClubResultNode::Onclick_More() {
  // ShowGame hides the bet when the room cost nothing, and then there is no slide.
  if (isSliding_ || !bet->Owner().IsActive()) return;
  isSliding_ = true;
  // With two slides of 0.4 seconds and the wait of 2, More is locked for 2.8 seconds. The last
  // step holds a Ref and tests it, because the node may be gone by then.
  Sequence()
      .Append(MoveLocalY(*details, kMoreY, kSlideSeconds).SetEase(Ease::kInOutBack))
      .Wait(2)
      .Append(MoveLocalY(*details, kRestY, kSlideSeconds).SetEase(Ease::kInOutBack))
      .Call([self = Ref<ClubResultNode>(this)] {
        if (self) self->isSliding_ = false;
      });
}

}  // namespace game
