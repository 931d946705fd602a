/*
 * Checks the parts that keep data and run work in the background: whole-file reads and writes,
 * preferences stored in a file, layered settings and a worker's queue. The file tests write into a
 * temporary data folder and then look at content, permissions and leftovers on disk. The
 * preferences and worker tests end an object's scope on purpose, since the result is read only
 * after its destructor has run.
 */
#include "engine/files.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>
#include <vector>

#include "engine/preferences.h"
#include "engine/settings.h"
#include "engine/worker.h"
#include "tests/support/temporary_data.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

TEST(Files, AreReplacedAsAWholeAndOnlyForThisUser) {
  tests::TemporaryData data;
  std::string file = files::DataFolder() + "/a/b/file";
  EXPECT_EQ(files::Read(file), std::nullopt);
  ASSERT_TRUE(files::Write(file, "old"));
  // The explicit length keeps the zero byte and what follows it; as a plain C string the content
  // would end after the n.
  ASSERT_TRUE(files::Write(file, std::string("n\0w", 3)));
  EXPECT_EQ(files::Read(file), std::string("n\0w", 3));
  EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write);
  EXPECT_EQ(fs::status(files::DataFolder() + "/a/b").permissions(), fs::perms::owner_all);

  // Below a file there can't be another; nothing is left behind.
  EXPECT_FALSE(files::Write(file + "/below", "x"));
  // A folder is in the way.
  EXPECT_FALSE(files::Write(files::DataFolder() + "/a/b", "x"));
  EXPECT_EQ(files::Read(file), std::string("n\0w", 3));
  // Only the folder b is in here, so the write that failed on it left no draft beside it.
  EXPECT_EQ(std::distance(fs::directory_iterator(files::DataFolder() + "/a"), {}), 1);
  EXPECT_EQ(files::Read(files::DataFolder() + "/a"), std::nullopt);
}

TEST(Files, WhatAKilledWriterLeftIsNotInTheWay) {
  tests::TemporaryData data;
  std::string file = files::DataFolder() + "/file";
  ASSERT_TRUE(files::Write(file, "old"));
  // The stream is a temporary, so the draft is on disk when this statement ends. It is longer than
  // "new": if a writer reused it without cutting it, its tail would show up in the result.
  std::ofstream(file + ".new") << "a draft that is longer than the new content";
  std::vector<std::thread> writers;
  for (int i = 0; i < 4; ++i) {
    writers.emplace_back([&] {
      // Four threads make 200 writes to the same path, and none may fail because another one is
      // busy with its own draft.
      for (int k = 0; k < 50; ++k) EXPECT_TRUE(files::Write(file, "new"));
    });
  }
  for (std::thread& writer : writers) writer.join();
  EXPECT_EQ(files::Read(file), "new");
  // Just the file itself: neither the old draft nor one of the writers' own remains.
  EXPECT_EQ(std::distance(fs::directory_iterator(files::DataFolder()), {}), 1);
}

TEST(Files, EmptyOnesAreNotMissing) {
  tests::TemporaryData data;
  std::string file = files::DataFolder() + "/empty";
  ASSERT_TRUE(files::Write(file, ""));
  // Equality with an optional holds only if it has a value, so a missing file would fail here.
  EXPECT_EQ(files::Read(file), "");
}

TEST(Preferences, SurviveTheProgram) {
  tests::TemporaryData data;
  std::string file = files::DataFolder() + "/preferences.txt";
  // Holds a real line break as well as a backslash followed by n, which have to stay different
  // after saving and loading.
  std::string odd = "tab\t line\n back\\slash \\n = ";
  {
    Preferences preferences(file);
    preferences.SetInt("cp", 443);
    preferences.SetInt("cb::" + odd, -1);
    preferences.SetString("text", odd);
    preferences.SetString("empty", "");
    preferences.SetInt("gone", 1);
    preferences.Delete("gone");
  }
  // A second object on the same file, made after the first was destroyed, so the values come from
  // disk.
  Preferences preferences(file);
  EXPECT_EQ(preferences.GetInt("cp"), 443);
  EXPECT_EQ(preferences.GetInt("cb::" + odd), -1);
  EXPECT_EQ(preferences.GetString("text"), odd);
  EXPECT_EQ(preferences.GetString("empty", "none"), "");
  EXPECT_EQ(preferences.GetInt("gone", 7), 7);
  // A value of the other kind counts as missing and gives the fallback, in both directions.
  EXPECT_EQ(preferences.GetInt("text", 7), 7);
  EXPECT_EQ(preferences.GetString("cp", "none"), "none");
}

TEST(Settings, TheNearestOneHolds) {
  EXPECT_EQ(settings::Get("no_such_setting", "default"), "default");
  setenv("PAWNHALL_TEST_SETTING", "environment", 1);
  // The key is looked up in the environment in capitals behind the prefix PAWNHALL_; a value given
  // by Set() goes before it.
  EXPECT_EQ(settings::Get("test_setting", "default"), "environment");
  settings::Set("test_setting", "given");
  EXPECT_EQ(settings::Get("test_setting"), "given");
  unsetenv("PAWNHALL_TEST_SETTING");
}

TEST(Worker, KeepsTheOrderAndFinishesWhatItWasGiven) {
  std::vector<int> done;
  {
    Worker worker;
    for (int i = 0; i < 100; ++i) {
      // The tasks append without a lock, which works because they run one after another and the
      // worker's destructor finishes them before the list is read.
      worker.Run([&done, i] {
        if (i == 50) throw std::runtime_error("a provoked failure");
        done.push_back(i);
      });
    }
  }
  // 100 tasks less number 50, which throws before it appends; the 49 after it still run.
  EXPECT_EQ(done.size(), 99u);
  EXPECT_TRUE(std::is_sorted(done.begin(), done.end()));
}

}  // namespace
}  // namespace engine
