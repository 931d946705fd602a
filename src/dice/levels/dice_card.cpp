/*
 * Shows one dice as a card: its picture, name, level and progress to the next level. SetDiceInfo
 * fills the card and passes the player's data on to SetDiceData, which picks between not found,
 * still collecting, ready to upgrade and no further level. Both return true only when there are
 * enough copies for an upgrade.
 */
#include "dice/levels/dice_card.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "dice/dice_picture.h"
#include "dice/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "wire/account/documents.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<DiceCard> components;

}  // namespace

float FillWidth(float fill, float fullWidth) {
  constexpr float kNothing = 10, kSliver = 27, kLeast = 26, kFrame = 4;
  float width = fill * fullWidth;
  if (width < kNothing) return 0;
  // Keeps a small amount visible. With a full width of 200, a fill of 0.04 gives 0, 0.1 gives 26,
  // 0.5 gives 100 and 1 gives 204.
  if (width > kNothing && width < kSliver) return kLeast;
  return fill == 1 ? width + kFrame : width;
}

std::string NameOf(const wire::DiceInfo& info) {
  const wire::Text& tag = The<ConfigManager>().GetDiceCollectionInfo(info.id).diceName;
  return tag.empty() ? std::string(info.name) : Localized(tag);
}

bool DiceCard::SetDiceInfo(const wire::DiceInfo& info, bool infoBtnActive) {
  diceId_ = info.id;
  upgradeEffect->Owner().SetActive(false);
  ShowDice(*dicePoster, diceId_, 1);
  diceInfoBtn->SetEnabled(infoBtnActive);
  diceName->SetText(NameOf(info));
  return SetDiceData(CurrentUser().GetDiceDataById(diceId_));
}

bool DiceCard::SetDiceData(const wire::DiceData& data) {
  bool isOwned = data.level > 0;
  found->SetActive(isOwned);
  notFound->SetActive(!isOwned);
  notFoundText->SetTag("NOT_FOUND_YET");
  dicePoster->SetGrey(!isOwned);
  cardBase->SetSprite(isOwned ? "Sprites/ui/card" : "Sprites/ui/panel_inner");
  // Turned off here because a dice that is not owned returns before ShowBar, which sets it
  // otherwise.
  animation->SetActive(false);
  if (!isOwned) return false;
  cardLevel->SetTag("LVL_NUM", {{"NUM", std::to_string(data.level)}});
  int needed = CurrentUser().GetDiceCountForLevel(data.level + 1);
  // No count for a next level means there is none: the bar is full and the copies are shown as
  // extra.
  if (needed <= 0) {
    ShowBar(Localized("DICE_EXTRA", "NUM", std::to_string(data.count)), 1, false);
    return false;
  }
  bool isReady = data.count >= needed;
  ShowBar(std::to_string(data.count) + "/" + std::to_string(needed),
          std::min(float(data.count) / float(needed), 1.0f), isReady);
  return isReady;
}

void DiceCard::ShowBar(const std::string& words, float fill, bool isReady) {
  count->SetText(words);
  animation->SetActive(isReady);
  fillerBar->SetSprite(isReady ? "Sprites/look/bar_green" : "Sprites/look/bar_blue");
  Object& bar = fillerBar->Owner();
  bar.SetSize({FillWidth(fill, fillerBase->Size().x), bar.Size().y});
}

void DiceCard::SetAsComingSoon() {
  // There is no dice behind this card, so the id is emptied and the info button is turned off
  // below. SetDiceInfo sets both again if the card is used for a dice.
  diceId_.clear();
  found->SetActive(false);
  notFound->SetActive(true);
  notFoundText->SetTag("COMING_SOON");
  diceName->SetText("");
  diceInfoBtn->SetEnabled(false);
  animation->SetActive(false);
  upgradeEffect->Owner().SetActive(false);
  dicePoster->SetSprite("Sprites/dice/face_0");
  dicePoster->SetGrey(true);
  cardBase->SetSprite("Sprites/ui/panel_inner");
}

void DiceCard::OpenDiceInfo() {
  Click();
  modals::OpenDiceInfoModal(diceId_);
}

void DiceCard::PlayUpgrade() {
  // SetDiceInfo and SetAsComingSoon switch the effect's object off, so it has to be on before it
  // plays.
  upgradeEffect->Owner().SetActive(true);
  upgradeEffect->Play();
}

}  // namespace game
