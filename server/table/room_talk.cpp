/*
 * Passes on what somebody at a table says, shows, gives or asks, and posts the results of team and
 * private games to clubs. A handler gets the sender's seat from its caller, checks whom the
 * request is meant for, and sends a short message to that guest or, through Tell, to the table.
 * Requests that lead nowhere are dropped and still return true; only a gift that isn't paid
 * returns false. Buddies take two steps that share buddyRequests_: AskForBuddy records the pair,
 * and AnswerBuddy takes it out again.
 */
#include <algorithm>
#include <map>

#include "server/buddies.h"
#include "server/built_in.h"
#include "server/chat_line.h"
#include "server/clubs/club_chat.h"
#include "server/server.h"
#include "server/table/people.h"
#include "server/table/room.h"
#include "wire/economy/reward_config.h"

// What people at a table say to each other.
namespace server {
namespace {

// Phones take a second invitation to the same table for its end.
bool IsInvited(const Clock& clock, const Club& club, std::string_view roomId) {
  // It doesn't matter who posted the invitation. One that has lapsed doesn't count, so the table
  // can then be posted again.
  return std::ranges::any_of(club.lines, [&](const auto& line) {
    return line.type == wire::ChatMessageType::GameInvite && line.roomID == roomId &&
           !HasLapsed(clock, line);
  });
}

}  // namespace

bool Room::Chat(int seat, const wire::Chat& chat) {
  wire::Chat line = chat;
  // The seat known here replaces whatever the client sent, so nobody can speak in another's name.
  line.activeIndex = seat;
  line.message = ChatLine(chat.message);
  // -1 means the whole table. For another index the line goes to that guest alone, and is dropped
  // when GuestAt finds none.
  if (chat.targetIndex == -1) {
    Tell("CM", line, seat);
  } else if (Guest* target = GuestAt(chat.targetIndex)) {
    target->Send("CM", line);
  }
  return true;
}

bool Room::Emoji(int seat, const wire::Emoji& emoji) {
  Tell("EM", wire::Emoji{.activeIndex = seat, .emoji = emoji.emoji}, seat);
  return true;
}

// Paid for each seat that receives one. The client has taken the price already.
bool Room::PayGift(Guest& giver, const wire::GiftPayload& gift) const {
  static const auto gifts = BuiltIn<wire::GiftConfig>("Config/gift_config").gifts;
  const auto* known = gifts.Get(gift.giftId);
  // The receiver comes from the client, so the range is checked before seats_ is read. A bot
  // counts as a receiver too.
  auto isOther = [&](int seat) {
    return seat != giver.seat && seat >= 0 && seat < std::ssize(seats_) && seats_[seat];
  };
  // Reads the seat without a check, so isOther has to come first. Until there is a play_,
  // everybody counts as playing.
  auto isPlaying = [&](int seat) {
    return !play_ || play_->Describe(seats_[seat]->player).playerState != wire::PlayerState::Left;
  };
  // Somebody who leaves meanwhile is still the one to whom it was given.
  int count = isOther(gift.receiver);
  // With four seats and one player gone, a gift to all counts 2 and costs twice its price.
  if (gift.sendAll) {
    count = 0;
    for (int seat = 0; seat < std::ssize(seats_); ++seat) count += isOther(seat) && isPlaying(seat);
  }
  // Nothing has been taken yet at this point, and the lines below rely on the gift being known.
  if (!known || count == 0) return false;

  wire::UserPayload& user = giver.player.user;
  bool isForCoins = (*known)->costType == 1;
  int64_t& balance = isForCoins ? user.coins : user.gems;
  // Widened before the multiplication, so that the product can't overflow 32 bits.
  int64_t price = int64_t{(*known)->cost} * count;
  // Nobody gives away their stake.
  int64_t kept = isForCoins && !play_ ? game_.roomCost : 0;
  // With 1000 coins and a stake of 800, a gift for 300 is refused before the game, as only 200 are
  // free. Once play_ exists nothing is held back, and it leaves 700.
  if (balance - kept < price) return false;
  balance -= price;
  AdvanceQuests(user, "gift", 1);
  return true;
}

bool Room::Gift(int index, const wire::GiftPayload& gift) {
  // The caller must pass the seat of a guest. Payment comes first, so the table hears only of
  // gifts that were paid.
  if (!PayGift(*GuestAt(index), gift)) return false;
  wire::GiftPayload thrown = gift;
  thrown.sender = index;
  Tell("GM", thrown, index);
  return true;
}

bool Room::ShowPlayer(int seat, const wire::GetPlayerStat& wanted) {
  if (wanted.index < 0 || wanted.index >= std::ssize(seats_) || !seats_[wanted.index]) return true;
  const Seat& shown = *seats_[wanted.index];
  // A guest's figures are worked out afresh from their account. A seat without a guest answers
  // with those stored in it.
  wire::PlayerStat stat = shown.guest ? StatOf(shown.guest->player.user) : shown.stat;
  stat.index = wanted.index;
  seats_[seat]->guest->Send("PS", stat);
  return true;
}

// --- Invitations ---

// To one friend or to the whole club.
bool Room::Invite(int seat, const wire::GameInvite& invite) {
  const wire::UserPayload& me = GuestAt(seat)->player.user;
  if (state_ != wire::GameState::Matching) return true;
  // No bot takes the seat meanwhile.
  if (HasSpace()) Wait();
  // Shared by all rooms. It starts at the time of the first invitation and counts up from there: a
  // start at 5000 gives 5001, then 5002.
  static int64_t invites = server_.clock.UnixSeconds();
  wire::Invite call{.id = ++invites,
                    .expiry = server_.clock.UnixSeconds() + kInviteSeconds,
                    .roomCost = game_.roomCost,
                    .gameMode = game_.gameMode,
                    .gameType = game_.gameType,
                    .roomType = game_.roomType,
                    .roomId = game_.roomId,
                    .name = me.name,
                    .avatarId = me.avatarId,
                    .userId = me.userId};
  const wire::Text& club = GuestAt(seat)->player.Club();
  bool isForClub = invite.type == "club-game-invite";
  Club* feed = isForClub ? ClubOf(server_, GuestAt(seat)->player) : nullptr;
  // A repeated invitation isn't posted again while the first one stands, but the loop below still
  // calls those who are online.
  if (feed && !IsInvited(server_.clock, *feed, game_.roomId)) {
    PostToClub(server_, *feed, MemberOf(GuestAt(seat)->player),
               {.type = wire::ChatMessageType::GameInvite,
                .expiry = std::to_string(call.expiry),
                .gameMode = game_.gameMode,
                .gameType = game_.gameType,
                .roomType = game_.roomType,
                .roomID = game_.roomId,
                .roomCost = game_.roomCost});
  }
  for (const auto& player : server_.players.All()) {
    const wire::UserPayload& user = player->user;
    // Without the checks for empty values, players without a club, or without an fbid, would match
    // one another.
    bool isCalled = isForClub ? !club.empty() && player->Club() == club
                              : !user.fbid.empty() && user.fbid == invite.fbid;
    // The inviter is recognised by address, which works because `me` refers to the account itself
    // and is no copy.
    Session* online = isCalled && &user != &me ? server_.Find(user.userId) : nullptr;
    if (online) online->Send("iv", "", call);
  }
  return true;
}

// The clubs of those who play hear how a game among friends has ended.
void Room::TellClubs() {
  bool isTeam = game_.IsTeamup();
  if (!isTeam && game_.gameMode != wire::GameMode::Private) return;
  wire::ClubChatMessage line{.type = wire::ChatMessageType::GameResult,
                             .gameMode = game_.gameMode,
                             .gameType = game_.gameType,
                             .roomType = game_.roomType,
                             .roomID = game_.roomId,
                             .roomCost = game_.roomCost};
  line.result = wire::List<wire::Box<wire::ClubPlayerInfo>>::Empty();
  // Keyed by club, so two members at one table cause one post. emplace keeps the first of them, in
  // whose name it is made.
  std::map<Club*, const Player*> clubs;
  // Two of a team share their rank, and so do all who leave; here each has a place of their own.
  int places[] = {0, 1, 3};
  for (const auto& seat : seats_) {
    if (!seat) continue;
    int rank = isTeam ? seat->result.ranks[seat->player.index] : play_->Describe(seat->player).rank;
    // Ranks 1, 2, 1, 2 in the order of the seats become 1, 3, 2, 4. The range check keeps other
    // ranks as they are, and within the array.
    if (isTeam && rank >= 1 && rank <= 2) rank = places[rank]++;
    const Player* player = server_.players.FindById(seat->player.id);  // none for a bot
    Club* club = player ? ClubOf(server_, *player) : nullptr;
    // Somebody who left is still listed with their club, but the club gets no post on their
    // account.
    if (club && seat->guest) clubs.emplace(club, player);
    line.result.push_back(
        wire::ClubPlayerInfo{.team = isTeam ? std::to_string(seat->player.index % 2 + 1) : "",
                             .clubName = club ? club->data.name : wire::Text(),
                             .badgeID = club ? club->data.badgeID : 0,
                             .name = seat->player.name,
                             .Rank = rank});
  }
  // Posted only after the loop, since the line has to name all players first.
  for (const auto& [club, player] : clubs) PostToClub(server_, *club, MemberOf(*player), line);
}

// --- Buddies ---

bool Room::AskForBuddy(int seat, const wire::AddBuddy& request) {
  Guest* asked = GuestAt(request.index);
  if (!asked || request.index == seat) return true;
  const wire::Text& me = GuestAt(seat)->player.user.userId;
  // Kept by user id and not by seat, so the request outlives the asker's stay at the table.
  buddyRequests_.emplace(me, asked->player.user.userId);
  asked->Send("AB", wire::AddBuddy{.index = seat, .userId = me});
  return true;
}

// Also for somebody who has asked and left, but for nobody who has not.
bool Room::AnswerBuddy(int seat, const wire::BuddyResponse& answer) {
  bool isSeat = answer.index >= 0 && answer.index < std::ssize(seats_) && seats_[answer.index];
  if (!isSeat) return true;
  wire::UserPayload& me = GuestAt(seat)->player.user;
  const wire::Text& asker = seats_[answer.index]->player.id;
  // Checks and uses up the request in one step. A refusal uses it up as well, and a second answer
  // finds nothing.
  if (buddyRequests_.erase({asker, me.userId}) == 0) return true;
  Player* player = server_.players.FindById(asker);
  if (answer.accepted && player) Befriend(me, player->user);
  if (Guest* guest = GuestAt(answer.index)) {
    guest->Send(
        "BR", wire::BuddyResponse{.accepted = answer.accepted, .index = seat, .userId = me.userId});
  }
  return true;
}

bool Room::RemoveBuddy(int seat, const wire::RemoveBuddy& former) {
  // Works only while the other one is a guest at this table; otherwise nothing changes.
  if (Guest* other = GuestAt(former.index)) Part(GuestAt(seat)->player.user, other->player.user);
  return true;
}

}  // namespace server
