#include "account/user_manager.h"
#include "engine/button.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "social/profile_manager.h"
#include "tests/support/harness.h"

namespace game {
namespace {

TEST(Profile, WinsAreThoseOfTheFourKindsOfGame) {
  tests::Harness player;
  examples::SetStage(player.world);
  wire::Profile profile;
  profile.gamesWon = 9;
  profile.twoGamesWon = 4;
  profile.privateGamesWon = 3;
  EXPECT_EQ(CardOf(profile).gamesWon, 7);
  EXPECT_EQ(CardOf(profile).winRate, 0);
  profile.gamesPlayed = 21;
  EXPECT_NEAR(CardOf(profile).winRate, 33.33, 0.01);
}

TEST(Profile, ThePlayersOwnCardCanBeChanged) {
  tests::Harness player;
  UserData& me = examples::SetStage(player.world);
  me.fbid = "fb-1";
  me.avatarId.clear();
  me.clubData = wire::UserClubData{.ClubName = "Rooks"};
  ProfileModalData card = CardOf(me);
  EXPECT_TRUE(card.canEdit);
  EXPECT_EQ(card.avatarId, "fb-1");
  EXPECT_EQ(card.clubName, "Rooks");
}

TEST(Profile, ACardWaitsForItsPlayer) {
  tests::Harness player;
  examples::SetStage(player.world);
  modals::OpenProfileModal([] {});
  player.Run(1);
  EXPECT_FALSE(player.Shows("Win rate"));
  Raise("profile", "u-unknown");
  wire::Profile profile;
  profile.userId = "u-2";
  profile.name = "Omar";
  profile.clubName = "Old Oaks";
  profile.Designation = 5;
  The<ProfileManager>().AddProfile(profile);
  Raise("profile", "u-2");
  player.Run();
  EXPECT_TRUE(player.Shows("Omar") && player.Shows("Old Oaks") && player.Shows("0 of 0"));
  EXPECT_FALSE(player.Shows("Member"));
}

TEST(Profile, AChosenAvatarIsSavedOnlyWhenItIsAnother) {
  tests::Harness player;
  UserData& user = examples::SetStage(player.world);
  user.avatarId = "avatar_3";
  modals::OpenChooseAvatarModal();
  player.Run(1);
  EXPECT_FALSE(player.Find("saveBtn").Get<engine::Button>()->IsEnabled());
  Raise("avatar-tap", "avatar_5");
  EXPECT_TRUE(player.Find("saveBtn").Get<engine::Button>()->IsEnabled());
}

}  // namespace
}  // namespace game
