/*
 * Lets the player ask the club for coins, gems or a die face. OnEnabled shows either the choices
 * or the time left to wait, and OnUpdate counts down to closing. Coins and gems are posted
 * straight from Ask; for dice a modal opens, and its choice comes back as the event
 * "request-dice".
 */
#include "clubs/feed/ask_popup.h"

#include "account/user_manager.h"
#include "clubs/modals.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/chat/club_post.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"

namespace game {
namespace {

using enum wire::ChatMessageType;

const Components<AskPopup> components;

constexpr float kShownSeconds = 3;
constexpr int64_t kRequestSeconds = 600;

int64_t SecondsToWait() { return CurrentUser().requestTimer - YRTime::UnixTimeNow(); }

// Needs a known club, which the callers check first. Any type but coins and gems gets the limit
// for dice.
wire::ClubChatMessage RequestFor(wire::ChatMessageType type) {
  wire::ClubChatMessage line = NewClubLine(type, "");
  line.diceID = "";
  line.donors = wire::List<wire::Text>::Empty();
  const wire::ClubData& club = *The<ClubManager>().clubData;
  line.maxAmt = type == RequestCoin  ? club.ClubMaxCoinReq
                : type == RequestGem ? club.ClubMaxGemReq
                                     : club.ClubMaxDiceReq;
  line.expiry = std::to_string(YRTime::UnixTimeNow() + kRequestSeconds);
  return line;
}

std::string UpTo(int limit) { return Localized("UP_TO", "NUM", std::to_string(limit)); }

}  // namespace

// The popup may have closed itself while the player is still choosing a die, so it listens even
// when hidden.
void AskPopup::OnCreated() { Listen("request-dice", this, &AskPopup::RequestDice); }

void AskPopup::OnEnabled() {
  const auto& club = The<ClubManager>().clubData;
  // Must come first, as the limits and ShowChoices read the club without a check.
  if (!club || The<ChatManager>().requestSend) return ClosePopup();
  showTimer = kShownSeconds;
  container->SetScale(0.6f);
  ScaleTo(*container, 1, 0.2f);
  bool canAsk = SecondsToWait() <= 0;
  requestContainer->SetActive(canAsk);
  waitContainer->SetActive(!canAsk);
  maxCoinReq->SetText(UpTo(club->ClubMaxCoinReq));
  maxGemReq->SetText(UpTo(club->ClubMaxGemReq));
  maxDiceReq->SetText(UpTo(club->ClubMaxDiceReq));
  ShowChoices();
}

void AskPopup::ShowChoices() {
  const wire::ClubData& club = *The<ClubManager>().clubData;
  askCoins->SetActive(club.switchAskCoins);
  askGems->SetActive(club.switchAskGems);
  askDices->SetActive(club.switchAskDices);
  struct Size {
    Vec2 panel, choices;
  };
  constexpr Size kSizes[] = {
      {{300, 260}, {267, 100}}, {{300, 350}, {267, 200}}, {{300, 400}, {267, 250}}};
  // Each switch counts as 0 or 1, so two choices take the second size, a panel of 300 by 350. With
  // none the sizes stay as they are.
  int choices = club.switchAskCoins + club.switchAskGems + club.switchAskDices;
  if (choices == 0) return;
  askContainerBase->SetSize(kSizes[choices - 1].panel);
  askContainerLayoutBase->SetSize(kSizes[choices - 1].choices);
}

void AskPopup::OnUpdate() {
  timer->SetText(YRTime::FormatTime(int32_t(SecondsToWait()), 2, true));
  showTimer -= World::Current()->Delta();
  if (showTimer < 0) ClosePopup();
}

void AskPopup::Ask(wire::ChatMessageType type) {
  Click();
  if (modals::CanShowNetworkError(true)) return;
  // Without a club RequestFor is not reached. If the line can't be posted, the popup stays open
  // for another try.
  if (!The<ClubManager>().clubData || PostToClub(RequestFor(type))) ClosePopup();
}

void AskPopup::OnClickAskDice() {
  if (modals::CanShowNetworkError(true)) return;
  modals::OpenChooseDiceRequestModal();
}

void AskPopup::RequestDice(const EventDataRequestDice& wanted) {
  if (!Network::IsConnected() || !The<ClubManager>().clubData) return;
  ClosePopup();
  wire::ClubChatMessage line = RequestFor(wire::ChatMessageType::RequestDice);
  line.diceID = wanted.diceId;
  // The event counts faces from 0, the request from 1: 2 becomes 3.
  line.faceID = wanted.faceId + 1;
  // The choice is gone by now.
  if (!PostToClub(line)) FloatMessage("SOMETHING_WENT_WRONG");
}

}  // namespace game
