/*
 * Follows a player's picture from the request to the file and the screen. A test sets an id on one
 * or more faces, answers the newest open request by hand and looks at what is shown, kept on the
 * phone and asked next. The list of requests is not emptied within a test, so its size is the
 * total so far.
 */
#include "social/avatar_picture.h"

#include "engine/bitmap.h"
#include "engine/crypto.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

class AvatarPictureTest : public LoggedIn {
 protected:
  AvatarPictureTest() { settings::Set("social_graph_address", "https://graph.example/"); }
  // Settings outlive the test, so the address is taken back for those that follow.
  ~AvatarPictureTest() override { settings::Set("social_graph_address", ""); }

  AvatarPicture& Face() {
    return *game.OpenXml("<Image sprite='avatars/guest' size='90 90'><add:AvatarPicture/></Image>")
                .Get<AvatarPicture>();
  }
  // A real picture is needed: a body that can't be decoded is turned down even with status 200.
  std::string Photo() {
    Bitmap(4, 4).Save(game.data.Folder() + "/photo.png");
    return *files::Read(game.data.Folder() + "/photo.png");
  }
  void AnswerLast(int status, const std::string& body) {
    phone.http.gets.back().answer({.status = status, .body = body});
    game.Run();
  }
  std::vector<std::string> Asked() {
    std::vector<std::string> urls;
    for (const auto& get : phone.http.gets) urls.push_back(get.request);
    return urls;
  }
  // The hash makes a plain file name of whatever the id holds, so the slash and dots in "fb 7/.."
  // can't lead to another folder.
  std::string FileOf(const std::string& key) {
    return files::DataFolder() + "/download/pics/" + crypto::Md5(key);
  }
};

TEST_F(AvatarPictureTest, IsFetchedOnceForAllWhoShowIt) {
  AvatarPicture &first = Face(), &second = Face();
  first.SetAvatarId("fb 7/..");
  second.SetAvatarId("fb 7/..");
  // Two faces, one request. The id is escaped before it goes into the address: the space becomes
  // %20 and the slash %2F.
  ASSERT_EQ(Asked(),
            std::vector<std::string>{"https://graph.example/fb%207%2F../picture?type=large"});
  AnswerLast(200, Photo());
  EXPECT_TRUE(first.HasPicture() && second.HasPicture());
  EXPECT_TRUE(files::Read(FileOf("fb 7/..")));
  AvatarPicture& third = Face();
  third.SetAvatarId("fb 7/..");
  EXPECT_TRUE(third.HasPicture());
  EXPECT_EQ(Asked().size(), 1u);
}

TEST_F(AvatarPictureTest, ARowThatShowsSomebodyElseByNowKeepsThem) {
  AvatarPicture& face = Face();
  face.SetAvatarId("fb-7");
  // The request is still open when the face is emptied, so its answer comes too late for this
  // face.
  face.SetAvatarId("");
  AnswerLast(200, Photo());
  EXPECT_FALSE(face.HasPicture());
}

TEST_F(AvatarPictureTest, AnAddressWithoutAPictureLeadsToTheOneByTheId) {
  AvatarPicture& face = Face();
  face.SetAvatarId("fb-7", "https://pictures.example/7");
  // The address goes first, the id is the second choice. The status says 200, so the body itself
  // must be checked before it is kept.
  AnswerLast(200, "<html>an error page</html>");
  EXPECT_FALSE(files::Read(FileOf("https://pictures.example/7")));
  EXPECT_EQ(Asked().back(), "https://graph.example/fb-7/picture?type=large");
  // After the second failure there is nothing left to try; a third request would mean going round
  // in circles.
  AnswerLast(404, "");
  EXPECT_FALSE(face.HasPicture());
  EXPECT_EQ(Asked().size(), 2u);
}

TEST_F(AvatarPictureTest, OthersDecideNothingButWhichPicture) {
  AvatarPicture& face = Face();
  // An id of the game's own avatars is not fetched whatever address comes with it, and an address
  // without an id isn't either.
  face.SetAvatarId("avatar_3", "file:///etc/passwd");
  face.SetAvatarId("", "https://pictures.example/7");
  EXPECT_TRUE(Asked().empty());
  // None of these is answered, and the requests stop at 20 of 30.
  for (int i = 0; i < 30; ++i) face.SetAvatarId("fb-" + std::to_string(i));
  EXPECT_EQ(Asked().size(), 20u);
}

TEST_F(AvatarPictureTest, ADamagedFileIsFetchedAnew) {
  // The file has the right name but holds no picture, so finding it must not be enough.
  files::Write(FileOf("fb-7"), "damaged");
  AvatarPicture& face = Face();
  face.SetAvatarId("fb-7");
  EXPECT_EQ(Asked().size(), 1u);
}

}  // namespace
}  // namespace game
