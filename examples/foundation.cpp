/*
 * Registers examples for general modals and messages that need no more than the logged-in player,
 * so each entry is a single call with its texts and numbers.
 */
#include "account/app_review_manager.h"
#include "account/modals.h"
#include "economy/modals.h"
#include "examples/example.h"
#include "foundation/common_modal_params.h"
#include "foundation/modal_manager.h"
#include "social/modals.h"

namespace examples {
namespace {

using game::AppReviewManager;
using game::ModalManager;
using game::The;

const Examples foundation = {
    {"CommonModal",
     [] {
       // The action does nothing but is still given, so that the button has something to call. The
       // texts are keys and not sentences.
       The<ModalManager>().OpenCommonModal({.greenBtnAction = [](engine::Button*) {},
                                            .greenBtnName = "OKAY",
                                            .heading = "NO_INTERNET",
                                            .message = "NO_INTERNET_CHECK"});
     }},
    {"LoaderModal", [] { The<ModalManager>().OpenLoaderModal("RECONNECTING"); }},
    {"LevelupModal", [] { game::modals::OpenLevelupModal(12); }},
    {"PaymentModal",
     [] {
       // The amount appears as text and as a number; the two must say the same, here 25'000 gold.
       game::modals::OpenPaymentModal("25,000 coins", wire::GameCurrencyType::Gold, 25'000,
                                      [](engine::Button*) {});
     }},
    {"ChooseLangModal", [] { game::modals::OpenChooseLangModal(); }},
    {"RateusModal", [] { The<AppReviewManager>().ShowPopup(1); }},
    {"UserDataModal", [] { game::modals::OpenUserDataModal(); }},
    {"FloatMessage", [] { game::FloatMessage("INVITE_SENT"); }},
};

}  // namespace
}  // namespace examples
