#include "server/clubs/club_chat.h"

#include <algorithm>
#include <cstdlib>

#include "server/chat_line.h"
#include "server/dices.h"
#include "server/handlers.h"
#include "server/server.h"

// The feed of a club. Every client counts the lines that come after the page that it has read.
namespace server {
namespace {

using wire::ChatMessageType;

constexpr size_t kMostKept = 300;
constexpr int kPage = 30;
constexpr int kRequestSeconds = 600;

// What lapses is not part of the conversation.
bool IsOpenItem(const wire::ClubChatMessage& line) {
  return IsRequest(line) || line.type == ChatMessageType::GameInvite ||
         line.type == ChatMessageType::ClubOffer;
}

void Show(Server& server, const Club& club, wire::ClubChatMessage line) {
  line = ForPhones(server.clock, std::move(line));
  for (const auto& player : server.players.All()) {
    bool isMember = player->Club() == club.data.clubCode;
    Session* online = isMember ? server.Find(player->user.userId) : nullptr;
    if (!online || online->clubLines == Session::kNoFeed) continue;
    line.Sequence = ++online->clubLines;
    if (line.type == ChatMessageType::ClubOffer) ++online->clubOffers;
    online->Send("ch", "PMA", line);
  }
}

// What lapses stays until then. Whoever has brought about half of the rest, be it by coming and
// going, pushes out their own lines and not what others said.
void MakeRoom(wire::List<wire::ClubChatMessage>& lines, const wire::Text& gameCode) {
  auto isTalk = [](const auto& line) { return !IsOpenItem(line); };
  auto isOwn = [&](const auto& line) { return isTalk(line) && line.gameCode == gameCode; };
  bool isLoud = std::ranges::count_if(lines, isOwn) > std::ssize(lines) / 2;
  auto oldest = isLoud ? std::ranges::find_if(lines, isOwn) : std::ranges::find_if(lines, isTalk);
  lines.erase(oldest == lines.end() ? lines.begin() : oldest);
}

// --- Reading ---

// A page of the conversation with the newest line first; the first one has all open items, too.
void SendPage(Session& session, const wire::FetchChats& wanted) {
  const Player& me = session.Me();
  wire::FetchChatsAck page{.list = wire::List<wire::Box<wire::ClubChatMessage>>::Empty(),
                           .type = wanted.type};
  Club* club = ClubOf(session.server, me);
  bool isFirst = wanted.offset == 0;
  if (isFirst) session.clubOffers = 0;
  int skipped = session.clubOffers, shown = 0;
  if (club && wanted.type == wire::ChatType::CLUB && wanted.channelCode == me.Club()) {
    session.clubLines = Session::kNoFeed;
    session.server.clubLife.Wake(*club);
    for (auto line = club->lines.rbegin(); line != club->lines.rend(); ++line) {
      if (IsOpenItem(*line)) {
        if (isFirst && !HasLapsed(session.server.clock, *line)) {
          page.list.push_back(ForPhones(session.server.clock, *line));
        }
      } else if (skipped < wanted.offset) {
        ++skipped;
      } else if (shown < kPage) {
        page.list.push_back(*line);
        ++shown;
      }
    }
  }
  if (shown < kPage) page.error = "3";
  session.clubLines = 0;
  session.Send("ch", "FLA", page);
}

void StopReading(Session& session, const wire::SubscribeUser&) {
  session.clubLines = Session::kNoFeed;
}

// --- Writing ---

// The limits are the club's, whatever the client says.
bool MakeRequest(const Clock& clock, Player& me, const Club& club, wire::ClubChatMessage& line) {
  const wire::ClubData& rules = club.data;
  int64_t now = clock.UnixSeconds();
  bool isCoins = line.type == ChatMessageType::RequestCoin;
  bool isGems = line.type == ChatMessageType::RequestGem;
  bool isAllowed = isCoins  ? rules.switchAskCoins
                   : isGems ? rules.switchAskGems
                            : rules.switchAskDices && IsDiceFace(line.diceID, line.faceID);
  if (!isAllowed || me.clubRequestTime > now) return false;
  me.clubRequestTime = now + me.user.ClubReqTimer;
  line.maxAmt = isCoins  ? rules.ClubMaxCoinReq
                : isGems ? rules.ClubMaxGemReq
                         : rules.ClubMaxDiceReq;
  line.expiry = std::to_string(now + kRequestSeconds);
  return true;
}

void Post(Session& session, const wire::PostChat& post) {
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  if (!club || !post.data || post.type != wire::ChatType::CLUB || post.channelCode != me.Club()) {
    return ReadAnew(session);
  }
  wire::ClubChatMessage line{.type = post.data->type,
                             .Text = ChatLine(post.data->Text),
                             .donors = wire::List<wire::Text>::Empty()};
  if (line.type == ChatMessageType::RequestDice) {
    line.diceID = post.data->diceID;
    line.faceID = post.data->faceID;
  }
  bool isTalk = line.type == ChatMessageType::Text || line.type == ChatMessageType::Emoji;
  // All else is for the server to say.
  if (!isTalk && !IsRequest(line)) return;
  if (!isTalk && !MakeRequest(session.server.clock, me, *club, line)) return ReadAnew(session);
  PostToClub(session.server, *club, MemberOf(me), line);
  session.server.clubLife.Answer(*club, line);
}

const Handlers clubChat = {
    {"ch", "FL", Decoded<SendPage>},
    {"ch", "UU", Decoded<StopReading>},
    {"ch", "PM", Talk<Decoded<Post>>},
    {"us", "PM", Talk<Decoded<Post>>},
};

}  // namespace

bool IsRequest(const wire::ClubChatMessage& line) {
  return line.type == ChatMessageType::RequestCoin || line.type == ChatMessageType::RequestGem ||
         line.type == ChatMessageType::RequestDice;
}

wire::ClubChatMessage ForPhones(const Clock& clock, wire::ClubChatMessage line) {
  if (!line.expiry.empty()) {
    line.expiry = std::to_string(clock.SecondsUntil(std::atoll(line.expiry.c_str())));
  }
  return line;
}

bool HasLapsed(const Clock& clock, const wire::ClubChatMessage& line) {
  return IsOpenItem(line) && std::atoll(line.expiry.c_str()) < clock.UnixSeconds();
}

void PostToClub(Server& server, Club& club, const wire::MemberData& writer,
                wire::ClubChatMessage line) {
  // Clients take the picture of who bought an offer from there.
  line.name = line.type == ChatMessageType::ClubOffer ? writer.AvatarID : writer.name;
  line.userID = writer.userID;
  line.gameCode = writer.gameCode;
  line.chatType = wire::ChatType::CLUB;
  auto& lines = club.lines;
  // A member has one request of each kind, and invites to one table.
  bool replaces = IsOpenItem(line) && line.type != ChatMessageType::ClubOffer;
  std::erase_if(lines, [&](const wire::ClubChatMessage& other) {
    return HasLapsed(server.clock, other) ||
           (replaces && other.type == line.type && other.gameCode == line.gameCode);
  });
  lines.push_back(line);
  if (lines.size() > kMostKept) MakeRoom(lines, line.gameCode);
  Show(server, club, line);
}

// Clients count the lines, and begin anew when one is missing.
void ReadAnew(Session& reader) {
  reader.clubLines = Session::kNoFeed;
  reader.Send("ch", "PMA", wire::ClubChatMessage{.chatType = wire::ChatType::CLUB});
}

void TellClub(Server& server, Club& club, const wire::MemberData& member,
              const std::string& event) {
  PostToClub(server, club, member, {.type = ChatMessageType::Info, .Text = event});
}

void UpdateLine(Server& server, Club& club, wire::ClubChatMessage& line) {
  Show(server, club, line);
  if (!IsRequest(line) || line.count < line.maxAmt) return;
  std::erase_if(club.lines, [&](const auto& other) { return &other == &line; });
}

}  // namespace server
