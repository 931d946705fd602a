/*
 * Moves coins, gems and dice between members of a club, and hands out shares of club packs. Donate
 * changes both balances at once through Move, then notes the gift for the receiver and counts it
 * on the request in the feed. The notes are news, not money still to be paid: TellWaiting reports
 * and drops them, Forget just drops them. ShowOffers gathers the offers kept in the members'
 * records, where TakeShare looks for the wanted one.
 */
#include <algorithm>
#include <ctime>

#include "server/club_chat.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/pending_reward.h"
#include "wire/formatter.h"
#include "wire/social/club_donation.h"

using OffersAnswer = wire::Message<wire::List<wire::Box<wire::ClubChatMessage>>>;
using ShareAnswer = wire::Message<wire::ClubOfferCollectData>;
template struct wire::Formatters<wire::Records<OffersAnswer, ShareAnswer>>;

// What the members of a club give each other: answers to their requests, and shares of the club
// packs that somebody buys.
namespace server {
namespace {

using wire::ChatMessageType;

// What one gift of coins is worth, whatever the request says.
constexpr int kCoins = 100;
// Gems for each claim. They are added to the taker and not taken from the buyer.
constexpr int kShare = 5;

// Two players without a club are not together, but a member is together with themselves. That is
// why Donate and Claim rule out the own player separately.
bool AreTogether(const Player& one, const Player& other) {
  return one.user.userClubData && other.user.userClubData &&
         one.user.userClubData->clubCode == other.user.userClubData->clubCode;
}

// --- Donations. They wait until the receiver has confirmed them. ---

// Takes it from the donor and gives it to the other. False when the donor has none to spare.
bool Move(wire::UserPayload& donor, wire::UserPayload& receiver, wire::DonationsReceived& gift) {
  if (gift.type == 8) {
    int64_t* own = donor.diceData.Get(gift.DiceId);
    wire::DiceValue left(own ? *own : 0);
    // The donor keeps one copy at least: of 2 one may go, of 1 none. It also has to be checked
    // before own is written through, since that is null without an entry.
    if (left.Copies(gift.FaceId) < 2) return false;
    left.Add(gift.FaceId, -1);
    *own = left.Packed();
    int64_t& theirs = receiver.diceData[gift.DiceId];
    wire::DiceValue received(theirs);
    received.Add(gift.FaceId, 1);
    theirs = received.Packed();
    return true;
  }
  // Both amounts are checked before either balance changes, so a refusal leaves the two players as
  // they were.
  if (donor.coins < gift.coins || donor.gems < gift.gems) return false;
  donor.coins -= gift.coins;
  receiver.coins += gift.coins;
  donor.gems -= gift.gems;
  receiver.gems += gift.gems;
  return true;
}

void Donate(Session& session, const wire::PostChat& post) {
  Player& me = session.Me();
  const wire::ClubChatMessage* wish = post.data.get();
  Player* receiver = wish ? session.server.players.FindByGameCode(wish->gameCode) : nullptr;
  if (!receiver || receiver == &me || !AreTogether(me, *receiver)) return;
  wire::DonationsReceived gift{
      .donorName = me.user.name, .donorAvatarID = me.user.avatarId, .userID = me.user.userId};
  if (wish->type == ChatMessageType::RequestCoin) {
    gift.type = 6;
    gift.coins = kCoins;
  } else if (wish->type == ChatMessageType::RequestGem) {
    gift.type = 7;
    gift.gems = 1;
  } else {
    gift.type = 8;
    gift.DiceId = wish->diceID;
    gift.FaceId = wish->faceID;
  }
  // From here on the gift has happened; a refused one is neither counted nor announced.
  if (!Move(me.user, receiver->user, gift)) return;
  ++me.user.userClubData->donations;
  receiver->donations.push_back(gift);
  // A die has neither coins nor gems and counts as 1; a gift of coins counts as 100, one of gems
  // as 1.
  int amount = std::max({gift.coins, gift.gems, 1});
  CountDonation(session.server, me, *receiver, wish->type, amount);
  Session* online = session.server.Find(receiver->user.userId);
  if (online) online->Send("us", "CDMA", gift);
  // The donor gets the same message with the signs turned, such as -100 coins. This has to follow
  // the receiver's message, which needs them positive.
  gift.coins = -gift.coins;
  gift.gems = -gift.gems;
  gift.FaceId = -gift.FaceId;
  session.Send("us", "CDMA", gift);
}

void Forget(Session& session) { session.Me().donations.clear(); }

void TellWaiting(Session& session) {
  Player& me = session.Me();
  // The balances already contain the gifts in the list.
  wire::PendingRewardAck waiting{
      .donationReceived = wire::List<wire::Box<wire::DonationsReceived>>::Empty(),
      .coins = me.user.coins,
      .gems = me.user.gems,
      .myDices = me.user.diceData};
  for (const auto& gift : me.donations) waiting.donationReceived.push_back(gift);
  me.donations.clear();
  session.Send("us", "PRA", waiting);
}

// --- Club packs ---

void ShowOffers(Session& session, const wire::Text&) {
  OffersAnswer answer;
  answer.Payload = wire::List<wire::Box<wire::ClubChatMessage>>::Empty();
  for (const auto& player : session.server.players.All()) {
    if (!AreTogether(session.Me(), *player)) continue;
    for (const auto& offer : player->clubOffers) answer.Payload.push_back(offer);
  }
  session.SendMessage("us", "GCDA", answer);
}

// Gives an error code, or an empty text once the share is taken. The donors of an offer are those
// who took from it, so who has a share hears "1" even when none is left.
const char* Claim(const Player& me, Player& buyer, wire::ClubChatMessage& offer) {
  if (&buyer == &me) return "2";
  if (std::ranges::count(offer.donors, me.user.gameCode) > 0) return "1";
  if (std::ssize(offer.donors) >= offer.maxAmt) return "4";
  offer.donors.push_back(me.user.gameCode);
  return "";
}

void TakeShare(Session& session, const wire::ClubOfferCollect& wanted) {
  Player& me = session.Me();
  // Stands when no offer of a fellow member has the wanted mark in its Text.
  wire::Text error = "3";
  for (const auto& player : session.server.players.All()) {
    if (!AreTogether(me, *player)) continue;
    for (auto& offer : player->clubOffers) {
      if (offer.Text == wanted.timeStamp) error = Claim(me, *player, offer);
    }
  }
  int gems = error.empty() ? kShare : 0;
  me.user.gems += gems;
  session.Send("us", "COCA", wire::ClubOfferCollectData{.gems = gems, .error = error});
}

const Handlers clubGifts = {
    {"us", "CDM", Decoded<Donate>},     {"us", "CPR", Decoded<Forget>},
    {"us", "PR", Decoded<TellWaiting>}, {"us", "GCD", Decoded<ShowOffers>},
    {"us", "COC", Decoded<TakeShare>},
};

}  // namespace
}  // namespace server
