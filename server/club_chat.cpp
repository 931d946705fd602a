/*
 * Pages through a club's conversation and pushes new lines to the members who are reading it.
 * SendPage opens the feed of a session by setting its counter to 0, StopReading closes it with
 * kNoFeed, and Show skips closed feeds. Writing ends in PostToClub, which stores a line before it
 * shows it; when no leader is found, the line is dropped.
 */
#include "server/club_chat.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "server/clubs.h"
#include "server/handlers.h"
#include "server/server.h"

// The feed of a club. Its leader's record keeps the lines, the oldest one first. Every client
// counts the lines that come after the page that it has read.
namespace server {
namespace {

using wire::ChatMessageType;

// Open requests and invitations count towards this, too.
constexpr size_t kMostKept = 300;
// Counts lines of conversation; open items come on top.
constexpr int kPage = 30;

// Requests and invitations lapse, and are not part of the conversation.
bool IsOpenItem(const wire::ClubChatMessage& line) {
  return line.type == ChatMessageType::RequestCoin || line.type == ChatMessageType::RequestGem ||
         line.type == ChatMessageType::RequestDice || line.type == ChatMessageType::GameInvite;
}

// An empty expiry reads as 0, so such an item has lapsed at once.
bool HasLapsed(const wire::ClubChatMessage& line) {
  return IsOpenItem(line) && std::atoll(line.expiry.c_str()) < std::time(nullptr);
}

// The line is a copy, because every reader gets their own Sequence: the first line after a page is
// 1, the next one 2.
void Show(Server& server, const wire::Text& club, wire::ClubChatMessage line) {
  for (const auto& player : server.players.All()) {
    Session* online = player->Club() == club ? server.Find(player->user.userId) : nullptr;
    if (!online || online->clubLines == Session::kNoFeed) continue;
    line.Sequence = ++online->clubLines;
    online->Send("ch", "PMA", line);
  }
}

// --- Reading ---

// A page of the conversation with the newest line first; the first one has all open items, too.
void SendPage(Session& session, const wire::FetchChats& wanted) {
  const Player& me = session.Me();
  wire::FetchChatsAck page{.list = wire::List<wire::Box<wire::ClubChatMessage>>::Empty(),
                           .type = wanted.type};
  const Player* leader = LeaderOf(session.server, me.Club());
  int skipped = 0, shown = 0;
  if (leader && wanted.type == wire::ChatType::CLUB && wanted.channelCode == me.Club()) {
    const auto& lines = leader->clubLines;
    for (auto line = lines.rbegin(); line != lines.rend() && shown < kPage; ++line) {
      if (IsOpenItem(*line)) {
        // Open items neither use up the offset nor fill the page. Offset 30 therefore skips the 30
        // newest lines of conversation and goes on with the 31st.
        if (wanted.offset == 0 && !HasLapsed(*line)) page.list.push_back(*line);
      } else if (skipped < wanted.offset) {
        ++skipped;
      } else {
        page.list.push_back(*line);
        ++shown;
      }
    }
  }
  // Marks a page that is not full: of 45 lines, offset 30 leaves 15, and the code goes along.
  if (shown < kPage) page.error = "3";
  session.clubLines = 0;
  session.Send("ch", "FLA", page);
}

void StopReading(Session& session, const wire::SubscribeUser&) {
  session.clubLines = Session::kNoFeed;
}

// --- Writing ---

void Post(Session& session, const wire::PostChat& post) {
  const Player& me = session.Me();
  if (!post.data || post.type != wire::ChatType::CLUB || post.channelCode != me.Club()) return;
  wire::ClubChatMessage line = *post.data;
  // Only the server says what happened to members, and what they bought.
  if (line.type == ChatMessageType::Info || line.type == ChatMessageType::ClubOffer) return;
  // A request starts without gifts, whatever the client sent; CountDonation adds them later.
  line.count = 0;
  line.donors = wire::List<wire::Text>::Empty();
  PostToClub(session.server, me.Club(), me, line);
}

const Handlers clubChat = {
    {"ch", "FL", Decoded<SendPage>},
    {"ch", "UU", Decoded<StopReading>},
    {"ch", "PM", Decoded<Post>},
    {"us", "PM", Decoded<Post>},
};

}  // namespace

void PostToClub(Server& server, const wire::Text& club, const Player& writer,
                wire::ClubChatMessage line) {
  Player* leader = LeaderOf(server, club);
  if (!leader) return;
  // Who wrote it comes from the player's record and not from the message. CountDonation finds a
  // request by this game code.
  line.name = writer.user.name;
  line.userID = writer.user.userId;
  line.gameCode = writer.user.gameCode;
  line.chatType = wire::ChatType::CLUB;
  auto& lines = leader->clubLines;
  // Lapsed items go first, so that they don't push an old line of conversation out at the limit.
  std::erase_if(lines, HasLapsed);
  lines.push_back(line);
  if (lines.size() > kMostKept) lines.erase(lines.begin());
  Show(server, club, line);
}

void TellClub(Server& server, const wire::Text& club, const Player& member,
              const std::string& event) {
  PostToClub(server, club, member, {.type = ChatMessageType::Info, .Text = event});
}

void CountDonation(Server& server, const Player& donor, const Player& receiver,
                   ChatMessageType wish, int amount) {
  Player* leader = LeaderOf(server, receiver.Club());
  if (!leader) return;
  // The oldest open request of that kind gets the gift, and goes out again with its new sum. Who
  // gives twice is in the donors twice.
  for (wire::ClubChatMessage& line : leader->clubLines) {
    if (line.type != wish || line.gameCode != receiver.user.gameCode || HasLapsed(line)) continue;
    line.count += amount;
    line.donors.push_back(donor.user.gameCode);
    return Show(server, receiver.Club(), line);
  }
}

}  // namespace server
