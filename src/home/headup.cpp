/*
 * Copies the current user's balances, level, avatar and number of active friends into the bar's
 * widgets when events announce a change. Balances take two paths: the gold and gems updates fly up
 * to the new amount, while the other handlers set it at once. A repeated look catches amounts that
 * no event has brought up to date. The button handlers only click and open a dialog.
 */
#include "home/headup.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/modals.h"
#include "economy/store_type.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "services/mobile_services_manager.h"
#include "social/friend_list_type.h"
#include "social/friends_manager.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"

namespace game {
namespace {

const Components<Headup> components;

}  // namespace

void Headup::OnCreated() {
  ListenWhileShown("gold-update", this, &Headup::GoldUpdate);
  ListenWhileShown("gems-update", this, &Headup::GemsUpdate);
  ListenWhileShown("update_ui_values", this, &Headup::UIUpdate);
  ListenWhileShown("hud-update", this, &Headup::NoAnimUpdate);
  ListenWhileShown("currency-value", this, &Headup::SetCurrencyValue);
  ListenWhileShown("update-selfavatar", this, &Headup::SelfAvatarUpdated);
  ListenWhileShown("user-get", this, &Headup::SelfAvatarUpdated);
  ListenWhileShown("status-count-update", this, &Headup::StatusCountUpdate);
  ListenWhileShown("lobby-chat-fetched", this, &Headup::LobbyChatFetched);
  ListenWhileShown("lobby-chat-coming-from-notif", this, &Headup::OpenLobbyChat);
  constexpr float kLook = 3;
  Repeat("catch-up", kLook, kLook, [this] { CatchUp(); });
}

// Values may have changed while the bar was hidden and its listeners were not at work, so they are
// read afresh here, without animation.
void Headup::OnEnabled() {
  NoAnimUpdate();
  SelfAvatarUpdated();
  StatusCountUpdate();
}

void Headup::GoldUpdate() { gold->FlyUpTo(CurrentUser().gold); }

void Headup::GemsUpdate() { gems->FlyUpTo(CurrentUser().gems); }

// "1" is for the gems only, "2" for the coins only.
void Headup::UIUpdate(const EventDataStr* which) {
  // Each test excludes the other currency's code: "1" skips gold, "2" skips gems, and a missing
  // payload or any other value sets both.
  if (!which || which->value != "1") gold->Set(CurrentUser().gold);
  if (!which || which->value != "2") gems->Set(CurrentUser().gems);
}

void Headup::NoAnimUpdate() {
  const UserData& player = CurrentUser();
  gold->Set(player.gold);
  gems->Set(player.gems);
  const auto& islands = player.gemIslandData;
  // With a cap of zero there is nothing to compare, since a fill count of 0 would pass as full.
  // The badge then stays as it was.
  if (islands.maxGemMiningCap > 0) {
    gemNotif->SetActive(islands.fillCount >= islands.maxGemMiningCap);
  }
  ShowLevel();
}

// Runs on a timer, so it can fire without a player or under an open dialog, and then does nothing.
// Leaving early also keeps lastAmounts_ from the look before.
void Headup::CatchUp() {
  const UserData* player = The<UserManager>().GetUser();
  if (!player || !IsRunning() || The<ModalManager>().IsModalOpen()) return;
  // Nothing new may have been fetched for the message, or not in the lobby.
  if (FriendChats().IsReady()) LobbyChatFetched();
  // Nothing is on its way when all is as it was at the last look.
  std::array amounts{gold->Shown(), player->gold, gems->Shown(), player->gems};
  bool isRight = amounts[0] == amounts[1] && amounts[2] == amounts[3];
  // A difference must survive two looks. If 100 gold is shown and 150 owned, the first look only
  // records it; three seconds later the same four numbers raise "hud-update", which sets the
  // counters. A counter still flying shows another number by then and is left alone.
  if (std::exchange(lastAmounts_, amounts) == amounts && !isRight) Raise("hud-update");
}

// Progress is counted from the start of the level, not from zero. If a level runs from 100 to 300
// and the player has 150 xp, the meter reads "50 / 200", the share is 0.25, and with the default
// widths the fill is 35 + 85 * 0.25 = 56.25 wide.
void Headup::ShowLevel() {
  auto& configs = The<ConfigManager>();
  int64_t xp = CurrentUser().xp;
  int reached = configs.GetLevelForXp(xp);
  int64_t start = configs.GetMinXpForLevel(reached);
  int64_t span = configs.GetMaxXpForLevel(reached) - start;
  level->SetText(std::to_string(reached));
  levelMeter->SetText(NumberFormatter::WithThousands(xp - start) + " / " +
                      NumberFormatter::WithThousands(span));
  // A level without a span would divide by zero, so it counts as full.
  float share = span > 0 ? static_cast<float>(xp - start) / static_cast<float>(span) : 1;
  float width = xpFillMinWidth + (xpFillMaxWidth - xpFillMinWidth) * share;
  // The upper bound holds the fill inside the bar when xp exceeds the level's maximum.
  levelFill->SetSize({std::min(width, xpFillMaxWidth), levelFill->Size().y});
}

// Shows the amount the event carries and not the one in the user's data. Other currencies are
// ignored.
void Headup::SetCurrencyValue(const EventDataCurrency& currency) {
  if (currency.type == wire::GameCurrencyType::Gold) gold->Set(currency.count);
  if (currency.type == wire::GameCurrencyType::Gem) gems->Set(currency.count);
}

void Headup::SelfAvatarUpdated() { avatar->SetAvatarId(CurrentUser().GetAvatarId()); }

void Headup::StatusCountUpdate() {
  friendOnlineCount->UpdateCount(The<FriendsManager>().friendsActive);
}

void Headup::OnOpenStore() {
  Click();
  modals::OpenStoreModal(StoreType::Gold, -1, false);
}

void Headup::OnOpenGemStore() {
  Click();
  modals::OpenStoreModal(StoreType::Gem, -1, false);
}

void Headup::OnOpenProfile() {
  Click();
  modals::OpenProfileModal(CardOf(CurrentUser()));
}

void Headup::OpenProfileSettings() {
  Click();
  modals::OpenProfileSettingsModal();
}

void Headup::OpenGemIslandLayer() {
  Click();
  modals::OpenGemIslandLayer();
}

void Headup::OpenFriendList() {
  Click();
  modals::OpenFriendPicker(FriendListType::Challenge, "LOGIN_WITH_FB", "INVITE", "SPREAD_LOVE");
}

// Without a friend's id, the list of all chats.
void Headup::OpenLobbyChat(const std::string& fbid) {
  modals::OpenSimpleFriendList(FriendListType::LobbyChat, "INVITE", "SPREAD_LOVE", fbid);
}

// The player came by a message about a chat.
void Headup::LobbyChatFetched() {
  // Held by reference so that the exchange below empties the manager's own field. Otherwise
  // CatchUp would open the chat again at every look.
  std::string& opened = The<MobileServicesManager>().LobbyChatNotificationOpenedFbid;
  if (opened.empty()) return;
  std::string fbid = std::exchange(opened, {});
  OpenLobbyChat(fbid == "1" ? "" : fbid);
}

}  // namespace game
