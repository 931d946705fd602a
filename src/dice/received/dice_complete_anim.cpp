/*
 * Shows over the lobby that a dice is complete. The "dice-complete-anim" event reaches
 * ShowDiceComplete, which queues the show through ShowInLobby. When its turn comes,
 * ShowDiceCompleteAnim fills in the picture and amounts and starts separate sequences for the
 * rewards and the dice, which hide their objects at the end.
 */
#include "dice/received/dice_complete_anim.h"

#include "account/config_manager.h"
#include "dice/dice_picture.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "engine/world.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "lobby/popups.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceCompleteAnim> components;

constexpr float kGrow = 0.8f;

// The object is held by reference, so it must outlive the sequence.
Sequence HideAtEnd(Sequence steps, Object& object) {
  steps.OnComplete([&object] { object.SetActive(false); });
  return steps;
}

}  // namespace

void DiceCompleteAnim::OnCreated() {
  ListenWhileShown("dice-complete-anim", this, &DiceCompleteAnim::ShowDiceComplete);
}

void DiceCompleteAnim::ShowDiceComplete(const EventDataDiceComplete& dices) {
  if (dices.completedDiceIds.empty()) return;
  // Takes copies of the first id and the points, because the event's data may be gone by the time
  // this runs. Further completed dices are not shown.
  ShowInLobby(WaitlistType::None, [self = Ref<DiceCompleteAnim>(this),
                                   id = dices.completedDiceIds[0], points = dices.clubPoints] {
    // This component may have been destroyed while the show was waiting.
    if (self) self->ShowDiceCompleteAnim(id, points);
  });
}

void DiceCompleteAnim::ShowDiceCompleteAnim(const std::string& diceId, int clubPoints) {
  const auto* found = The<ConfigManager>().GetDiceCollectionConfig().basicDices.Get(diceId);
  // Covers both an id that the config lacks and an entry that is null.
  if (!found || !*found) return;
  const wire::NewDice& info = **found;
  ShowDice(*diceImage, diceId, 1);
  diceName->SetLocaleText(info.diceName);
  coinCount->SetText(NumberFormatter::ToSimpleK(info.coins));
  gemCount->SetText(NumberFormatter::ToSimpleK(info.gems));
  cpCount->SetText(NumberFormatter::ToSimpleK(clubPoints));
  background->SetActive(true);
  ShowReward(*coins, -150);
  ShowReward(*gems, 50);
  if (clubPoints != 0) ShowReward(*cp, 250);
  FlyToCollection();
  // The sequences last 3 s: 0.8 + 1.2 + 0.8 + 0.2 for a reward, 0.8 + 1.2 + 1 for the dice. The
  // background goes 0.2 s after them.
  After(3.2f, [this] { background->SetActive(false); });
}

void DiceCompleteAnim::ShowReward(Object& reward, float x) {
  reward.SetActive(true);
  // Position and scale are set anew, as the last run left the reward higher up and at scale 0.
  reward.SetLocalPosition({x, -350});
  reward.SetScale(0.2f);
  Sequence steps;
  steps.Append(ScaleTo(reward, 1, kGrow)).Append(MoveLocalY(reward, -200, 1.2f)).Wait(0.8f);
  HideAtEnd(steps.Append(ScaleTo(reward, 0, 0.2f)), reward);
}

void DiceCompleteAnim::FlyToCollection() {
  dice->SetActive(true);
  dice->SetLocalPosition({0, 100});
  dice->SetScale(0.2f);
  Sequence steps;
  steps.Append(ScaleTo(*dice, 1, kGrow)).Wait(1.2f).Append(ScaleTo(*dice, 0, 1));
  Object* lobby = World::Current()->FindByTag("TabularLayer");
  // Without the lobby or its tab, the dice shrinks where it is.
  if (Object* tab = lobby ? lobby->FindDeep("diceCollection") : nullptr) {
    // Joined to the shrinking: the dice arrives after 0.8 s, shortly before it has vanished at 1
    // s.
    steps.Join(MoveTo(*dice, tab->Position(), 0.8f));
  }
  HideAtEnd(steps, *dice);
}

}  // namespace game
