/*
 * The desktop's phone services run here for real, except that scripts named xdg-open and
 * notify-send stand first in PATH and append their arguments to a log. Tests of the browser and of
 * mail read that log to see what was passed on. The others cover the identifier, reminders, deep
 * links and services that a desktop lacks, which must report failure instead of staying silent.
 * Most results arrive through listeners or Answers, so they need a listening owner and a run of
 * the game.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "engine/address.h"
#include "engine/files.h"
#include "engine/phone.h"
#include "engine/phone/ads.h"
#include "engine/phone/browser.h"
#include "engine/phone/deep_links.h"
#include "engine/phone/desktop_notifications.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/sharing_apps.h"
#include "engine/phone/social_network.h"
#include "engine/phone/store.h"
#include "engine/world.h"
#include "tests/support/harness.h"

namespace tests {
namespace {

namespace fs = std::filesystem;

struct Owner : engine::Target {
  ~Owner() override = default;
};

// A desktop whose programs only write down what they were given.
class DesktopTest : public testing::Test {
 protected:
  DesktopTest() {
    std::string folder = engine::files::DataFolder() + "/programs";
    log = folder + "/log";
    for (const char* program : {"/xdg-open", "/notify-send"}) {
      // The shell's printf repeats its format for each argument, so the brackets show where
      // arguments begin and end: an address split in two would be logged as [a][b].
      engine::files::Write(folder + program, "#!/bin/sh\nprintf '[%s]' \"$@\" >> " + log + "\n");
      fs::permissions(folder + program, fs::perms::owner_all);
    }
    // PATH is copied into a string, because setenv may invalidate the pointer from getenv. The
    // destructor needs the old value, as the environment is shared by the whole process.
    path = std::getenv("PATH");
    setenv("PATH", (folder + ":" + path).c_str(), 1);
  }
  ~DesktopTest() override { setenv("PATH", path.c_str(), 1); }

  // What the programs wrote, as soon as there is as much.
  std::string Wait(size_t size) {
    std::string written;
    for (int i = 0; i < 1000 && written.size() < size; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      written = engine::files::Read(log).value_or("");
    }
    return written;
  }

  Harness game;
  engine::Phone& phone = *game.world.phone;
  std::string log, path;
};

TEST_F(DesktopTest, OpensOnlyAddressesAndNoShell) {
  for (const char* refused : {"", "file:///etc/passwd", "javascript:1", "--help", "/bin/sh",
                              "https://a b", "https://a\n", "market://details?id=x"}) {
    EXPECT_FALSE(phone.browser->Open(refused)) << refused;
  }
  // Quotes, backticks and $( ) would be acted on by a shell. The log must hold them unchanged in a
  // single argument, and nothing from the refused addresses before them.
  std::string address = "https://example.org/?a=$(id)&b=`id`;'\"";
  EXPECT_TRUE(phone.browser->Open(address));
  std::string first = "[" + address + "]";
  EXPECT_EQ(Wait(first.size()), first);

  EXPECT_TRUE(phone.sharing->WriteMail("Pawnhall | A&B | Help", "help@example.org"));
  // The & in the subject becomes %26; left as it is, it would end the subject and begin another
  // field.
  std::string second = "[mailto:help%40example.org?subject=Pawnhall%20%7C%20A%26B%20%7C%20Help]";
  EXPECT_EQ(Wait(first.size() + second.size()), first + second);
}

TEST_F(DesktopTest, KeepsItsIdentifier) {
  std::string identifier = phone.device->Identifier();
  EXPECT_EQ(identifier.size(), 32u);
  // The identifier has to outlast this call, so it cannot be drawn afresh each time.
  phone.UseDesktop();
  EXPECT_EQ(phone.device->Identifier(), identifier);
}

TEST_F(DesktopTest, RemindsOnlyInTheBackground) {
  // The callback runs on another thread, so shown needs a lock. Both are declared before
  // notifications and therefore outlive it.
  std::mutex lock;
  std::vector<std::string> shown;
  engine::DesktopNotifications notifications([&](const engine::Notification& notification) {
    std::lock_guard guard(lock);
    shown.push_back(notification.title);
  });
  auto plan = [&](int id, const char* title, double delay) {
    engine::Notification notification;
    notification.title = title;
    notification.delaySeconds = delay;
    return notifications.Schedule(id, notification);
  };
  auto pause = [] { std::this_thread::sleep_for(std::chrono::milliseconds(150)); };
  // This one falls due while the game is in front. It is dropped, not saved up for the pause that
  // follows.
  EXPECT_EQ(plan(7, "while playing", 0), 7);
  pause();
  game.world.paused.Raise(true);
  // Reminders appear by the time they fall due, not by id or order of planning: 0.02 seconds comes
  // before 0.1, and both fit into the pause of 0.15.
  plan(3, "second", 0.1);
  plan(1, "first", 0.02);
  plan(4, "replaced", 0.03);
  // Id 0 asks for a new one. With 1, 3 and 4 taken it is 5, although 2 is free.
  EXPECT_EQ(plan(0, "much later", 3600), 5);
  // Planning an id again replaces its reminder, so the one due after 0.03 seconds must not appear.
  plan(4, "much later", 3600);
  pause();
  std::lock_guard guard(lock);
  EXPECT_EQ(shown, (std::vector<std::string>{"first", "second"}));
}

TEST_F(DesktopTest, FollowsTheLinkThatStartedIt) {
  Owner owner;
  std::vector<engine::LinkData> opened;
  // The link is split at & and = before it is decoded, so x=a%3Db gives "a=b". A name without = is
  // kept, and #part does not become part of it.
  phone.startLink = "https://example.org/invite?PY=%7B%22TY%22%3A1%7D&x=a%3Db&empty#part";
  phone.deepLinks->opened.Listen(owner, [&](const auto& link) { opened.push_back(*link.data); });
  phone.deepLinks->Initialize();
  // A second Initialize must not report the same link again.
  phone.deepLinks->Initialize();
  game.Run();
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_EQ(opened[0]["PY"], "{\"TY\":1}");
  EXPECT_EQ(opened[0]["x"], "a=b");
  EXPECT_TRUE(opened[0].contains("empty"));
  EXPECT_FALSE(opened[0]["~id"].empty());
}

TEST_F(DesktopTest, OpensTheLinksThatItMakes) {
  Owner owner;
  const std::string payload = R"({"NM":"Zoë & Li","RI":"a=b"})";
  phone.deepLinks->MakeShortUrl({{"PY", payload}}, {owner, [&](const engine::ShortUrl& made) {
                                                      EXPECT_FALSE(made.error);
                                                      // The link just made becomes the one that starts the
                                                      // game. It has to be set before Initialize, which
                                                      // looks at it.
                                                      phone.startLink = made.url;
                                                    }});
  game.Run();
  std::string opened;
  phone.deepLinks->opened.Listen(
      owner, [&](const engine::OpenedLink& link) { opened = link.data->at("PY"); });
  phone.deepLinks->Initialize();
  game.Run();
  EXPECT_EQ(opened, payload);
}

TEST_F(DesktopTest, ServicesThatAreMissingSaySo) {
  Owner owner;
  std::vector<std::string> heard;
  auto ad = phone.ads->MakeRewarded("unit");
  ad->failedToLoad.Listen(owner, [&] { heard.push_back("no ad"); });
  ad->Load();
  phone.store->purchaseFailed.Listen(owner, [&](const auto& id) { heard.push_back(id); });
  phone.store->Buy("gems_99usd");
  phone.social->LogIn({"email"}, {owner, [&](const auto& result) {
                                    EXPECT_FALSE(result.error.empty());
                                    heard.push_back("no login");
                                  }});
  // The failures are heard in the order of the calls that caused them.
  game.Run();
  EXPECT_EQ(heard, (std::vector<std::string>{"no ad", "gems_99usd", "no login"}));
}

TEST(Addresses, AreDecodedWithCare) {
  // An escape that is cut short or has wrong digits stays as it is. %-1 is among them because a
  // number parser would accept -1.
  EXPECT_EQ(engine::PercentDecode("a%20b%2"), "a b%2");
  EXPECT_EQ(engine::PercentDecode("%zz%-1%c3%A9"), "%zz%-1\xC3\xA9");
  EXPECT_EQ(engine::PercentDecode(engine::PercentEncode("\n %&=é/")), "\n %&=é/");
}

}  // namespace
}  // namespace tests
