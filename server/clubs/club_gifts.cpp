/*
 * Moves coins, gems and dice between members of a club, with the lines of the club's feed as the
 * record of what is asked for, offered and already given. A donation is taken from the donor,
 * counted on the request and handed to the receiver, and both sides keep a note of it until the
 * client confirms it or is told of all that wait. Offers of club packs use the same lines: members
 * claim a share, and the line remembers who did. UpdateLine may erase a request once it is
 * complete, so whatever is needed from it has to be read before.
 */
#include "server/clubs/club_gifts.h"

#include <algorithm>

#include "server/clubs/club_chat.h"
#include "server/dices.h"
#include "server/handlers.h"
#include "server/quests.h"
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

constexpr int kCoins = 100;
constexpr int kOfferTime = 24 * 60 * 60;

// --- Donations. They wait until the receiver has confirmed them. ---

wire::DonationsReceived GiftFor(const wire::ClubChatMessage& request,
                                const wire::MemberData& donor) {
  // The amount depends on what the request still lacks, so this has to run before its count is
  // raised.
  wire::DonationsReceived gift{
      .donorName = donor.name, .donorAvatarID = donor.AvatarID, .userID = donor.userID};
  if (request.type == ChatMessageType::RequestCoin) {
    gift.type = 6;
    gift.coins = ShareOf(request);
  } else if (request.type == ChatMessageType::RequestGem) {
    gift.type = 7;
    gift.gems = ShareOf(request);
  } else {
    gift.type = 8;
    gift.DiceId = request.diceID;
    gift.FaceId = request.faceID;
  }
  return gift;
}

// False when the player has none to spare.
bool Take(wire::UserPayload& donor, const wire::DonationsReceived& gift) {
  // Coins and gems are both checked before anything changes, so a refusal leaves the donor's stock
  // as it was.
  if (donor.coins < gift.coins || donor.gems < gift.gems) return false;
  if (gift.type == 8) {
    int64_t* own = donor.diceData.Get(gift.DiceId);
    wire::DiceValue left(own ? *own : 0);
    // The donor keeps at least one copy of the face: with 2 copies one can go, with 1 none can.
    if (left.Copies(gift.FaceId) < 2) return false;
    left.Add(gift.FaceId, -1);
    *own = left.Packed();
  }
  donor.coins -= gift.coins;
  donor.gems -= gift.gems;
  return true;
}

void Deliver(Server& server, Player& receiver, const wire::DonationsReceived& gift) {
  wire::UserPayload& user = receiver.user;
  user.coins += gift.coins;
  user.gems += gift.gems;
  if (gift.type == 8) {
    GiveFaces(user, gift.DiceId, gift.FaceId, 1);
  }
  // The stock has grown already, whether or not the player is online. This note only serves to
  // tell them.
  receiver.donations.push_back(gift);
  if (Session* online = server.Find(user.userId)) online->Send("us", "CDMA", gift);
}

// None when it is over, or when this player can't give to it.
wire::ClubChatMessage* FindRequest(const Clock& clock, Club& club, const Player& me,
                                   const wire::ClubChatMessage& wish) {
  // The first line of this kind by this member decides, because PostToClub keeps only one of each.
  // The pointer leads into club.lines and holds only until a line is added or erased.
  for (wire::ClubChatMessage& line : club.lines) {
    if (!IsRequest(line) || line.type != wish.type || line.gameCode != wish.gameCode) continue;
    bool isOpen = !HasLapsed(clock, line) && line.gameCode != me.user.gameCode &&
                  std::ranges::count(line.donors, me.user.gameCode) == 0;
    return isOpen ? &line : nullptr;
  }
  return nullptr;
}

void Donate(Session& session, const wire::PostChat& post) {
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  if (!club || !post.data) return ReadAnew(session);
  wire::ClubChatMessage* request = FindRequest(session.server.clock, *club, me, *post.data);
  if (!request) return ReadAnew(session);
  // The gift is a copy, made while the request is sure to exist. GiveTo may complete the request
  // and erase it, so it must not be used after that call.
  wire::DonationsReceived gift = GiftFor(*request, MemberOf(me));
  // The client waits for news of the line.
  if (!Take(me.user, gift)) return UpdateLine(session.server, *club, *request);
  ++me.user.userClubData->donations;
  GiveTo(session.server, *club, MemberOf(me), *request);
  // Negative amounts mark the donor's side. TellWaiting leaves such notes out of what it lists as
  // received.
  gift.coins = -gift.coins;
  gift.gems = -gift.gems;
  gift.FaceId = -gift.FaceId;
  // The donor confirms it like a gift.
  me.donations.push_back(gift);
  session.Send("us", "CDMA", gift);
}

// The client confirms each one that it has shown as it came. Those from before wait until it asks
// for them or the player comes back.
void Forget(Session& session) {
  auto& donations = session.Me().donations;
  // Takes off the newest note, whichever side of a donation it is for. With none left, a
  // confirmation does nothing.
  if (!donations.empty()) donations.pop_back();
}

void TellWaiting(Session& session) {
  Player& me = session.Me();
  wire::PendingRewardAck waiting{
      .donationReceived = wire::List<wire::Box<wire::DonationsReceived>>::Empty(),
      .coins = me.user.coins,
      .gems = me.user.gems,
      .myDices = me.user.diceData};
  for (const auto& gift : me.donations) {
    bool isReceived = gift.coins > 0 || gift.gems > 0 || gift.FaceId > 0;
    if (isReceived) waiting.donationReceived.push_back(gift);
  }
  session.Send("us", "PRA", waiting);
  // The list is emptied as soon as the answer is sent. If that is lost, the notes return to the
  // front, ahead of those that came meanwhile. The callback refers to the player, who must still
  // exist then.
  if (!me.donations.empty()) {
    session.IfLost([&me, told = std::exchange(me.donations, {})] {
      me.donations.insert(me.donations.begin(), told.begin(), told.end());
    });
  }
  RewardQuests(session);
}

// --- Club packs ---

void ShowOffers(Session& session, const wire::Text&) {
  OffersAnswer answer;
  answer.Payload = wire::List<wire::Box<wire::ClubChatMessage>>::Empty();
  if (const Club* club = ClubOf(session.server, session.Me())) {
    for (const auto& line : club->lines) {
      if (line.type == ChatMessageType::ClubOffer && !HasLapsed(session.server.clock, line)) {
        answer.Payload.push_back(ForPhones(session.server.clock, line));
      }
    }
  }
  session.SendMessage("us", "GCDA", answer);
}

// On an offer, count is the gems for each member, maxAmt the number of shares, and donors those
// who have taken one. With maxAmt 10 the tenth claim passes and the eleventh gets "4". Null means
// that the player may claim.
const char* ReasonNotToClaim(const Player& me, const wire::ClubChatMessage& offer) {
  if (offer.gameCode == me.user.gameCode) return "2";
  if (std::ranges::count(offer.donors, me.user.gameCode) > 0) return "1";
  return std::ssize(offer.donors) >= offer.maxAmt ? "4" : nullptr;
}

void TakeShare(Session& session, const wire::ClubOfferCollect& wanted) {
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  // This error stays when the player has no club or no open offer has that name.
  wire::ClubOfferCollectData answer{.error = "3"};
  for (size_t i = 0; club && i < club->lines.size(); ++i) {
    wire::ClubChatMessage& offer = club->lines[i];
    bool isWanted = offer.type == ChatMessageType::ClubOffer && offer.Text == wanted.timeStamp;
    if (!isWanted || HasLapsed(session.server.clock, offer)) continue;
    if (const char* reason = ReasonNotToClaim(me, offer)) {
      answer.error = reason;
      break;
    }
    // Noted before the gems are given, so a second claim by the same player gets "1". UpdateLine
    // erases requests only, so the offer stays in the feed even when all shares are gone.
    offer.donors.push_back(me.user.gameCode);
    me.user.gems += offer.count;
    answer = {.gems = offer.count, .error = ""};
    UpdateLine(session.server, *club, offer);
    break;
  }
  session.Send("us", "COCA", answer);
}

const Handlers clubGifts = {
    {"us", "CDM", Decoded<Donate>},     {"us", "CPR", Decoded<Forget>},
    {"us", "PR", Decoded<TellWaiting>}, {"us", "GCD", Decoded<ShowOffers>},
    {"us", "COC", Decoded<TakeShare>},
};

}  // namespace

// A request for 250 coins that has 200 gets 50 more, not 100. Gems and dice go one at a time.
int ShareOf(const wire::ClubChatMessage& request) {
  int share = request.type == ChatMessageType::RequestCoin ? kCoins : 1;
  return std::min(share, request.maxAmt - request.count);
}

void GiveTo(Server& server, Club& club, const wire::MemberData& donor,
            wire::ClubChatMessage& request) {
  // Gift and receiver are read before UpdateLine, which may erase the request. With 200 of 250
  // coins the gift is 50; once count is 250, ShareOf would say 0.
  wire::DonationsReceived gift = GiftFor(request, donor);
  Player* receiver = server.players.FindByGameCode(request.gameCode);
  request.count += ShareOf(request);
  request.donors.push_back(donor.gameCode);
  UpdateLine(server, club, request);
  if (receiver) Deliver(server, *receiver, gift);
}

void PostOffer(Server& server, Club& club, const wire::MemberData& buyer, int gemsForEach,
               int shares) {
  // Its time is its name.
  int64_t now = server.clock.UnixSeconds();
  // Sees now as it grows. If an offer named 1000 exists, the next one in that second becomes 1001,
  // and its expiry moves along. TakeShare finds offers by this name.
  auto isTaken = [&](const auto& line) { return line.Text == std::to_string(now); };
  while (std::ranges::any_of(club.lines, isTaken)) ++now;
  PostToClub(server, club, buyer,
             {.type = ChatMessageType::ClubOffer,
              .Text = std::to_string(now),
              .count = gemsForEach,
              .maxAmt = shares,
              .donors = wire::List<wire::Text>::Empty(),
              .expiry = std::to_string(now + kOfferTime)});
}

void ShowGifts(Session& session) {
  if (!session.Me().donations.empty()) TellWaiting(session);
}

}  // namespace server
