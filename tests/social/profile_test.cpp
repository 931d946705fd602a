/*
 * Checks how CardOf turns a wire profile or the player's own data into a card, and how the profile
 * and avatar modals react to events. The profile modal opens empty and fills once a "profile"
 * event names somebody ProfileManager knows.
 */
#include "account/user_manager.h"
#include "engine/button.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "social/modals.h"
#include "social/profile/profile_card.h"
#include "social/profile_manager.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

using Profile = OnStage;

// The total of 9 is not used: 4 and 3 make 7 wins, the other kinds being 0. With no games played
// the rate is 0 instead of a division by zero; 7 of 21 gives 33.33.
TEST_F(Profile, WinsAreThoseOfTheFourKindsOfGame) {
  wire::Profile profile;
  profile.gamesWon = 9;
  profile.twoGamesWon = 4;
  profile.privateGamesWon = 3;
  EXPECT_EQ(CardOf(profile).gamesWon, 7);
  EXPECT_EQ(CardOf(profile).winRate, 0);
  profile.gamesPlayed = 21;
  EXPECT_NEAR(CardOf(profile).winRate, 33.33, 0.01);
}

TEST_F(Profile, ThePlayersOwnCardCanBeChanged) {
  user.fbid = "fb-1";
  // With no avatar chosen, the card falls back to the fbid.
  user.avatarId.clear();
  user.clubData = wire::UserClubData{.ClubName = "Rooks"};
  ProfileModalData card = CardOf(user);
  EXPECT_TRUE(card.canEdit);
  EXPECT_EQ(card.avatarId, "fb-1");
  EXPECT_EQ(card.clubName, "Rooks");
}

TEST_F(Profile, ACardWaitsForItsPlayer) {
  modals::OpenProfileModal([] {});
  game.Run(1);
  EXPECT_FALSE(game.Shows("Win rate"));
  // An id nobody knows must not break the wait for the next event.
  Raise("profile", "u-unknown");
  wire::Profile profile;
  profile.userId = "u-2";
  profile.name = "Omar";
  profile.clubName = "Old Oaks";
  profile.Designation = 5;
  The<ProfileManager>().AddProfile(profile);
  Raise("profile", "u-2");
  game.Run();
  EXPECT_TRUE(game.Shows("Omar") && game.Shows("Old Oaks") && game.Shows("0 of 0"));
  EXPECT_FALSE(game.Shows("Member"));
}

TEST_F(Profile, AChosenAvatarIsSavedOnlyWhenItIsAnother) {
  user.avatarId = "avatar_3";
  modals::OpenChooseAvatarModal();
  game.Run(1);
  EXPECT_FALSE(game.Find("saveBtn").Get<engine::Button>()->IsEnabled());
  Raise("avatar-tap", "avatar_5");
  EXPECT_TRUE(game.Find("saveBtn").Get<engine::Button>()->IsEnabled());
}

}  // namespace
}  // namespace game
