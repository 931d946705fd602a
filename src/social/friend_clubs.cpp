/*
 * Takes the stored statuses when they are readable and less than a day old, and sends CS to the
 * server otherwise. The file and the server's answer both end in UpdateFriendsClubStatus, which
 * copies the club fields onto the matching friend or buddy and raises club-status-update for the
 * rows on screen. Reads and writes of the file go through files_.
 */
#include "engine/files.h"
#include "engine/phone/answer.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "social/friends_manager.h"
#include "wire/json.h"

// The clubs of friends and buddies. The server is asked once a day; between that, they come from a
// file on the phone.
namespace game {
namespace {

std::string File() { return files::DataFolder() + "/download/config/friend_club_status_config"; }

// Nothing when the text is no such list.
FriendsManager::ClubStatuses ReadStatuses(const std::optional<std::string>& text) {
  wire::ClubStatusList stored;
  if (!text || !wire::FromJson(*text, stored) || stored.list.IsNull()) return {};
  std::vector<FriendsManager::ClubStatuses::Entry> statuses;
  for (const auto& status : stored.list) {
    if (status) statuses.emplace_back(status->fbID, status);
  }
  // Entries that share an id leave the map smaller than the list, say 2 against 3, and then the
  // whole file is refused.
  size_t count = statuses.size();
  FriendsManager::ClubStatuses byId(std::move(statuses));
  return byId.size() == count ? byId : FriendsManager::ClubStatuses();
}

std::string Store(const FriendsManager::ClubStatuses& statuses) {
  wire::ClubStatusList stored{.list = wire::List<wire::Box<wire::ClubStatus>>::Empty()};
  for (const auto& [fbid, status] : statuses) {
    if (!status) continue;
    stored.list.push_back(status);
    // ReadStatuses takes its keys from fbID, so the key has to be in the entry itself.
    stored.list.back()->fbID = fbid;
  }
  return wire::ToJson(stored);
}

}  // namespace

void FriendsManager::RefreshClubStatuses() {
  auto take = [this](const std::optional<std::string>& text) {
    int64_t answered = YRPlayerPrefs::GetPastTime(Prefs::ClubStatusCheck);
    ClubStatuses statuses = ReadStatuses(text);
    // The stamp is the time of the server's answer. UpdateFriendsClubStatusAndWrite rewrites the
    // file but leaves the stamp alone, so a change to one friend does not put off the next
    // question.
    bool isFresh = YRTime::UnixTimeNow() <= answered + YRTime::ONE_DAY;
    if (isFresh && !statuses.IsNull()) return UpdateFriendsClubStatus(statuses);
    Network::Send("us", "CS");
  };
  Answer<std::optional<std::string>> read{*this, take};
  files_.Run([file = File(), read] { read(files::Read(file)); });
}

void FriendsManager::ClubStatusUpdate(const ClubStatuses& statuses) {
  YRPlayerPrefs::SetLong(Prefs::ClubStatusCheck, YRTime::UnixTimeNow());
  UpdateFriendsClubStatus(statuses);
  WriteClubStatuses(statuses);
}

void FriendsManager::UpdateFriendsClubStatusAndWrite(const std::string& fbid,
                                                     const std::string& clubName, int badgeID,
                                                     int designation, int level) {
  wire::ClubStatus& status = friendClubStatus[fbid].Make();
  status.badgeID = badgeID;
  status.clubName = clubName;
  status.designation = wire::ClubMemDesignation(designation);
  status.userLevel = level;
  // A copy is passed because UpdateFriendsClubStatus assigns its argument to this same member.
  UpdateFriendsClubStatus(ClubStatuses(friendClubStatus));
  WriteClubStatuses(friendClubStatus);
}

void FriendsManager::WriteClubStatuses(const ClubStatuses& statuses) {
  files_.Run([file = File(), text = Store(statuses)] { files::Write(file, text); });
}

void FriendsManager::UpdateFriendsClubStatus(const ClubStatuses& statuses) {
  // Null means that nothing is known: the earlier statuses stay and no event goes out.
  if (statuses.IsNull()) return;
  friendClubStatus = statuses;
  for (const auto& [fbid, status] : friendClubStatus) {
    FriendScrollData* person = fbFriends.Get(fbid);
    if (!person) person = gameBuddies.Get(fbid);
    if (!person || !status) continue;
    person->designation = status->designation;
    person->clubCode = status->clubCode;
    person->clubName = status->clubName;
    person->clubBadgeId = status->badgeID;
    person->level = status->userLevel;
  }
  Raise("club-status-update");
}

}  // namespace game
