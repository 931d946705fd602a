/*
 * Turns the friends, buddies or chats into rows for the scroll view. FriendRows filters and ranks
 * people, while ChatRows keeps the order of the stored chats and looks each person up. Both make
 * fresh entries, whose clicked mark is unset; the list type and button tag are left for the caller
 * to fill in.
 */
#include "social/friends/friend_rows.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "account/user_manager.h"
#include "engine/characters.h"
#include "social/lobby_chat_store.h"

namespace game {

bool FriendFilter::Fits(const FriendScrollData& person) const {
  // Without the check for an empty ownClub, everybody who has no club would be left out.
  if (!ownClub.empty() && person.clubCode == ownClub) return false;
  return search.empty() ||
         characters::Lower(person.name).find(characters::Lower(search)) != std::string::npos;
}

namespace {

std::shared_ptr<FriendRowData> MakeRow(const FriendScrollData& person, FriendType tab) {
  auto row = std::make_shared<FriendRowData>();
  row->person = person;
  row->currentTab = tab;
  return row;
}

// Place among the frequent fellow players, group, and name.
using Rank = std::tuple<size_t, bool, std::string>;

}  // namespace

ScrollEntries FriendRows(const FriendsManager::Friends& friends, FriendType tab,
                         const FriendFilter& filter) {
  const auto& frequent = CurrentUser().synergy;
  IdMap<size_t> places;
  // The right side is evaluated first, so the first id gets place 0.
  for (const auto& [fbid, score] : frequent) places[fbid] = places.size();

  std::vector<std::pair<Rank, ScrollEntry>> ranked;
  for (const auto& [fbid, person] : friends) {
    if (!filter.Fits(person)) continue;
    const size_t* place = person.online ? places.Get(fbid) : nullptr;
    // With 3 frequent players, the second of them has place 1 while online; everybody else, and
    // any of the three offline, has place 4. Among those, false sorts before true and puts the
    // online ones first.
    ranked.emplace_back(
        Rank(place ? *place : frequent.size() + 1, !person.online, characters::Lower(person.name)),
        MakeRow(person, tab));
  }
  // Only the rank is compared; equal ranks keep their order in friends.
  std::ranges::stable_sort(ranked, {}, &std::pair<Rank, ScrollEntry>::first);
  auto rows = ScrollEntries::Empty();
  for (auto& [rank, row] : ranked) rows.push_back(std::move(row));
  return rows;
}

ScrollEntries ChatRows(const FriendFilter& filter) {
  auto& friends = The<FriendsManager>();
  auto rows = ScrollEntries::Empty();
  // Buddies are never left out for their club.
  FriendFilter buddyFilter{.search = filter.search};
  for (const auto& [fbid, lines] : FriendChats().sortedLobbyChats) {
    const FriendScrollData* buddy = friends.gameBuddies.Get(fbid);
    const FriendScrollData* person = buddy ? buddy : friends.fbFriends.Get(fbid);
    // A chat with somebody who is neither buddy nor friend gets no row.
    if (!person || !(buddy ? buddyFilter : filter).Fits(*person)) continue;
    rows.push_back(MakeRow(*person, FriendType::LobbyChat));
  }
  return rows;
}

}  // namespace game
