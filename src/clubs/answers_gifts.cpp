/*
 * Handles the server's answers about gifts within a club. A donation changes the player's balance
 * or dice at once, except for a gift that comes during a game: it only sets checkPendingReward.
 * The answer with the pending gifts carries new totals, which replace the balances instead of
 * adding to them. Offers are put in order and raised one by one as chat messages, and a claimed
 * offer gives gems or shows why it can't.
 */
#include <algorithm>

#include "account/answer_dispatch.h"
#include "account/config_manager.h"
#include "account/ready_dices.h"
#include "account/user_manager.h"
#include "clubs/modals.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "lobby/popups.h"
#include "net/network.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "table/game_manager.h"
#include "wire/economy/pending_reward.h"
#include "wire/social/club_prizes.h"

// What the members of a club give each other.
namespace game {
namespace {

enum class Donation : int32_t { Coins = 6, Gems = 7, DiceFace = 8 };

// --- Donations. The donor gets an answer too, in which the amount is not above 0. ---

void CountOwnDonation(UserData& player, const char* message) {
  FloatMessage(message);
  The<ClubManager>().IncrementDonation(player.gameCode);
  if (player.clubData) ++player.clubData->donations;
}

void OnFace(UserData& player, const wire::DonationsReceived& donation) {
  // The sign tells the side: FaceId 3 adds one face 3, while -3 takes one face 3 from the donor,
  // hence the negated face and the count of -1.
  bool received = donation.FaceId >= 1;
  if (received) {
    FloatMessage("DICE_RECEIVED");
    player.AddNewDice(donation.DiceId, donation.FaceId, 1);
  } else {
    player.AddNewDice(donation.DiceId, -donation.FaceId, -1);
    CountOwnDonation(player, "DONATED_DICE");
  }
  // Has to see the changed faces, so it comes after AddNewDice and before readyBasicDices is read
  // below.
  FindReadyDices(player);
  Raise("dice-notif-update");
  Raise("update_dice_collection_ui", std::string(donation.DiceId));
  bool isReady = std::ranges::count(player.readyBasicDices, donation.DiceId) > 0;
  if (received && isReady) CollectDices({donation.DiceId}, FaceSource::Club);
}

void OnMoney(UserData& player, const wire::DonationsReceived& donation, int64_t& balance,
             int amount, const char* animation, const char* donated) {
  // The balance is the player's own gold or gems, by reference. A donor's amount is negative: 200
  // with -50 becomes 150.
  balance += amount;
  Raise("hud-update");
  if (amount < 1) return CountOwnDonation(player, donated);
  EventClubDonationReceive data;
  data.donorName = donation.donorName;
  data.amt = amount;
  Raise(animation, data);
}

void OnDonation(const wire::DonationsReceived& donation) {
  bool isPlaying = The<GameManager>().gameState != wire::GameState::InActive;
  bool isOwn = donation.coins < 1 && donation.gems < 1 && donation.FaceId < 1;
  // The server keeps a gift until the lobby asks for it.
  if (isPlaying && !isOwn) {
    The<UserManager>().checkPendingReward = true;
    return;
  }
  // During a game only the player's own donation gets this far, and nothing is asked for it.
  if (!isPlaying) Network::Send("us", "CPR", wire::Text());
  UserData& player = CurrentUser();
  switch (static_cast<Donation>(donation.type)) {
    case Donation::DiceFace:
      return OnFace(player, donation);
    case Donation::Gems:
      return OnMoney(player, donation, player.gems, donation.gems, "show-anim-gems",
                     "DONATED_GEMS");
    case Donation::Coins:
      return OnMoney(player, donation, player.gold, donation.coins, "show-anim-coins",
                     "DONATED_COINS");
  }
}

void OnPendingDonations(const wire::PendingRewardAck& ack) {
  if (ack.donationReceived.empty()) return;
  // The modal may open later, so it holds its own copy of the gifts. If NoteNews says no, none
  // opens, but the totals below are still taken.
  if (auto gifts = Filled(ack.donationReceived); NoteNews(gifts)) {
    ShowInLobby(WaitlistType::DiceReceive, [gifts] { modals::OpenDonationRecieveModal(gifts); });
  }
  UserData& player = CurrentUser();
  player.SetFaces(ack.myDices);
  player.SetGold(ack.coins);
  player.SetGem(ack.gems);
  FindReadyDices(player);
  Raise("hud-update");
}

// Takes the raw text, so that the flag is settled before anything is decoded. Outside a game it
// becomes false; during one it keeps its value.
void OnPendingDonationsText(std::string_view data) {
  // Whatever the answer says, it has come. One that is late says nothing of the game that has
  // begun.
  bool isPlaying = The<GameManager>().gameState != wire::GameState::InActive;
  The<UserManager>().checkPendingReward &= isPlaying;
  Decoded<OnPendingDonations>(data);
}

// --- Offers, whose buyer gives something to the others ---

void OnOffers(const wire::GetClubOfferDonationAck& answer) {
  const std::string& self = CurrentUser().gameCode;
  auto lines = Filled(answer.Payload);
  for (wire::ClubChatMessage& line : lines) ChatManager::SetExpiryTime(line);
  // The player's own come first, the last one in front.
  auto others = std::ranges::stable_partition(lines, [&](const wire::ClubChatMessage& line) {
    return std::ranges::any_of(line.donors, [&](const auto& donor) { return donor == self; });
  });
  // With A and C as own offers, A, B, C, D was partitioned into A, C, B, D and now becomes C, A,
  // B, D. The others keep their order.
  std::reverse(lines.begin(), others.begin());
  for (const wire::ClubChatMessage& line : lines) {
    EventSendChatMessage data;
    data.msg = &line;
    data.type = wire::ChatType::CLUB;
    Raise("send-message", data);
  }
}

int PointsForGifts(const UserData& player) {
  wire::ClubLeague league = player.clubData ? player.clubData->clubLeague : wire::ClubLeague::None;
  return MinClubPoints(The<ConfigManager>().GetClubLeagueConfig(), league);
}

// Codes 1 to 4 give a locale key, while 5 gives finished text, as it contains the points needed.
// Any other code gives an empty string, on which OnGift adds the gems.
std::string ReasonFor(std::string_view error) {
  if (error == "1") return "GIFT_ALREADY_COLLECTED";
  if (error == "2") return "CANNOT_COLLECT_OWN_DONATION";
  if (error == "3") return "SOMETHING_WENT_WRONG";
  if (error == "4") return "ALL_GIFTS_COLLECTED";
  if (error != "5") return "";
  return Localized("EARN_MIN_CP_FOR_REWARDS", "CLUB_POINTS",
                   std::to_string(PointsForGifts(CurrentUser())));
}

void OnGift(const wire::ClaimClubOfferDonationAck& answer) {
  const wire::ClubOfferCollectData& gift = Need(answer.Payload);
  std::string reason = ReasonFor(gift.error);
  if (!reason.empty()) return FloatMessage(reason);
  CurrentUser().gems += gift.gems;
  Raise("gems-update");
  Raise("show-club-gems-anim", gift.gems);
}

const AnswerHandlers clubGiftAnswers = {
    {"CDMA", Decoded<OnDonation>},
    {"PRA", OnPendingDonationsText},
    {"GCDA", Decoded<OnOffers>},
    {"COCA", Decoded<OnGift>},
};

}  // namespace
}  // namespace game
