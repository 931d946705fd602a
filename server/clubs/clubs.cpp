#include "server/clubs/clubs.h"

#include "server/chance.h"
#include "server/clubs/club_chat.h"
#include "server/clubs/rival_clubs.h"
#include "server/server.h"
#include "wire/formatter.h"
#include "wire/social/club_rights.h"
#include "wire/social/presence.h"

template struct wire::Formatters<wire::Records<server::Club>>;

namespace server {
namespace {

// What the best member wins for the club in a week.
constexpr int64_t kBestPoints = 1'500;

template <class Step>
void ForEachOnline(Server& server, const Club& club, Step step) {
  for (const auto& player : server.players.All()) {
    if (player->Club() != club.data.clubCode) continue;
    if (Session* online = server.Find(player->user.userId)) step(*online, *player);
  }
}

}  // namespace

Clubs::Clubs(std::string file) : file_(std::move(file), "clubs"), clubs_(file_.Read<Club>()) {
  if (clubs_.empty()) FoundRivalClubs(*this);
}

Club* Clubs::Find(std::string_view code) {
  for (auto& club : clubs_) {
    if (club->data.clubCode == code) return club.get();
  }
  return nullptr;
}

Club& Clubs::Add(wire::ClubData data) {
  constexpr std::string_view kSigns = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
  constexpr int kLength = 5;
  do {
    data.clubCode = "";
    for (int i = 0; i < kLength; ++i) {
      data.clubCode += kSigns[size_t(Chance().Int(0, int(kSigns.size())))];
    }
  } while (Find(data.clubCode));
  data.LeaveLogic = 1;
  data.switchAskGems = data.switchAskCoins = data.switchAskDices = true;
  data.ClubMaxCoinReq = 500;
  data.ClubMaxGemReq = 5;
  data.ClubMaxDiceReq = 5;
  return *clubs_.emplace_back(Club{.data = std::move(data)});
}

void Clubs::Remove(std::string_view code) {
  std::erase_if(clubs_, [&](const auto& club) { return club->data.clubCode == code; });
}

void Clubs::Save() { file_.Write(clubs_); }

// --- Members ---

Club* ClubOf(Server& server, const Player& player) {
  return player.Club().empty() ? nullptr : server.clubs.Find(player.Club());
}

wire::MemberData MemberOf(const Player& player) {
  const wire::UserClubData& membership = *player.user.userClubData;
  return {.userID = player.user.userId,
          .gameCode = player.user.gameCode,
          .name = player.user.name,
          .Designation = membership.designation,
          .ClubPoints = static_cast<int32_t>(membership.clubPoints),
          .Donations = membership.donations,
          .AvatarID = player.user.avatarId};
}

wire::ClubData Describe(Server& server, const Club& club) {
  return Describe(server, club, server.clubLeague.Week());
}

wire::ClubData Describe(Server& server, const Club& club, const Season& week) {
  wire::ClubData shown = club.data;
  shown.memberData = club.rivals;
  if (shown.memberData.IsNull())
    shown.memberData = wire::List<wire::Box<wire::MemberData>>::Empty();
  for (auto& member : shown.memberData) {
    auto rival = FindRival(member->userID);
    if (rival) member->ClubPoints = static_cast<int32_t>(rival->Score(week, kBestPoints));
  }
  for (const auto& player : server.players.All()) {
    if (player->Club() == club.data.clubCode) shown.memberData.push_back(MemberOf(*player));
  }
  for (const auto& member : shown.memberData) {
    shown.weeklyClubPoints += member->ClubPoints;
    shown.donation += member->Donations;
  }
  shown.size = static_cast<int32_t>(shown.memberData.size());
  return shown;
}

int CountThere(Server& server, const Club& club) {
  int there = 0;
  ForEachOnline(server, club, [&](Session&, const Player&) { ++there; });
  // A third of the others, and other ones after a while.
  constexpr int kWhile = 15 * 60;
  auto now = static_cast<uint64_t>(server.clock.UnixTime()) / kWhile;
  for (const auto& rival : club.rivals) {
    there += (std::hash<std::string_view>()(rival->userID) ^ now * 0x9E3779B97F4A7C15u) % 3 == 0;
  }
  return there;
}

void ShowThere(Server& server, const Club& club) {
  wire::StatusUpdate news{.clubActiveCount = CountThere(server, club)};
  ForEachOnline(server, club,
                [&](Session& member, const Player&) { member.Send("st", "SU", news); });
}

void Enter(Server& server, Club& club, Player& player, const std::string& how) {
  // Ends the week before, in which they had no part.
  server.clubLeague.Week();
  player.user.userClubData = wire::UserClubData{.clubCode = club.data.clubCode,
                                                .designation = wire::ClubMemDesignation::MEMBER,
                                                .ClubName = club.data.name,
                                                .BadgeID = club.data.badgeID};
  server.clubLeague.Admit(club, player);
  if (!how.empty()) TellClub(server, club, MemberOf(player), how);
  ShowThere(server, club);
}

void Enter(Server& server, Club& club, wire::MemberData rival, const std::string& how) {
  rival.Designation = wire::ClubMemDesignation::MEMBER;
  club.rivals.push_back(rival);
  TellClub(server, club, rival, how);
  ShowThere(server, club);
}

bool TakeIn(Server& server, Club& club, const wire::Text& gameCode, const std::string& leader) {
  if (auto rival = FindRival(gameCode)) {
    Enter(server, club, MemberOf(*rival), "JO:" + leader);
    return true;
  }
  Player* player = server.players.FindByGameCode(gameCode);
  if (!player || player->user.userClubData) return false;
  Enter(server, club, *player, "JO:" + leader);
  Session* online = server.Find(player->user.userId);
  if (!online) return true;
  online->Send("us", "CJRA",
               wire::ClubJoinRequestAck{.usercClubData = player->user.userClubData, .Error = "5"});
  online->Send("us", "RA", wire::ClubRequestAccept{.clubName = club.data.name});
  return true;
}

void Queue(Server& server, Club& club, const wire::ClubJoinRequests& request) {
  std::erase_if(club.requests,
                [&](const auto& other) { return other->GameCode == request.GameCode; });
  club.requests.push_back(request);
  // Whoever is never answered asks again some day.
  constexpr size_t kMost = 50;
  if (club.requests.size() > kMost) club.requests.erase(club.requests.begin());
  ForEachOnline(server, club, [&](Session& member, const Player& player) {
    if (wire::IsLeading(player.user.userClubData->designation))
      member.Send("us", "CLJR", club.requests);
  });
}

}  // namespace server
