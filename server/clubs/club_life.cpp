/*
 * Keeps the feeds of clubs moving with timed acts of their rivals while a player reads along.
 * Opening a feed wakes the club, which may first get an invented past and then runs a chain of
 * timers: one act, a look at who is there, the next timer. The chain ends by itself once nobody
 * reads, and the next waking starts it again. Answers to players run beside it as separate delayed
 * steps.
 */
#include "server/clubs/club_life.h"

#include <algorithm>
#include <vector>

#include "server/chance.h"
#include "server/clubs/club_chat.h"
#include "server/clubs/club_gifts.h"
#include "server/clubs/club_phrases.h"
#include "server/clubs/rival_clubs.h"
#include "server/server.h"

namespace server {
namespace {

using enum wire::ChatMessageType;

// Seconds between two things that happen in a club.
constexpr float kShortest = 7;
constexpr float kLongest = 24;
constexpr int kPast = 40;  // lines
constexpr int kRequestSeconds = 600;
constexpr int kGrown = 14;          // members; smaller clubs find more
constexpr int kFriendlyEmojis = 6;  // the first ones; of the others some cry or rage
constexpr int kBets[] = {500, 1'000, 2'000, 5'000, 10'000};
constexpr const char* kDices[] = {"1", "2", "3", "4", "5", "8", "12", "15", "21", "22"};

// Int leaves out its upper bound, so a list of 5 gives an index from 0 to 4. The list must not be
// empty.
template <class List>
auto& Any(List& list) {
  return list[size_t(Chance().Int(0, int(std::size(list))))];
}

wire::ClubPlayerInfo PlayerOf(const wire::MemberData& member, const Club& club, int rank) {
  return {
      .clubName = club.data.name, .badgeID = club.data.badgeID, .name = member.name, .Rank = rank};
}

// Goes by the rivals who are in the club now: a line of one who has left counts as a player's.
bool IsFromRival(const Club& club, const wire::ClubChatMessage& line) {
  return std::ranges::any_of(club.rivals,
                             [&](const auto& rival) { return rival->gameCode == line.gameCode; });
}

bool WasJustSaid(const Club& club, std::string_view text) {
  constexpr ptrdiff_t kRecent = 8;  // fewer than there are phrases
  return std::any_of(club.lines.end() - std::min(kRecent, std::ssize(club.lines)), club.lines.end(),
                     [&](const auto& line) { return line.Text == text; });
}

}  // namespace

// The weights add up to 101. They are shares of the draw in DoSomething, so changing one shifts
// the chances of the others too.
const ClubLife::Habit ClubLife::kActs[] = {
    {30, &ClubLife::Talk},    {14, &ClubLife::SendEmoji}, {12, &ClubLife::Play},
    {12, &ClubLife::Ask},     {26, &ClubLife::Give},      {6, &ClubLife::ClaimGift},
    {1, &ClubLife::BuyGifts},
};

ClubLife::ClubLife(Server& server) : server_(server), timers_(server.clock) {}

// --- When ---

bool ClubLife::IsRead(const Club& club) const {
  return std::ranges::any_of(server_.players.All(), [&](const auto& player) {
    if (player->Club() != club.data.clubCode) return false;
    const Session* online = server_.Find(player->user.userId);
    return online && online->clubLines != Session::kNoFeed;
  });
}

// Timers keep a copy of the code and look the club up again, since it may be removed before they
// fire. A step can rely on at least one rival, as Any needs.
template <class Step>
void ClubLife::Later(const Club& club, float from, float to, Step step) {
  timers_.After(Chance().Float(from, to), [this, code = club.data.clubCode, step] {
    // The rivals may have been thrown out by then.
    Club* still = server_.clubs.Find(code);
    if (still && !still->rivals.empty()) step(*still);
  });
}

void ClubLife::Wake(Club& club) {
  bool hasPast =
      std::ranges::any_of(club.lines, [&](const auto& line) { return IsFromRival(club, line); });
  if (!hasPast && std::ssize(club.rivals) >= kGrown) MakePast(club);
  // The emplace succeeds only for a club without a running chain, so a second reader does not
  // start another one and double the pace.
  if (there_.emplace(club.data.clubCode, 0).second) GoOn(club.data.clubCode);
}

// Before what has happened already.
void ClubLife::MakePast(Club& club) {
  // The acts start from an empty feed, so they give to and claim from invented lines and leave
  // those of players alone.
  auto present = std::exchange(club.lines, wire::List<wire::ClubChatMessage>::Empty());
  for (int i = 0; i < kPast; ++i) DoSomething(club);
  BuyGifts(club);
  for (int i = 0; i < 3; ++i) ClaimGift(club);
  // A newcomer finds somebody to help.
  if (std::ranges::none_of(club.lines, IsRequest)) Ask(club);
  club.lines.insert(club.lines.end(), present.begin(), present.end());
}

void ClubLife::GoOn(const wire::Text& code) {
  timers_.After(Chance().Float(kShortest, kLongest), [this, code] {
    Club* club = server_.clubs.Find(code);
    if (!club || !IsRead(*club)) {
      // Without this the next Wake would take the chain for still running and start none.
      there_.erase(code);
      return;
    }
    std::ssize(club->rivals) < kGrown ? Welcome(*club) : DoSomething(*club);
    int there = CountThere(server_, *club);
    // The club is told just when the count has changed. It starts from 0 after Wake, so the first
    // round reports whoever is there.
    if (std::exchange(there_[code], there) != there) ShowThere(server_, *club);
    GoOn(code);
  });
}

void ClubLife::DoSomething(Club& club) {
  if (club.rivals.empty()) return;
  int all = 0;
  for (const Habit& habit : kActs) all += habit.weight;
  int drawn = Chance().Int(0, all);
  // Walks down the table until the draw is used up. A draw of 50 leaves 20 after Talk, 6 after
  // SendEmoji and -6 after Play, so Play it is.
  for (const Habit& habit : kActs) {
    if ((drawn -= habit.weight) < 0) return (this->*habit.act)(club);
  }
}

// --- What ---

void ClubLife::Talk(Club& club) {
  std::string phrase;
  // This ends because a language has ten phrases, and eight recent lines can rule out eight of
  // them at the most.
  do {
    phrase = AnyPhrase(club.data.languageCode);
  } while (WasJustSaid(club, phrase));
  PostToClub(server_, club, *Any(club.rivals), {.type = Text, .Text = phrase});
}

void ClubLife::SendEmoji(Club& club) {
  int emoji = Chance().Int(1, kFriendlyEmojis + 1);
  PostToClub(server_, club, *Any(club.rivals), {.type = Emoji, .Text = std::to_string(emoji)});
}

// Against players of other clubs.
void ClubLife::Play(Club& club) {
  std::vector<const Club*> others;
  for (const auto& other : server_.clubs.All()) {
    if (other.get() != &club && !other->rivals.empty()) others.push_back(other.get());
  }
  if (others.empty()) return;
  // Draws 0, 1 or 2, so two games in three are duels. The rival's place is drawn too, and the loop
  // fills the other ranks from other clubs: in a duel with place 2, rank 1 goes to an opponent.
  bool isDuel = Chance().Int(0, 3) > 0;
  const wire::MemberData& player = *Any(club.rivals);
  int place = Chance().Int(1, isDuel ? 3 : 5);
  wire::ClubChatMessage line{.type = GameResult,
                             .gameMode = wire::GameMode::Private,
                             .gameType = wire::GameType::Ludo,
                             .roomType = wire::RoomType::Classic,
                             .roomCost = Any(kBets)};
  line.result = wire::List<wire::Box<wire::ClubPlayerInfo>>::Empty();
  for (int rank = 1; rank <= (isDuel ? 2 : 4); ++rank) {
    const Club& other = *Any(others);
    line.result.push_back(rank == place ? PlayerOf(player, club, rank)
                                        : PlayerOf(*Any(other.rivals), other, rank));
  }
  PostToClub(server_, club, player, line);
}

void ClubLife::Ask(Club& club) {
  constexpr wire::ChatMessageType kKinds[] = {RequestCoin, RequestGem, RequestDice};
  const wire::ClubData& rules = club.data;
  wire::ClubChatMessage line{
      .type = Any(kKinds),
      .donors = wire::List<wire::Text>::Empty(),
      .expiry = std::to_string(server_.clock.UnixSeconds() + kRequestSeconds)};
  line.maxAmt = line.type == RequestCoin  ? rules.ClubMaxCoinReq
                : line.type == RequestGem ? rules.ClubMaxGemReq
                                          : rules.ClubMaxDiceReq;
  if (line.type == RequestDice) {
    line.diceID = Any(kDices);
    line.faceID = Chance().Int(1, 7);
  }
  // Three at a time leave room for the talk.
  if (std::ranges::count_if(club.lines, IsRequest) < 3) {
    PostToClub(server_, club, *Any(club.rivals), line);
  }
}

// What players ask for comes first.
void ClubLife::Give(Club& club) {
  const wire::MemberData donor = *Any(club.rivals);
  wire::ClubChatMessage* wish = nullptr;
  for (wire::ClubChatMessage& line : club.lines) {
    bool isOpen = IsRequest(line) && !HasLapsed(server_.clock, line) &&
                  line.gameCode != donor.gameCode &&
                  std::ranges::count(line.donors, donor.gameCode) == 0;
    // The first open wish of a rival is a stopgap that a player's replaces, and a later player's
    // replaces that one. With open wishes from a rival, a player, a rival and a player, in this
    // order, the fourth is served.
    if (isOpen && (!wish || !IsFromRival(club, line))) wish = &line;
  }
  if (!wish) return;
  for (auto& rival : club.rivals) rival->Donations += rival->userID == donor.userID;
  GiveTo(server_, club, donor, *wish);
}

// One at a time.
void ClubLife::BuyGifts(Club& club) {
  auto isOffer = [&](const auto& line) {
    return line.type == ClubOffer && !HasLapsed(server_.clock, line);
  };
  if (std::ranges::none_of(club.lines, isOffer)) PostOffer(server_, club, *Any(club.rivals), 5, 8);
}

// The donors of an offer are those who have claimed a share. With a maxAmt of 10, rivals stop once
// eight are taken. One call claims one share, of the first offer that fits.
void ClubLife::ClaimGift(Club& club) {
  const wire::Text& code = Any(club.rivals)->gameCode;
  for (wire::ClubChatMessage& line : club.lines) {
    // The last ones are left to the players.
    bool isOpen = line.type == ClubOffer && !HasLapsed(server_.clock, line) &&
                  line.gameCode != code && std::ssize(line.donors) < line.maxAmt - 2 &&
                  std::ranges::count(line.donors, code) == 0;
    if (!isOpen) continue;
    line.donors.push_back(code);
    return UpdateLine(server_, club, line);
  }
}

// A young club draws others.
void ClubLife::Welcome(Club& club) {
  Rival rival = MakeRival(uint32_t(Chance().Int(1, 1 << 30)));
  if (club.data.type == wire::ClubType::OPEN) {
    return Enter(server_, club, MemberOf(rival), "JO");
  }
  // Their requests leave room for those of players.
  if (std::ssize(club.rivals) + std::ssize(club.requests) >= kGrown) return;
  Queue(server_, club,
        {.UserID = rival.userId,
         .GameCode = rival.userId,
         .PersonName = rival.name,
         .MinimumLevel = rival.level,
         .Country = rival.countryCode,
         .AvatarID = rival.avatarId});
}

// --- In answer to players ---

void ClubLife::Answer(const Club& club, const wire::ClubChatMessage& line) {
  if (club.rivals.empty()) return;
  if (IsRequest(line)) {
    // Each of the five timers has its own delay and looks for a wish anew, so a gift may also go
    // to another open request.
    for (int i = 0; i < 5; ++i) Later(club, 3, 45, [this](Club& still) { Give(still); });
    return;
  }
  Later(club, 2, 7, [this](Club& still) {
    if (Chance().Int(0, 3) == 0) return SendEmoji(still);
    PostToClub(server_, still, *Any(still.rivals),
               {.type = Text, .Text = AnyAnswer(still.data.languageCode)});
  });
}

void ClubLife::Consider(const Club& club, const wire::Text& gameCode) {
  auto leader = std::ranges::find_if(club.rivals, [](const auto& rival) {
    return rival->Designation == wire::ClubMemDesignation::LEADER;
  });
  // Where a player leads, the request stays in the queue until somebody decides it by hand.
  if (leader == club.rivals.end()) return;
  Later(club, 6, 15, [this, gameCode, name = (*leader)->name](Club& still) {
    auto asks = [&](const auto& request) { return request->GameCode == gameCode; };
    // The request may have been decided in the meantime. Then nothing is erased, and nobody is
    // taken in a second time.
    if (std::erase_if(still.requests, asks) > 0) TakeIn(server_, still, gameCode, name);
  });
}

}  // namespace server
