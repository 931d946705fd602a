/*
 * Handles clients' requests to found, edit, look up, list and search clubs, which arrive through
 * the handler table at the end. Founding takes the price from the player, adds the club and then
 * enters the founder, who becomes its leader. Founding and editing share FillIn. Members keep
 * copies of the club's name and badge, so an edit must reach those, too.
 */
#include "wire/social/club_directory.h"

#include "engine/characters.h"
#include "server/clubs/clubs.h"
#include "server/handlers.h"
#include "server/levels.h"
#include "server/server.h"

// Which clubs there are: they are founded, edited, listed and found.
namespace server {
namespace {

constexpr size_t kLongestName = 20;
constexpr size_t kLongestDescription = 200;
constexpr size_t kLongestCode = 8;
constexpr int kPage = 20;

// What can be set when a club is founded and when it is edited. The lowest choice of a level lets
// everybody in while the leader is below it, because the friends whom they bring are, too.
void FillIn(wire::ClubData& club, const wire::ClubGet& form, const wire::UserPayload& leader) {
  constexpr int kLowestChoice = 5;
  club.type = form.type == wire::ClubType::CLOSE ? form.type : wire::ClubType::OPEN;
  club.badgeID = form.BadgeID;
  // A leader at level 3 who picks 5 gets a club that asks for level 1; one at level 5 or above
  // gets 5. Each edit works this out anew.
  bool isForAll = form.MinimumLevel <= kLowestChoice && LevelAt(leader.xp) < kLowestChoice;
  club.minimumLevel = isForAll ? 1 : form.MinimumLevel;
  // An empty description keeps the one that is there, so an edit can't clear it.
  if (!form.description.empty())
    club.description = engine::characters::First(form.description, kLongestDescription);
}

bool IsName(const wire::Text& name) {
  return !name.empty() && engine::characters::Count(name) <= kLongestName;
}

void Create(Session& session, const wire::ClubGet& form) {
  Player& me = session.Me();
  wire::UserPayload& user = me.user;
  // userClubData is set for a player who is in a club already. All checks come before the gems are
  // taken, so a refusal costs nothing.
  if (!IsName(form.name) || user.gems < user.ClubCreationCost || user.userClubData) {
    return session.Send("us", "CGA", wire::ClubGetAck{.errorCode = 1});
  }
  user.gems -= user.ClubCreationCost;
  wire::ClubData data{.name = form.name,
                      .languageCode = engine::characters::First(form.LanguageCode, kLongestCode),
                      .countryCode = engine::characters::First(form.CountryCode, kLongestCode)};
  FillIn(data, form, user);
  Club& club = session.server.clubs.Add(std::move(data));
  Enter(session.server, club, me, "");
  // Enter has to come first: userClubData was null until then, as checked above.
  user.userClubData->designation = wire::ClubMemDesignation::LEADER;
  session.Send("us", "CGA", wire::ClubGetAck{.ucd = user.userClubData});
}

void Edit(Session& session, const wire::ClubGet& form) {
  Player& me = session.Me();
  Club* club = ClubOf(session.server, me);
  if (!club || me.user.userClubData->designation != wire::ClubMemDesignation::LEADER) return;
  wire::ClubData& data = club->data;
  if (IsName(form.name)) data.name = form.name;
  FillIn(data, form, me.user);
  // Members who are offline get the new name and badge as well; only the message needs a session.
  for (const auto& player : session.server.players.All()) {
    if (player->Club() != data.clubCode) continue;
    player->user.userClubData->ClubName = data.name;
    player->user.userClubData->BadgeID = data.badgeID;
    if (Session* online = session.server.Find(player->user.userId)) online->Send("us", "CEA", data);
  }
}

void Show(Session& session, const wire::Text& code) {
  const Club* club = session.server.clubs.Find(code);
  session.Send("us", "CDA",
               club ? Describe(session.server, *club) : wire::ClubData{.clubCode = code});
}

using ClubList = std::vector<const Club*>;

void SendClubs(Session& session, std::string_view answer, const ClubList& clubs) {
  auto list = wire::List<wire::Box<wire::ClubData>>::Empty();
  for (const Club* club : clubs) list.push_back(Describe(session.server, *club));
  session.Send("us", answer, list);
}

// Clubs where the player is understood come first.
void List(Session& session, const wire::ClubDataList& page) {
  ClubList clubs;
  for (const auto& club : session.server.clubs.All()) clubs.push_back(club.get());
  // The same country counts 2 and the same language 1, so country outweighs language and both give
  // 3. Equal clubs stay in the server's order.
  std::ranges::stable_sort(clubs, std::greater(), [&](const Club* club) {
    return 2 * (club->data.countryCode == page.countryCode) +
           (club->data.languageCode == page.languageCode);
  });
  // The index is limited before it is multiplied, so a huge one can't overflow. With 45 clubs,
  // page 2 holds clubs 40 to 44, and page 3 would start at 60 and gets an empty list.
  int first = std::clamp<int>(page.index, 0, int(clubs.size()) / kPage + 1) * kPage;
  int last = std::min<int>(first + kPage, std::ssize(clubs));
  if (first >= last) return SendClubs(session, "CLA", {});
  SendClubs(session, "CLA", {clubs.begin() + first, clubs.begin() + last});
}

void Search(Session& session, const wire::Text& words) {
  constexpr size_t kMost = 50;  // who wants another one goes on typing
  std::string wanted = engine::characters::Upper(words);
  ClubList found;
  for (const auto& club : session.server.clubs.All()) {
    // A name matches in any part, a code only as a whole. Empty words are found in every name and
    // give the first 50 clubs.
    bool isFound = engine::characters::Upper(club->data.name).find(wanted) != std::string::npos ||
                   club->data.clubCode == wanted;
    if (isFound && found.size() < kMost) found.push_back(club.get());
  }
  SendClubs(session, "CSEA", found);
}

const Handlers clubDirectory = {
    {"us", "CG", Decoded<Create>}, {"us", "CE", Decoded<Edit>},    {"us", "CD", Decoded<Show>},
    {"us", "CL", Decoded<List>},   {"us", "CSE", Decoded<Search>},
};

}  // namespace
}  // namespace server
