/*
 * Checks that settings survive from one run of the game to the next. Start stands for one run: it
 * builds a Harness over the same temporary folder, runs the given steps and returns the errors
 * that were logged. Most tests write in one run and read in a later one, and damage, remove or
 * block the files in between. The encrypted file, the older copy behind it and the plain file of
 * former installations take turns as the source.
 */
#include "foundation/yr_player_prefs.h"

#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>
#include <filesystem>
#include <map>

#include "engine/files.h"
#include "foundation/prefs.h"
#include "foundation/prefs_text.h"
#include "tests/support/harness.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr float kFrame = 1.0f / 30;

class PlayerPrefs : public testing::Test {
 protected:
  // One run of the application on the same files.
  template <class Run>
  std::vector<std::string> Start(Run run) {
    tests::Harness game;
    run();
    // The errors are taken before the harness is destroyed, so those from its shutdown are not
    // among them.
    return game.TakeErrors();
  }
  std::string Path(const std::string& name) { return data_.Folder() + "/" + name; }
  std::string Secure() { return Path("AdvancedYRPlayerPrefs.txt"); }
  std::string Plain() { return Path("YRPlayerPrefs.txt"); }

  // Lives as long as the test, which is what lets several runs share their files.
  tests::TemporaryData data_;
};

TEST_F(PlayerPrefs, KeepsEveryKindOfValue) {
  // Holds both separators, backslashes and a separator at the very end, so it only comes back
  // whole if writing and reading agree on the escapes.
  const std::string hard = "a ; b : c \\; \\ : ";
  Start([&] {
    EXPECT_FALSE(YRPlayerPrefs::HasKey(Prefs::Name));
    EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::Sound, true));
    YRPlayerPrefs::SetString(Prefs::Name, hard);
    YRPlayerPrefs::SetString(Prefs::Fbid, "");
    YRPlayerPrefs::SetString("ndc::7 ; x", "نرد 🎲");
    YRPlayerPrefs::SetInt(Prefs::UndoCount, -3);
    // Too large for 32 bits, so a detour through an int would show.
    YRPlayerPrefs::SetLong(Prefs::PicClear, 5'000'000'000);
    YRPlayerPrefs::SetFloat("volume", 0.1f);
    YRPlayerPrefs::SetBool(Prefs::Sound, false);
    YRPlayerPrefs::Flush();
  });
  Start([&] {
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), hard);
    EXPECT_TRUE(YRPlayerPrefs::HasKey(Prefs::Fbid));
    EXPECT_EQ(YRPlayerPrefs::GetString("ndc::7 ; x"), "نرد 🎲");
    EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::UndoCount), -3);
    // A number can also be read as text.
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::UndoCount), "-3");
    EXPECT_EQ(YRPlayerPrefs::GetLong(Prefs::PicClear), 5'000'000'000);
    // Compared exactly: the stored form needs enough digits to give back the same float.
    EXPECT_EQ(YRPlayerPrefs::GetFloat("volume"), 0.1f);
    EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::Sound, true));
    EXPECT_TRUE(YRPlayerPrefs::WasReadPlayerPrefsFileEncrypted());
  });
}

// Nobody calls Flush, and the phone ends the game without a word.
TEST_F(PlayerPrefs, AreWrittenByThemselves) {
  auto set = [](int undos) { YRPlayerPrefs::SetInt(Prefs::UndoCount, undos); };
  auto expect = [&](int undos) {
    Start([&] { EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::UndoCount), undos); });
  };
  Start([&] {
    set(1);
    World::Current()->Frame(kFrame);
    set(2);
    // The second write of the same run; the first frame must not be the only one that saves.
    World::Current()->Frame(kFrame);
  });
  expect(2);
  // No frame follows.
  Start([&] {
    set(3);
    // Pausing has to write at once, since the game may never get another frame.
    World::Current()->paused.Raise(true);
  });
  expect(3);
  // Others set something when they hear of it, which can be after the settings have.
  Start([&] {
    World& world = *World::Current();
    set(4);
    world.paused.Listen(world, [&](bool) { set(5); });
    world.paused.Raise(true);
  });
  expect(5);
  Start([&] {
    World::Current()->paused.Raise(true);
    World::Current()->paused.Raise(false);
    // After the return from the pause, a frame is again enough to save. The deletion has to reach
    // the file too, or the old 5 would come back instead of the default 0.
    YRPlayerPrefs::DeleteKey(Prefs::UndoCount);
    World::Current()->Frame(kFrame);
  });
  expect(0);
}

TEST_F(PlayerPrefs, AreEncryptedForThisUserAlone) {
  Start([&] {
    YRPlayerPrefs::SetString(Prefs::FbToken, "secret-token");
    YRPlayerPrefs::Flush();
  });
  EXPECT_EQ(engine::files::Read(Secure())->find("secret"), std::string::npos);
  struct stat facts {};
  ASSERT_EQ(stat(Secure().c_str(), &facts), 0);
  // Only the owner may read and write; the mask cuts off the bits for the file type.
  EXPECT_EQ(facts.st_mode & 0777, 0600u);
  EXPECT_FALSE(fs::exists(Plain()));
}

TEST_F(PlayerPrefs, AreWrittenOnlyWhenSomethingChanged) {
  Start([&] {
    auto writes = [&](auto change) {
      change();
      // With the file gone, its return after Flush proves a write, and its absence proves that
      // Flush had nothing to do.
      fs::remove(Secure());
      YRPlayerPrefs::Flush();
      return fs::exists(Secure());
    };
    EXPECT_TRUE(writes([] { YRPlayerPrefs::SetInt(Prefs::UndoCount, 3); }));
    EXPECT_FALSE(writes([] { YRPlayerPrefs::SetInt(Prefs::UndoCount, 3); }));
    // The text "3" equals the number 3 that is stored, so it counts as no change.
    EXPECT_FALSE(writes([] { YRPlayerPrefs::SetString(Prefs::UndoCount, "3"); }));
    // Deleting counts as a change even when the key was never there.
    EXPECT_TRUE(writes([] { YRPlayerPrefs::DeleteKey("never-there"); }));
  });
}

// The plain file of an old installation is read once, and stays.
TEST_F(PlayerPrefs, ComeFromThePlainFileUntilThereIsAnEncryptedOne) {
  // Covers what a reader has to bear: an escaped colon, a boolean in odd capitals, an entry
  // without fields, a number that is none, and a line end behind the last type. The two bad
  // entries are skipped, and the email after them is still read.
  const std::string old =
      "name : Ann\\: the 1st : System.String ; sound : fALSE : System.Boolean ; "
      "half ; undo-count : x : System.Int32 ; email : a@b : System.String\r\n";
  engine::files::Write(Plain(), old);
  Start([&] {
    EXPECT_FALSE(YRPlayerPrefs::WasReadPlayerPrefsFileEncrypted());
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Ann: the 1st");
    EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::Sound, true));
    EXPECT_FALSE(YRPlayerPrefs::HasKey(Prefs::UndoCount));
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Email), "a@b");
    YRPlayerPrefs::SetString(Prefs::Name, "Bea");
    YRPlayerPrefs::Flush();
  });
  // From now on the encrypted file counts, although the plain one still says Ann.
  Start([&] { EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Bea"); });
  EXPECT_EQ(engine::files::Read(Plain()), old);
}

TEST_F(PlayerPrefs, SurviveDamageAndACrashWhileWriting) {
  auto setName = [&](const std::string& name) {
    return Start([&] {
      YRPlayerPrefs::SetString(Prefs::Name, name);
      YRPlayerPrefs::Flush();
    });
  };
  auto expectName = [&](const std::string& name) {
    return Start([&] { EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), name); });
  };
  setName("first");
  // The second write turns the first file into the older copy, which the rest of the test falls
  // back on.
  setName("second");

  // The older file was moved away, the new one is not there yet.
  fs::copy_file(Secure(), Path("kept"));
  fs::remove(Secure());
  EXPECT_TRUE(expectName("first").empty());

  // Cut off, empty, or not ours: the older one steps in, and a damaged one never replaces it.
  std::string whole = *engine::files::Read(Path("kept"));
  for (const std::string& damaged :
       {whole.substr(0, whole.size() / 2), std::string(), whole + "?"}) {
    engine::files::Write(Secure(), damaged);
    // An empty file is passed over silently, while a cut or lengthened one is reported once.
    EXPECT_EQ(expectName("first").size(), damaged.empty() ? 0u : 1u);
  }
  // The errors come from reading the damaged file. The write that follows must not move that file
  // over the older copy, which is why "first" is still there at the end.
  EXPECT_FALSE(setName("third").empty());
  EXPECT_TRUE(expectName("third").empty());
  fs::remove(Secure());
  expectName("first");
}

// The file itself, the older one, and those that their key is made of.
TEST_F(PlayerPrefs, SurviveDamageToAnyOneFile) {
  // Two runs leave a current file and an older copy. They differ in the count but agree on the
  // name, so either of them can answer below.
  for (int undos : {1, 2}) {
    Start([&] {
      YRPlayerPrefs::SetString(Prefs::Name, "Ann");
      YRPlayerPrefs::SetInt(Prefs::UndoCount, undos);
      YRPlayerPrefs::Flush();
    });
  }
  std::map<std::string, std::string> files;
  for (const auto& file : fs::recursive_directory_iterator(data_.Folder())) {
    if (file.is_regular_file()) files[file.path()] = *engine::files::Read(file.path());
  }
  for (const auto& [path, content] : files) {
    for (const std::string& damaged : {std::string(), content.substr(1), std::string(9, '\0')}) {
      engine::files::Write(path, damaged);
      Start([&] { EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Ann") << path; });
      // Made whole again before the next round, so that this path is damaged in one way at a time.
      engine::files::Write(path, content);
    }
  }
}

TEST_F(PlayerPrefs, AreWrittenLaterWhenTheDiskIsFull) {
  // Plays a full disk with a limit on the file size of this process. It holds for everything that
  // runs afterwards, so each true needs its false.
  auto setDiskFull = [](bool full) {
    // Writing past the limit raises this signal, which would end the process by default; ignored,
    // the write just fails.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit moves, because the hard one could not be raised again without
    // privileges.
    limit.rlim_cur = full ? 0 : limit.rlim_max;
    setrlimit(RLIMIT_FSIZE, &limit);
  };
  auto set = [](const std::string& name) {
    YRPlayerPrefs::SetString(Prefs::Name, name);
    YRPlayerPrefs::Flush();
  };
  // From the very first run on.
  auto errors = Start([&] {
    setDiskFull(true);
    set("Ann");
    setDiskFull(false);
    // Nothing was set since the failure, yet this writes: a failed write leaves the change
    // pending.
    YRPlayerPrefs::Flush();
  });
  EXPECT_EQ(errors.size(), 1u) << "somebody has to make room";
  Start([&] {
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Ann");
    setDiskFull(true);
    set("Bea");
    // There is room again, but no Flush, frame or pause follows in this run, so Bea is lost and
    // Ann remains.
    setDiskFull(false);
  });
  // Nothing was lost but what could not be written.
  Start([&] {
    EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Ann");
    setDiskFull(true);
    set("Cem");
    set("Dan");
    setDiskFull(false);
    YRPlayerPrefs::Flush();
  });
  Start([&] { EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Dan"); });
  // By themselves as well, but not in every frame.
  errors = Start([&] {
    setDiskFull(true);
    YRPlayerPrefs::SetString(Prefs::Name, "Eve");
    World::Current()->Frame(kFrame);
    setDiskFull(false);
    World::Current()->Frame(kFrame);
    // The failed write had already moved the former file aside, so its absence shows that this
    // frame did not try again.
    EXPECT_FALSE(fs::exists(Secure()));
    // A new change starts another attempt, and that one carries Eve along.
    YRPlayerPrefs::SetInt(Prefs::UndoCount, 1);
    World::Current()->Frame(kFrame);
    EXPECT_TRUE(fs::exists(Secure()));
    setDiskFull(true);
    YRPlayerPrefs::SetString(Prefs::Name, "Fay");
    World::Current()->Frame(kFrame);
    setDiskFull(false);
    // A pause tries again even without a new change, as it may be the last chance.
    World::Current()->paused.Raise(true);
  });
  // Two writes failed, for Eve and for Fay, but one run reports it once.
  EXPECT_EQ(errors.size(), 1u);
  Start([&] { EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::Name), "Fay"); });
}

TEST(PrefsText, HasTheFormOfTheFile) {
  prefs_text::Table table = {{"name", std::string("Ann: the 1st")}, {"sound", true}};
  EXPECT_EQ(prefs_text::Write(table),
            "name : Ann\\: the 1st : System.String ; sound : True : System.Boolean");
  // Keys are escaped like values: a\;b becomes a\\\;b, with the backslash doubled and the
  // semicolon given one of its own.
  EXPECT_EQ(prefs_text::Write({{"a\\;b", int64_t{7}}, {"half", 0.5f}, {"n", int32_t{1}}}),
            "a\\\\\\;b : 7 : System.Int64 ; half : 0.5 : System.Single ; n : 1 : System.Int32");
}

}  // namespace
}  // namespace game
