/*
 * Shows one button per available die beside a pawn and passes the chosen number to the rules.
 * ShowTokenOptions keeps the moves and the pawn's indices, which ToolTipClicked reads later, so a
 * new call replaces the previous question. PlaceBody keeps the row on the screen and flips the
 * beak when the row goes below the pawn.
 */
#include "play/board/tooltip.h"

#include <algorithm>

#include "engine/world.h"
#include "foundation/event_manager.h"
#include "play/board/seat_look.h"
#include "rules/game_engine.h"
#include "table/table.h"

namespace game {
namespace {

const Components<Tooltip> components;

constexpr float kNumber = 80;
constexpr float kGutter = 12;
constexpr float kMargin = 8;

}  // namespace

void Tooltip::OnCreated() { ListenWhileShown("auto-enabled", this, &Tooltip::HideTooltip); }

bool Tooltip::IsTurned(int playerIndex) const {
  Table& table = TableOf(*this);
  if (table.gameConfiguration->isRemoteGame) return false;
  // Adding 4 keeps the remainder from going negative: player 0 seen from seat 3 gives corner 1,
  // which is turned.
  int corner = (playerIndex - table.gameData->GetSelfIndex() + 4) % 4;
  return corner == 1 || corner == 2;
}

void Tooltip::ShowTokenOptions(Vec2 position, const rules::Moves& moves, int playerIndex,
                               int tokenIndex) {
  moves_ = moves;
  playerIndex_ = playerIndex;
  tokenIndex_ = tokenIndex;
  bool turned = IsTurned(playerIndex);
  Owner().SetRotation(turned ? 180 : 0);
  Owner().SetPosition(position);
  Owner().SetActive(true);

  tooltipBase->SetSprite(SeatSprite("choice", playerIndex));
  PlaceBody(position, turned);
  // PlaceBody must have run, as it sets this scale to 1 or -1; the buttons shift by 12 or -12 to
  // match the beak.
  float fromBeak = tooltipBase->Owner().Scale().y * 12;
  for (size_t i = 0; i < numbers.size(); ++i) {
    Object& button = *numbers[i]->Owner().Parent();
    button.SetActive(i < moves.size());
    if (i >= moves.size()) continue;
    numbers[i]->SetText(std::to_string(moves[i].num));
    // Centres the row on the body: three moves stand at -92, 0 and 92, two at -46 and 46.
    float place = float(i) - float(moves.size() - 1) / 2;
    button.SetLocalPosition({place * (kNumber + kGutter), fromBeak});
  }
  Owner().SetScale(0.6f);
  ScaleTo(Owner(), 1, 0.12f).SetEase(Ease::kOutBack);
}

void Tooltip::PlaceBody(Vec2 pawn, bool turned) {
  constexpr float kAbovePawn = 176, kBelowPawn = 118, kNeeded = 353;
  Vec2 screen = World::Current()->ScreenUnits();
  float width = float(moves_.size()) * (kNumber + kGutter) + kGutter;
  float room = screen.x / 2 - width / 2 - kMargin;
  // Two moves make a width of 196. On a screen 720 wide that leaves a room of 254, so a pawn at
  // 300 shifts the body by -46. The clamp needs a room of at least 0.
  float shift = std::clamp(pawn.x, -room, room) - pawn.x;
  // For a turned player up is the other way, so the height is mirrored here and the sideways shift
  // is negated below.
  bool below = (turned ? -pawn.y : pawn.y) > screen.y / 2 - kNeeded;
  body->SetSize({width, body->Size().y});
  body->SetLocalPosition({turned ? -shift : shift, below ? -kBelowPawn : kAbovePawn});
  // The beak points at the pawn.
  tooltipBase->Owner().SetScale({1, below ? -1.f : 1.f});
}

void Tooltip::ToolTipClicked(int option) {
  // A negative option becomes a huge size_t and is refused by the same comparison.
  if (!Owner().IsActive() || size_t(option) >= moves_.size()) return;
  HideTooltip();
  Table& table = TableOf(*this);
  if (table.gameState == wire::GameState::InActive) return;
  table.gameEngine->TokenClicked(playerIndex_, tokenIndex_, moves_[size_t(option)].num);
}

}  // namespace game
