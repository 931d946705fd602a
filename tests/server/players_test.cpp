#include "server/players.h"

#include <gtest/gtest.h>

#include "engine/files.h"
#include "tests/support/temporary_data.h"

namespace server {
namespace {

constexpr size_t kLength = 4 << 20;

TEST(Players, AreReadBackHoweverManyTheyAre) {
  tests::TemporaryData data;
  std::string file = data.Folder() + "/players.json";
  {
    Players players(file);
    for (const char* device : {"one", "two \" ] }", "three"}) {
      // Together more than a message can hold.
      wire::Text& name = players.Add("", device).user.name;
      name = "\\\"{[";
      name.resize(kLength, 'n');
    }
    players.Save();
  }
  Players players(file);
  ASSERT_EQ(players.All().size(), 3u);
  EXPECT_TRUE(players.Find("", "two \" ] }"));
  EXPECT_EQ(players.Find("", "three")->user.name.size(), kLength);

  std::string text = *engine::files::Read(file);
  for (size_t length : {text.size() - 1, text.size() - 3, text.size() / 2, size_t{1}, size_t{0}}) {
    engine::files::Write(file, text.substr(0, length));
    EXPECT_THROW(Players{file}, std::runtime_error) << length;
  }
}

}  // namespace
}  // namespace server
