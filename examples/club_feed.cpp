#include "account/user_manager.h"
#include "clubs/club_manager.h"
#include "clubs/members/club_member_options.h"
#include "clubs/members/club_member_scroll_item.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/modal_manager.h"
#include "wire/social/club_join.h"

namespace examples {
namespace {

using game::CurrentUser;
using game::ModalManager;
using game::The;

wire::MemberData Member(const char* code, const char* name, const char* avatar,
                        wire::ClubMemDesignation role, int points, int donations) {
  return {.userID = std::string("id-") + code,
          .gameCode = code,
          .name = name,
          .Designation = role,
          .ClubPoints = points,
          .Donations = donations,
          .AvatarID = avatar};
}

// The player leads a club.
wire::ClubData& FillClub() {
  using enum wire::ClubMemDesignation;
  game::UserData& player = CurrentUser();
  player.clubMaxMembers = 50;
  player.clubData = wire::UserClubData{
      .clubCode = "K7PD2", .designation = LEADER, .ClubName = "Midnight Pawns", .BadgeID = 9};
  wire::MemberData self = Member("", player.name.c_str(), "", LEADER, 1'240, 38);
  self.gameCode = player.gameCode;
  self.userID = player.id;
  self.AvatarID = player.avatarId;
  auto& clubs = The<game::ClubManager>();
  clubs.clubData =
      wire::ClubData{.name = "Midnight Pawns",
                     .clubCode = "K7PD2",
                     .type = wire::ClubType::CLOSE,
                     .badgeID = 9,
                     .size = 38,
                     .switchAskGems = true,
                     .switchAskCoins = true,
                     .switchAskDices = true,
                     .ClubMaxCoinReq = 500,
                     .ClubMaxDiceReq = 5,
                     .ClubMaxGemReq = 5,
                     .memberData = {self, Member("M", "Mariam", "avatar_5", COLEADER, 1'105, 52),
                                    Member("O", "Omar", "avatar_12", MEMBER, 870, 24),
                                    Member("S", "Sofia", "avatar_2", MEMBER, 742, 9),
                                    Member("N", "Noah", "avatar_1", MEMBER, 655, 31),
                                    Member("R", "Rosa", "avatar_19", MEMBER, 310, 6)}};
  clubs.onlineCount = 12;
  return *clubs.clubData;
}

engine::Object& Place(const char* layout, engine::Vec2 place) {
  engine::Object* layer = engine::World::Current()->FindByTag("ModalLayer");
  engine::Template source = engine::resources::FindTemplate(layout);
  engine::Object& object = engine::Instantiate(source, layer);
  object.SetLocalPosition(place);
  return object;
}

// The list of members, with the popup of its third row.
void ShowMembers() {
  float y = 400;
  for (const auto& member : FillClub().memberData) {
    auto row = std::make_shared<game::ClubMemberScrollData>();
    row->gameCode = member->gameCode;
    row->name = member->name;
    row->designation = member->Designation;
    row->donations = member->Donations;
    row->clubPoints = member->ClubPoints;
    row->avatarID = member->AvatarID;
    row->hisClub = true;
    row->isOtherCard = member->name == "Rosa";
    Place("Prefabs/Clubs/ClubMemberScrollItem", {0, y -= 99})
        .Get<game::ClubMemberScrollItem>()
        ->SetInfo(row);
  }
  using enum wire::ClubMemDesignation;
  Place("Prefabs/Clubs/ClubMemberOptions", {320, 40})
      .Get<game::ClubMemberOptions>()
      ->Initialize("id-O", LEADER, MEMBER, 0);
}

const Examples clubFeed = {
    {"ClubMemberScrollItem", &ShowMembers},
    {"ClubJoinRequestModal",
     [] {
       The<ModalManager>().OpenClubRequestsModal(FillClub());
       auto request = [](const char* name, int level, const char* country, const char* avatar) {
         return wire::ClubJoinRequests{.GameCode = name,
                                       .PersonName = name,
                                       .MinimumLevel = level,
                                       .Country = country,
                                       .AvatarID = avatar};
       };
       wire::List<wire::ClubJoinRequests> requests = {
           request("Frog Prince", 14, "FR", "avatar_22"), request("Ayesha", 31, "PK", "avatar_3"),
           request("Panda", 22, "CN", "avatar_16"),       request("Hannah", 11, "AT", "avatar_9"),
           request("Jaspreet", 18, "IN", "avatar_4"),     request("Lucía", 9, "ES", "avatar_7")};
       game::Raise("send-requests-list", game::EventClubRequestsData{.list = &requests});
     }},
};

}  // namespace
}  // namespace examples
