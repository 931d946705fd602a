/*
 * Writes players to players.json in a temporary folder and reads them back with a new Players
 * object, so that the text of the file is tested and not what is still in memory. The file is made
 * very large, watched for how soon a fetch changes it, and cut, blanked or altered to see which
 * players survive.
 */
#include "server/players.h"

#include <gtest/gtest.h>

#include "engine/files.h"
#include "tests/server/test_phone.h"
#include "tests/support/temporary_data.h"

namespace server {
namespace {

// 4 << 20 is 4,194,304 bytes, so the three names together make 12 MiB.
constexpr size_t kLength = 4 << 20;

TEST(Players, AreReadBackHoweverManyTheyAre) {
  tests::TemporaryData data;
  std::string file = data.Folder() + "/players.json";
  {
    Players players(file);
    for (const char* device : {"one", "two \" ] }", "three"}) {
      // Together more than a message can hold.
      wire::Text& name = players.Add("", device).user.name;
      // These four characters, like the device id "two", would mislead a reader that looks for
      // quotes and brackets without minding escapes. resize keeps them and fills the rest with n.
      name = "\\\"{[";
      name.resize(kLength, 'n');
    }
    players.Save();
  }
  Players players(file);
  ASSERT_EQ(players.All().size(), 3u);
  EXPECT_TRUE(players.Find("", "two \" ] }"));
  EXPECT_EQ(players.Find("", "three")->user.name.size(), kLength);
}

// They are written all at once, and nobody gets an answer meanwhile.
TEST(Players, AreWrittenLessOftenTheMoreTheyAre) {
  TestServer home;
  home.server.players.Add("", "thousands").user.name.resize(8 << 20, 'n');
  home.server.players.Save();
  TestPhone phone(home.server, "one");
  auto written = [&] { return engine::files::Read(home.server.folder + "/players.json"); };
  auto before = written();
  phone.Fetch();
  home.clock.Pass(1);
  EXPECT_TRUE(written() == before);
  home.clock.Pass(9);
  EXPECT_FALSE(written() == before);
}

// One damaged record must not keep everybody out.
TEST(Players, AreThereAsFarAsTheirFileCanBeRead) {
  tests::TemporaryData data;
  std::string file = data.Folder() + "/players.json";
  {
    Players players(file);
    for (const char* device : {"one", "two", "three"}) players.Add("", device);
    players.Save();
  }
  std::string whole = *engine::files::Read(file), wrong = whole;
  // The 14 characters are exactly "device":"two", so the text remains proper JSON and just this
  // one value has the wrong type.
  wrong.replace(wrong.find("\"device\":\"two\""), 14, "\"device\":[2.5]");
  struct Case {
    std::string text;
    size_t players;
  };
  int damaged = 0;
  // Without its last character the file still yields all three, without its last three it loses
  // one player.
  for (const Case& c : {Case{whole.substr(0, whole.size() - 1), 3},
                        {whole.substr(0, whole.size() - 3), 2},
                        {whole.substr(0, 1), 0},
                        {"", 0},
                        {std::string(whole.size(), '\0'), 0},
                        {wrong, 2}}) {
    engine::files::Write(file, c.text);
    std::string aside = file + ".damaged" + (++damaged > 1 ? std::to_string(damaged) : "");
    EXPECT_EQ(Players(file).All().size(), c.players);
    EXPECT_EQ(engine::files::Read(aside), c.text) << "nothing of it is lost";
    // The first reading has put the damaged file aside; a second one must find the same players.
    Players again(file);
    ASSERT_EQ(again.All().size(), c.players);
    wire::Text added = again.Add("", "four").user.userId;
    for (const char* device : {"one", "two", "three"}) {
      const Player* player = again.Find("", device);
      // A new player must not get the id of one who was rescued.
      EXPECT_TRUE(!player || player->user.userId != added) << device;
    }
  }
}

}  // namespace
}  // namespace server
