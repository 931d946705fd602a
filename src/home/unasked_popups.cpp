#include "home/unasked_popups.h"

#include "account/app_review_manager.h"
#include "account/moments.h"
#include "account/user_manager.h"
#include "dice/modals.h"
#include "economy/modals.h"
#include "engine/phone.h"
#include "engine/phone/permissions.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "home/lobby_rules.h"
#include "lobby/popups.h"
#include "services/mobile_services_manager.h"
#include "social/modals.h"
#include "table/game_manager.h"

namespace game {
namespace {

constexpr const char* kSaleShown = "hasShownRamadanSaleModal";
constexpr const char* kNewbieOfferShown = "hasShownNewbieOfferModal";
constexpr const char* kVoicePrompts = "countVoiceChatModal";
constexpr const char* kUndoLessonGames = "undo-lesson-games";

bool IsWaiting(WaitlistType type) { return The<WaitlistManager>().GetCountByType(type) > 0; }

// Once a login, and never in the way of a message that has opened the game.
const Hearer queueSale(playerArrived, [] {
  if (!CurrentUser().saleOffer || The<MobileServicesManager>().appOpenedThroughNotification) return;
  ShowOffer([] {
    const auto& sale = CurrentUser().saleOffer;
    if (sale) modals::OpenSaleModal(*sale, false);
  });
});

}  // namespace

void QueueReview(const UserData& player) {
  const GameManager& games = The<GameManager>();
  if (!IsReviewDue(player, games.LastRank) || !games.lastEvent.empty() ||
      YRPlayerPrefs::GetBool(Prefs::RateDone) || IsWaiting(WaitlistType::InAppReview)) {
    return;
  }
  auto ask = [review = *player.appReview] {
    // The next game may have been lost before its turn came.
    if (!IsReviewDue(CurrentUser(), The<GameManager>().LastRank)) return;
    auto& reviews = The<AppReviewManager>();
    reviews.Run(reviews.CheckAndShowReviewPopup(review.type, review.frequency));
  };
  ShowInLobby(WaitlistType::InAppReview, ask, Priority::LOW);
}

void QueueUndoLesson(const UserData& player) {
  // Once after a game, however often the player comes back to the lobby before the next.
  int games = player.gameStat.gamesPlayed;
  if (!IsUndoLessonDue(player) || YRPlayerPrefs::GetInt(kUndoLessonGames) == games ||
      IsWaiting(WaitlistType::TeachUndo)) {
    return;
  }
  YRPlayerPrefs::SetInt(kUndoLessonGames, games);
  // Its turn may come after the next game, in which the player may have taken a roll back.
  auto teach = [] {
    if (CurrentUser().undoNotUsed) modals::OpenTeachUndoModal();
  };
  ShowInLobby(WaitlistType::TeachUndo, teach, Priority::LOW);
}

void QueueSeasonalSale(const UserData& player) {
  if (!player.ramadanSaleOffer || YRPlayerPrefs::GetBool(kSaleShown)) return;
  ShowOffer([] {
    const auto& sale = CurrentUser().ramadanSaleOffer;
    if (!sale) return;
    YRPlayerPrefs::SetBool(kSaleShown, true);
    modals::OpenRamadanSaleModal(sale->coins, sale->gems, sale->diceID, false);
  });
}

void QueueVoicePrompt(const UserData& player) {
  int shown = YRPlayerPrefs::GetInt(kVoicePrompts);
  auto& permissions = *ThePhone().permissions;
  if (!IsVoicePromptDue(player, shown) || permissions.IsGranted(Permission::kMicrophone)) return;
  ShowOffer([shown] {
    modals::OpenVoiceChatModal();
    YRPlayerPrefs::SetInt(kVoicePrompts, shown + 1);
  });
}

void QueueNewbieOffer(const UserData& player) {
  if (!player.newbieOffer || YRPlayerPrefs::GetBool(kNewbieOfferShown)) return;
  ShowOffer([] {
    const auto& offer = CurrentUser().newbieOffer;
    if (!offer) return;
    // Others come back at every start of the game.
    if (!offer->showOffer) YRPlayerPrefs::SetBool(kNewbieOfferShown, true);
    modals::OpenNewbieOfferModal(offer->coins, offer->gems, offer->chestType, offer->diceId,
                                 offer->packageId, false);
  });
}

}  // namespace game
