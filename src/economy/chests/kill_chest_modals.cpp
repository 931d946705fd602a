/*
 * Reminds of full kill chests and opens them all with one request. AskForRewards notes what the
 * player owns and sends it; the answer arrives as the event "open-chest", and ShowRewards lays out
 * a row for each prize. When the connection broke in between, BeginAnew either asks again or takes
 * the prizes from what was gained since the note.
 */
#include "economy/chests/kill_chest_modals.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/token_chest.h"
#include "economy/chests/way_out.h"
#include "economy/modals.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"

namespace game {
namespace {

const Components<KillChestInfoModal, KillChestRewardsModal, KillChestRewardsAfterTimer> components;

}  // namespace

// --- The reminder ---

void KillChestInfoModal::Initialize(bool final) {
  stubborn = final;
  close->SetActive(!final);
  timer->SetActive(!final);
  pageText1->SetTag(final ? "KILLCHEST_FINAL_ALERT1" : "KILLCHEST_ALERT1");
  pageText3->SetTag(final ? "KILLCHEST_FINAL_ALERT3" : "KILLCHEST_ALERT3");
  chestCount->UpdateCount(FullChests(wire::ChestType::KillChest));
}

void KillChestInfoModal::OnUpdate() {
  if (!timer->IsActive()) return;
  // Never below zero: 59.9 seconds become 59, and -3 becomes 0.
  int left = std::max(0, int(CurrentUser().killChestAutoTimeLeft));
  timeText->SetText(YRTime::FormatTime(left, 4, true));
}

void KillChestInfoModal::CollectAllKillChests() {
  if (modals::CanShowNetworkError(true)) return;
  modals::OpenKillChestRewardsModal();
  CloseModal();
}

// --- All at once ---

void KillChestRewardsModal::OnCreated() {
  ListenWhileShown("open-chest", this, &KillChestRewardsModal::OnOpenChest);
}

void KillChestRewardsModal::Initialize() {
  rewards->DestroyChildren();
  AskForRewards();
}

void KillChestRewardsModal::AskForRewards() {
  UserData& user = CurrentUser();
  user.newKills = 0;
  // Must be noted before the request goes out, or BeginAnew could miss prizes that were added
  // already.
  before_ = Belongings::Of(user);
  spinner->SetActive(true);
  wire::OpenChest request;
  request.chestId = user.chestData.ChestID;
  request.type = wire::ChestType::KillChest;
  request.level = The<ConfigManager>().GetLevelForXp(user.xp);
  Network::Send("us", "OAKC", request);
}

void KillChestRewardsModal::OnOpenChest(const EventChestData& answer) {
  // Rows in the list mean that the prizes are shown, so a further answer is ignored. That is why
  // Initialize empties the list before it asks.
  if (rewards->ChildCount() > 0) return;
  spinner->SetActive(false);
  if (answer.errorCode != 0 || !answer.chestRewards) {
    FloatMessage("ERROR_GENERIC");
    return OnFailed();
  }
  ShowRewards(*answer.chestRewards);
}

// The answer got lost with the connection, but the chests may be open.
void KillChestRewardsModal::BeginAnew() {
  // Chests that still count as full were not opened, so asking again is right. With none left, the
  // difference to before_ stands in for the lost answer.
  if (FullChests(wire::ChestType::KillChest) > 0) return AskForRewards();
  spinner->SetActive(false);
  ShowRewards(Belongings::Of(CurrentUser()).Since(before_));
}

void KillChestRewardsModal::ShowRewards(const wire::List<wire::ChestRewardData>& won) {
  // The gathered chests are done with: from now on KillChestLobby may open a full chest by itself
  // again.
  YRPlayerPrefs::SetBool(Prefs::KCTimeActive, false);
  PlaySound("arrange_cards");
  float delay = 0;
  for (const auto& each : won) {
    Object& row = Instantiate(reward, rewards.get());
    auto& card = *row.GetInChildren<RewardCard>();
    card.Show(each);
    Vec2 size = card.Owner().Scale();
    card.Owner().SetScale(0);
    // The delay grows before it is used: the cards start after 0.04, 0.08, 0.12 seconds and so on.
    ScaleTo(card.Owner(), size, 0.3f).SetEase(Ease::kOutBack).SetDelay(delay += 0.04f);
  }
}

// At once: no popup gets in between the chests and the lesson of the dice that was in them.
void KillChestRewardsModal::Hide() {
  BaseModal::Hide();
  Raise("back-from-chest-box");
}

void KillChestRewardsAfterTimer::Initialize() {
  spinner->SetActive(false);
  if (!modals::CanShowNetworkError(true)) KillChestRewardsModal::Initialize();
}

void KillChestRewardsAfterTimer::OnClickLobbyBtn() { CloseInLobby(*this); }

void KillChestRewardsAfterTimer::OnClickDiceCollectionBtn() {
  OpenDicesInLobby();
  CloseInLobby(*this);
}

}  // namespace game
