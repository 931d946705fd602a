/*
 * Draws an invitation to a game and lets the player join it. Show keeps a copy of the line, from
 * which ShowCost and a later tap work. The tap compares the price with the player's gold, then
 * either opens the store or passes a configuration built from the line to the GameManager. The
 * spinner also serves as a lock: while it is on, further taps are ignored, until Show switches it
 * off.
 */
#include "clubs/feed/club_invite_node.h"

#include "account/user_manager.h"
#include "clubs/feed/in_order.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_helper.h"
#include "lobby/table_manager.h"
#include "rules/game_configuration.h"
#include "table/game_manager.h"
#include "wire/table/game_name.h"

namespace game {
namespace {

const Components<ClubInviteNode> components;

constexpr float kHintSeconds = 3;
constexpr const char* kHint = "hint";
// The price stands beside its coin.
constexpr float kPriceX = 25;

}  // namespace

void ClubInviteNode::Show(const ClubChatScrollData& line) {
  line_ = line;
  auto& locale = The<LocaleManager>();
  spinner->SetActive(false);
  std::string game = locale.GetLocaleString(wire::GameNameTag(line.gameType, line.roomType));
  // The name is replaced last, so a name that contains GAME_TYPE stays as it is.
  message->SetText(InOrder(locale.GetLocaleReplace("CLUB_GAME_INVITE_MESSAGE", "GAME_TYPE", game,
                                                   "NAME", characters::Isolated(line.name))));
  code->SetText(locale.GetLocaleString("JOIN_CODE") + ": " + line.roomID);
  bool isPrivate = line.gameMode == wire::GameMode::Private;
  modeIcon->SetSprite(isPrivate ? "Sprites/look/play_badge" : "Sprites/social/stat_team");
  ShowCost();
}

void ClubInviteNode::ShowCost() {
  // Both conditions count: a private game for 500 shows its price, and a game that isn't private
  // keeps the coin even at 0.
  bool isFree = line_.gameMode == wire::GameMode::Private && line_.roomCost <= 0;
  coinIcon->SetActive(!isFree);
  hint->SetActive(!isFree);
  YrHelper::UpdateLocalPosX(joinText->Owner(), isFree ? 0 : kPriceX);
  if (isFree) {
    // The row may have shown a game with a price before, whose timer could still be running.
    CancelRepeat(kHint);
    return joinText->SetText(characters::Title(characters::Lower(Localized("JOIN"))));
  }
  joinText->SetText(NumberFormatter::ToSimpleK(line_.roomCost));
  // Works as a single timer: the first run hides the hint and cancels the repeat.
  Repeat(kHint, kHintSeconds, kHintSeconds, [this] {
    hint->SetActive(false);
    CancelRepeat(kHint);
  });
}

void ClubInviteNode::OnClick_Join() {
  if (spinner->IsActive()) return;
  Click();
  // Having exactly the price is enough: at 500, a player with 500 joins and one with 499 gets the
  // store. This returns before the spinner starts, so the button can be used again.
  if (CurrentUser().gold < line_.roomCost) {
    if (auto* lobby = TableManager::InScene()) lobby->OpenStore(0);
    return;
  }
  spinner->SetActive(true);
  The<DeviceManager>().SetGameType(line_.gameType);
  rules::GameConfiguration game;
  game.gameMode = line_.gameMode;
  game.gameType = line_.gameType;
  game.roomType = line_.roomType;
  game.roomId = line_.roomID;
  game.isRemoteGame = true;
  The<GameManager>().Init(game);
}

}  // namespace game
