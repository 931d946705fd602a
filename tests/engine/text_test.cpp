/*
 * Shapes and draws texts in many scripts and measures the bitmaps, since the exact pixels depend
 * on fonts. Shape() prepares a text in the body style, and Draw() fits it into a box at a given
 * scale and also tells where its top lies. Most limits leave a few pixels of room for edges that
 * reach out of the box. Filling in numbers and reading markup are tested on plain strings, without
 * drawing.
 */
#include <gtest/gtest.h>

#include <ctime>

#include "engine/filled_text.h"
#include "engine/shaped_text.h"
#include "engine/text_markup.h"
#include "engine/theme.h"

namespace engine {
namespace {

ShapedText Shape(std::string_view text, bool rich = false) {
  return ShapedText({.text = text, .rich = rich}, theme::Text("body"));
}

// Counts the pixels that are more than half opaque, so the faint edges of letters don't count.
int Ink(const Bitmap& bitmap) {
  int ink = 0;
  for (int y = 0; y < bitmap.Height(); ++y) {
    for (int x = 0; x < bitmap.Width(); ++x) ink += bitmap.Row(y)[x] >> 24 > 128;
  }
  return ink;
}

TEST(TextTest, HasTheLettersOfEveryLanguage) {
  for (std::string_view text :
       {"Play with friends", "دوستوں کے ساتھ کھیلیں ٹ ڈ ڑ ے", "العب مع أصدقائك", "Speel één potje",
        "¡Tú ganas, compañero!", "Você não é o último, João", "Main bersama teman",
        "বন্ধুদের সাথে খেলুন", "दोस्तों के साथ खेलें", "😀🎲👍🏽❤️"}) {
    ShapedText shaped = Shape(text);
    EXPECT_EQ(shaped.MissingLetters(), 0) << text;
    // Letters can be found in a font and still come out blank, so there must be something to see
    // too.
    EXPECT_GT(Ink(*shaped.Draw({600, 60}, 1, {}, {}).bitmap), 100) << text;
  }
}

TEST(TextTest, JoinsArabicLettersFromRightToLeft) {
  // Joined, the word is narrower than its letters alone.
  EXPECT_LT(Shape("محمد").Width(), Shape("م ح م د").Width() * 0.8f);
  // The first letter, which is high, stands on the right.
  ShapedText word = Shape("ابببب");
  const Bitmap& drawn = *word.Draw({300, 60}, 2, {}, {}).bitmap;
  int left = 0, right = 0;
  for (int x = 0; x < drawn.Width(); ++x) {
    // At a quarter of the height only the tall first letter leaves ink; the low ones after it
    // don't reach this row.
    bool isInk = drawn.Row(drawn.Height() / 4)[x] >> 24 > 128;
    (x < drawn.Width() / 2 ? left : right) += isInk;
  }
  EXPECT_EQ(left, 0);
  EXPECT_GT(right, 0);
}

TEST(TextTest, WrapsShrinksAndShortens) {
  std::string sentence = "Roll the dice and bring your pawns home";
  ShapedText text = Shape(sentence);
  // At 200 units the sentence needs several lines, at 2000 only one.
  EXPECT_GT(text.Height(200), text.Height(2000) * 2.5f);
  // From a single line to a box that holds hardly a letter, so the text must wrap, shrink or be
  // cut short.
  for (Vec2 box : {Vec2{300, 34}, Vec2{120, 90}, Vec2{60, 20}, Vec2{5, 5}}) {
    const auto& drawn = text.Draw(box, 1, {}, {});
    EXPECT_LE(drawn.bitmap->Width(), box.x + 12) << box.x;
    EXPECT_LE(drawn.bitmap->Height(), box.y + 18) << box.x;
  }
}

TEST(TextTest, LeavesNoWordAloneOnTheLastLine) {
  ShapedText text = Shape("The hall will miss you. You lose your bet.");
  // Just too narrow for one line. Filling the first line would leave a single word for the second
  // and a bitmap nearly as wide as the box; with the words shared out, neither line comes near
  // that.
  float width = text.Width() * 0.95f;
  EXPECT_LT(text.Draw({width, 100}, 1, {}, {}).bitmap->Width(), width * 0.7f);
}

// Above and below there are other rows.
TEST(TextTest, KeepsToItsRowInEveryScript) {
  std::string stacked = "Z";
  // Puts 20 marks above and 20 below the one letter, a stack far higher than a line.
  for (int i = 0; i < 20; ++i) stacked += "\u030D\u032D";
  std::string arabic = "مرحبا يا صديقي العزيز كيف كانت مباراتك أمس مع بقية الأصدقاء";
  for (const std::string& text : {stacked, arabic}) {
    ShapedText shaped = Shape(text);
    const auto& drawn = shaped.Draw({460, 68}, 1, {}, {});
    // The row is 68 high and the text may stand out by 8 on either side, so from -8 to 76.
    EXPECT_GE(drawn.top, -8) << text;
    EXPECT_LE(drawn.top + drawn.bitmap->Height(), 76) << text;
  }
}

TEST(TextTest, StandsWhereAskedAndKeepsItsSmallestSize) {
  auto top = [](float stand) {
    ShapedText text({.text = "Top", .stand = stand}, theme::Text("body"));
    return text.Draw({300, 400}, 1, {}, {}).top;
  };
  EXPECT_LT(top(0), 20);
  // In the middle, the top is at half of 400 less half the height of the line.
  EXPECT_NEAR(top(0.5f), 185, 10);
  EXPECT_GT(top(1), 360);

  TextStyle style = theme::Text("body");
  auto height = [&](float smallest) {
    // The word is too long for 120 units and has to shrink. With 24 as the smallest size it stops
    // earlier than with 10, so it stays higher.
    style.smallest = smallest;
    ShapedText text({.text = "Congratulations"}, style);
    return text.Draw({120, 30}, 1, {}, {}).bitmap->Height();
  };
  EXPECT_GT(height(24), height(10) + 4);
}

TEST(TextTest, LongLinesAreDrawnToTheirEnd) {
  ShapedText text = Shape(std::string(100, 'm'));
  const Bitmap& drawn = *text.Draw({6000, 40}, 1, {}, {}).bitmap;
  int end = 0;
  for (int x = 0; x < drawn.Width(); ++x) {
    // Keeps the last column with ink in the middle row. If the drawing broke off early, it would
    // lie far from the bitmap's right side.
    if (drawn.Row(drawn.Height() / 2)[x] >> 24 > 128) end = x;
  }
  EXPECT_GT(end, drawn.Width() - 20);
}

TEST(TextTest, IsDrawnOnceForEachSize) {
  ShapedText text = Shape("Ayesha");
  auto first = text.Draw({300, 40}, 1, {}, {}).bitmap;
  // The same bitmap and not just an equal one. Another scale needs its own, nearly twice as wide;
  // 1.8 leaves room for margins that don't grow.
  EXPECT_EQ(text.Draw({300, 40}, 1, {}, {}).bitmap, first);
  text.Width();
  text.Height(300);
  EXPECT_GT(text.Draw({300, 40}, 2, {}, {}).bitmap->Width(), first->Width() * 1.8f);
}

TEST(TextTest, BearsBrokenInput) {
  // Bytes that can't occur in UTF-8, a character that breaks off, a zero inside the text, and
  // texts without any ink. Each must still give a bitmap, even in a box without size.
  for (std::string_view text :
       {std::string_view("\xFF\xC0half \xE0\xA6"), std::string_view("a\0b", 3),
        std::string_view("\n\n"), std::string_view(" ")}) {
    EXPECT_TRUE(Shape(text).Draw({300, 40}, 1, {}, {}).bitmap);
    EXPECT_TRUE(Shape(text, true).Draw({0, 0}, 1, {}, {}).bitmap);
  }
}

// Other people write them; minutes would pass here.
TEST(TextTest, EndlessTextsStopNobody) {
  // A pile of marks on one letter, empty lines, joined letters and one endless word each strain a
  // different step. Work that grows with the square of the length would show at 100,000 repeats.
  for (std::string_view sign : {"\u0301", "\n", "ক্", "W"}) {
    std::string text = "a";
    for (int i = 0; i < 100'000; ++i) text += sign;
    std::clock_t start = std::clock();  // of work, however busy the machine is
    Shape(text).Draw({300, 60}, 1, {}, {});
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 20);
  }
}

TEST(FilledText, ANumberChoosesTheFormOfWhatItCounts) {
  // These take the first form: 2 itself, or a number whose last two digits make 3 to 10, such as
  // 107 with 7 and 1,003 with 3. The comma must not end the number.
  for (const char* few : {"2", "3", "10", "107", "1,003"}) {
    EXPECT_EQ(FillIn("+N [gems|gem], N!", "N", few),
              "+" + std::string(few) + " gems, " + few + "!");
  }
  // 102 takes the second form although 2 takes the first, and 5K is not read as 5.
  for (const char* many : {"0", "1", "11", "100", "102", "10,000", "5K"}) {
    EXPECT_EQ(FillIn("N [gems|gem]", "N", many), many + std::string(" gem"));
  }
  // Brackets stay as they are if they have no bar, don't follow the number directly or stand the
  // wrong way round.
  for (const char* text : {"N [sic]", "N, [a|b]", "N ]|["}) {
    EXPECT_EQ(FillIn(text, "N", "5"), "5" + std::string(text).substr(1));
  }
}

TEST(TextMarkupTest, ReadsItsFewTags) {
  auto read = ReadMarkup("a <b>b<color=#FF0000>c</color></b> <size=40>d</size>");
  ASSERT_TRUE(read);
  EXPECT_EQ(read->text, "a bc d");
  ASSERT_EQ(read->spans.size(), 3u);
  // Positions count in the text without tags, so the bold span from 2 to 4 covers "bc". It comes
  // before the colour inside it, as spans are sorted by where they open and not by where they
  // close.
  EXPECT_EQ(read->spans[0].begin, 2u);
  EXPECT_EQ(read->spans[0].end, 4u);
  EXPECT_EQ(read->spans[1].color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(read->spans[2].size, 40);
  for (const char* broken : {"a < b", "<b>open", "closed</b>", "<b><i>x</b></i>", "<u>x</u>",
                             "<color=#XYZ>x</color>", "<size=-3>x</size>", "<size=nan>x</size>"}) {
    // One mistake refuses the whole text: a tag left open, closed in the wrong order or unknown,
    // or a value that is no colour or no usable size.
    EXPECT_FALSE(ReadMarkup(broken)) << broken;
  }
}

}  // namespace
}  // namespace engine
