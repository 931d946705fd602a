/*
 * Checks that counting and cutting by characters keeps its bounds on bytes that are no valid text
 * and on endless runs of accents.
 */
#include "engine/characters.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// Other people's names can hold anything.
TEST(Characters, CountsWhatIsNoText) {
  for (const std::string& text :
       {std::string(60, '\0'), std::string(60, '\xf0'), "a" + std::string(59, '\x80')}) {
    EXPECT_EQ(characters::Count(text), 60u);
    EXPECT_EQ(characters::First(text, 40).size(), 40u);
    EXPECT_EQ(characters::Next(text, 59), 60u);
    EXPECT_EQ(characters::Previous(text, 60), 59u);
  }
}

TEST(Characters, AccentsWithoutEndAreNoCharacter) {
  std::string text = "a";
  // Each accent takes two bytes, so one character without a limit would hold 200,001 bytes and
  // slip through First whole.
  for (int i = 0; i < 100'000; ++i) text += "\u0301";
  EXPECT_GT(characters::Count(text), 1'000u);
  EXPECT_LT(characters::First(text, 12).size(), 1'000u);
  EXPECT_EQ(characters::Count("👩🏽‍❤️‍💋‍👨🏽é"), 2u)
      << "which are as long as true ones get";
}

}  // namespace
}  // namespace engine
