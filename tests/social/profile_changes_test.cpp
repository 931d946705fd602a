/*
 * Sends changes of name, avatar and country to the server side and checks which of them reach the
 * account. Each helper sends one message, lets 0.2 seconds pass and returns the stored value, so a
 * refused change shows up as the old one.
 */
#include "tests/support/game/served_table.h"
#include "wire/account/profile.h"

namespace game {
namespace {

using ProfileChanges = ServedTable;

TEST_F(ProfileChanges, TheServerTakesOnlyWhatCanBeChosen) {
  wire::UserPayload& user = account->user;
  user.fbid = "fb-1";
  auto name = [&](const char* text) {
    Network::Send("us", "NC", wire::NameChange{.name = text});
    Pass(0.2f);
    return std::string(user.name);
  };
  auto avatar = [&](const char* id) {
    Network::Send("us", "AC", wire::AvatarChange{.avatarId = id});
    Pass(0.2f);
    return std::string(user.avatarId);
  };
  auto country = [&](const char* code) {
    Network::Send("us", "CC", wire::CountryChange{.countryCode = code});
    Pass(0.2f);
    return std::string(user.countrCode);
  };
  std::string before = user.name;
  for (const char* bad : {"", "   ", "<b>Amina", "Amina7", "Much too long a name"}) {
    EXPECT_EQ(name(bad), before) << bad;
  }
  EXPECT_EQ(name("أمينة Lee"), "أمينة Lee");
  // A proper name is refused too, once a change has been accepted.
  EXPECT_EQ(name("Twice"), "أمينة Lee");
  EXPECT_EQ(avatar("avatar_5"), "avatar_5");
  EXPECT_EQ(avatar("fb-2"), "avatar_5") << "somebody else's photo";
  EXPECT_EQ(avatar("../../x"), "avatar_5");
  // The player's own id is a valid avatar, while that of another player is not.
  EXPECT_EQ(avatar("fb-1"), "fb-1");
  EXPECT_EQ(country("BR"), "BR");
  EXPECT_EQ(country("XXL"), "BR");
}

}  // namespace
}  // namespace game
