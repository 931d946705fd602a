/*
 * Fixes the behaviour of the JSON reader and writer, and of the date format they use, through
 * exact texts. Sample and its two expected texts carry most of the checks: a record is written,
 * compared, read back and written again. Refused input goes through the Error helper, which also
 * checks that a failed read leaves the record alone. Later tests cover envelopes, limits, escapes,
 * floats and dates one at a time.
 */
#include "wire/json.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <cstdint>

#include "wire/formatter.h"
#include "wire/message.h"

namespace wire {
namespace {

struct Price {
  int32_t amount = 0;
  template <class T>
  static constexpr auto wire = Fields(Field<&T::amount>("A"));
};

// The gap before 2 shows that the number is written, not the position in the list: Fast becomes 2.
enum class Mode : int32_t { None, Fast = 2 };

// One member of each kind.
struct Sample {
  Text text;
  int32_t number = 0;
  int64_t big = 0;
  float real = 0;
  bool flag = false;
  Mode mode = Mode::None;
  DateTime when;
  List<int32_t> numbers;
  List<Box<Price>> prices;
  Price price;
  OrderedMap<Text, int32_t> counts;
  OrderedMap<int32_t, List<Text>> names;
  OrderedMap<int64_t, Price> rates;

  // The last Field has no key, so rates is written under its member name, as the end of
  // kEmptySample shows.
  template <class T>
  static constexpr auto wire = Fields(Field<&T::text>("T"), Field<&T::number>("N"),
                                      Field<&T::big>("B"), Field<&T::real>("R"),
                                      Field<&T::flag>("F"), Field<&T::mode>("M"),
                                      Field<&T::when>("W"), Field<&T::numbers>("NS"),
                                      Field<&T::prices>("PS"), Field<&T::price>("P"),
                                      Field<&T::counts>("C"), Field<&T::names>("NM"),
                                      Field<&T::rates>());
};
using SampleMessage = Message<Sample>;

// Texts, lists and maps start as null, while the nested price, held by value, is written as an
// object with its defaults.
constexpr std::string_view kEmptySample =
    R"({"T":null,"N":0,"B":0,"R":0,"F":false,"M":0,"W":"0001-01-01T00:00:00","NS":null,"PS":null,)"
    R"("P":{"A":0},"C":null,"NM":null,"rates":null})";

// Picks values that a careless writer or reader would lose: the lowest 64-bit integer, a null box,
// a null text beside a real one, and an empty list as opposed to a null one.
Sample FilledSample() {
  Sample sample;
  sample.text = "a";
  sample.number = -5;
  sample.big = INT64_MIN;
  sample.real = 0.5f;
  sample.flag = true;
  sample.mode = Mode::Fast;
  sample.when = *DateTime::Parse("2024-03-01T12:00:00Z");
  sample.numbers = {1, -20};
  sample.prices = {Box<Price>(Price{7}), Box<Price>()};
  sample.price.amount = 3;
  // The keys are out of alphabetical order on purpose: the expected text has "z" first, so
  // insertion order must be kept.
  sample.counts = {{"z", 1}, {"a", 2}};
  sample.names = {{5, List<Text>{"x", Text()}}, {-6, List<Text>::Empty()}};
  // The key is 1099511627776, too large for 32 bits.
  sample.rates = {{1LL << 40, Price{9}}};
  return sample;
}

constexpr std::string_view kFilledSample =
    R"({"T":"a","N":-5,"B":-9223372036854775808,"R":0.5,"F":true,"M":2,"W":"2024-03-01T12:00:00Z",)"
    R"("NS":[1,-20],"PS":[{"A":7},null],"P":{"A":3},"C":{"z":1,"a":2},)"
    R"("NM":{"5":["x",null],"-6":[]},"rates":{"1099511627776":{"A":9}}})";

// Returns the reader's message, or an empty string when the text was accepted, so callers compare
// with "" to tell the two apart.
std::string Error(std::string_view text) {
  Sample sample;
  // A marker that differs from the default 0. Several refused texts set N before the fault is
  // reached, so a reader that wrote straight into the record would be caught.
  sample.number = 77;
  std::string error;
  if (FromJson(text, sample, &error)) return "";
  EXPECT_EQ(sample.number, 77) << "a failed read changed the record: " << text;
  return error;
}

TEST(Json, WritesEveryKindOfMemberAndReadsItBack) {
  EXPECT_EQ(ToJson(Sample()), kEmptySample);
  EXPECT_EQ(ToJson(FilledSample()), kFilledSample);
  for (std::string_view text : {kEmptySample, kFilledSample}) {
    // Starting from a filled record proves that reading kEmptySample overwrites old values,
    // including setting them back to null.
    Sample read = FilledSample();
    ASSERT_TRUE(FromJson(text, read));
    EXPECT_EQ(ToJson(read), text);
  }
}

TEST(Json, NamesReplaceKeysInStoredRecords) {
  std::string text = ToNamedJson(FilledSample());
  // The first 34 characters are enough to show full member names where the short keys T, N and B
  // would stand.
  EXPECT_EQ(text.substr(0, 34), R"({"text":"a","number":-5,"big":-922)");
  Sample read;
  ASSERT_TRUE(FromNamedJson(text, read));
  // This is the one difference to undo; the null box in prices has to come through the stored form
  // by itself.
  read.names[5][1].SetNull();  // stored as an empty text
  EXPECT_EQ(ToJson(read), kFilledSample);
}

TEST(Json, StoredRecordsHaveNoNull) {
  // A null text becomes "" and the null numbers list becomes [], while the null prices list and
  // the three null maps are left out altogether.
  EXPECT_EQ(ToNamedJson(Sample()),
            R"({"text":"","number":0,"big":0,"real":0,"flag":false,"mode":0,)"
            R"("when":"0001-01-01T00:00:00","numbers":[],"price":{"amount":0}})");
  // The null payload is left out too, so the envelope's first member opens the text.
  EXPECT_EQ(ToNamedJson(Message<Price>()).substr(0, 18), R"({"RouterHeader":"")");
}

TEST(Json, MessagesPutThePayloadBeforeTheEnvelope) {
  Message<Price> message;
  message.RouterHeader = "ga";
  // An empty text is written as "", unlike EPY and ESK, which were left null.
  message.PayloadURI = "";
  message.Sequence = 7;
  EXPECT_EQ(ToJson(message), R"({"PY":null,"RH":"ga","PU":"","SQ":7,"EPY":null,"ESK":null})");
  message.Payload = Price{2};
  std::string text = ToJson(message);
  EXPECT_EQ(text, R"({"PY":{"A":2},"RH":"ga","PU":"","SQ":7,"EPY":null,"ESK":null})");

  // The plain envelope skips PY as an unknown key, so it can read a message whatever its payload
  // is.
  YRMessage envelope;
  ASSERT_TRUE(FromJson(text, envelope));
  EXPECT_EQ(ToJson(envelope), R"({"RH":"ga","PU":"","SQ":7,"EPY":null,"ESK":null})");
  // The message still holds Price{2} from above. The new text has no PY, and the payload must
  // become null instead of keeping its old value.
  ASSERT_TRUE(FromJson(ToJson(envelope), message));
  EXPECT_TRUE(message.Payload.IsNull());
}

TEST(Json, ReadsMembersInAnyOrderAndSkipsWhatItDoesNotKnow) {
  YRMessage message;
  ASSERT_TRUE(
      FromJson("\xEF\xBB\xBF { \"PU\" : \"UG\",\n"
               R"("X":{"a":[1,{"b":"}\""},[]],"c":{}},"y":-1.5e+3,"rh":"no","\u0052H":"no",
                          "RH":"us","z":[true,false,null,"",[[]]],"RH":"st"} trailing)",
               message));
  EXPECT_EQ(ToJson(message), R"({"RH":"st","PU":"UG","SQ":0,"EPY":null,"ESK":null})");
  // A repeated key replaces the whole value.
  Sample sample;
  // The second P has no A, so amount goes back to 0 and does not keep the 1. In the map, the later
  // "a" wins with 3.
  ASSERT_TRUE(FromJson(R"({"P":{"A":1},"P":{},"C":{"a":1,"b":2,"a":3},"T":"x","T":null})", sample));
  EXPECT_EQ(sample.price.amount, 0);
  EXPECT_EQ(sample.counts, (OrderedMap<Text, int32_t>{{"a", 3}, {"b", 2}}));
  EXPECT_TRUE(sample.text.IsNull());
}

TEST(Json, RefusesValuesOfTheWrongKind) {
  // Integers must be plain digits within range: 1.0 and 1e2 are refused although they are whole,
  // and 2147483648 is one past the 32-bit limit. Null is refused for numbers, flags and dates,
  // which have no null state, and a map with integer keys refuses "x" and the empty key.
  for (const char* text : {R"({"N":1.0})",
                           R"({"N":"1"})",
                           R"({"N":1e2})",
                           R"({"N":null})",
                           R"({"N":2147483648})",
                           R"({"N":-2147483649})",
                           R"({"B":9223372036854775808})",
                           R"({"N":+1})",
                           R"({"F":1})",
                           R"({"F":null})",
                           R"({"F":tru})",
                           R"({"T":1})",
                           R"({"T":{}})",
                           R"({"R":"1"})",
                           R"({"R":.5})",
                           R"({"R":1.})",
                           R"({"R":NaN})",
                           R"({"NS":{}})",
                           R"({"NS":[1,null]})",
                           R"({"C":[]})",
                           R"({"NM":{"x":null}})",
                           R"({"NM":{"":null}})",
                           R"({"C":{null:1}})",
                           R"({"W":null})"}) {
    EXPECT_NE(Error(text), "") << text;
  }
}

TEST(Json, RefusesMalformedText) {
  // Values under the unknown key X are skipped but still checked, so a missing comma or a misspelt
  // null in there fails the whole read.
  for (const char* text : {"",
                           " ",
                           "[",
                           "{",
                           "}",
                           R"({"N")",
                           R"({"N":)",
                           R"({"N":1)",
                           R"({"N":1,)",
                           R"({"N":1,})",
                           R"({,"N":1})",
                           R"({"N" 1})",
                           R"({"N":1 "B":2})",
                           R"({N:1})",
                           R"({"T":"a)",
                           R"({"T":"a\)",
                           R"({"T":"\x"})",
                           R"({"T":"\u12g4"})",
                           "{\"T\":\"a\nb\"}",
                           R"({"X":[1 2]})",
                           R"({"X":[1,]})",
                           R"({"X":{"a":1,}})",
                           R"({"X":{1:2}})",
                           R"({"X":[}]})",
                           R"({"X":01x})",
                           R"({"X":nul})",
                           R"({"X":})"}) {
    EXPECT_NE(Error(text), "") << text;
  }
  // Offsets count from 0: the brace is 0, the key with its quotes 1 to 3, the colon 4, the digit 5
  // and the semicolon 6.
  EXPECT_EQ(Error(R"({"N":1;})"), "expected ',', found ';' at offset 6");
  // A record held by value can't be null, either as the whole text or as a member, and both cases
  // give the same message.
  EXPECT_EQ(Error("null"), "typecode is null, struct not supported");
  EXPECT_EQ(Error(R"({"P":null})"), "typecode is null, struct not supported");
  EXPECT_EQ(Error(R"({"W":"soon"})"), "invalid datetime format. value:soon");
}

TEST(Json, LimitsDepthAndSize) {
  auto nested = [](size_t depth) {
    return "{\"X\":" + std::string(depth, '[') + std::string(depth, ']') + "}";
  };
  // The limit is exact: 64 arrays inside the outer object pass and 65 fail.
  EXPECT_EQ(Error(nested(64)), "");
  EXPECT_NE(Error(nested(65)), "");
  // Without a limit, a reader that calls itself for each level could run out of stack here.
  EXPECT_NE(Error(nested(1'000'000)), "");
  // Text after the closing brace is ignored otherwise, but it counts towards the size.
  EXPECT_EQ(Error("{}" + std::string(9'000'000, ' ')), "the text is too long");
}

TEST(Json, EscapesStrings) {
  struct Case {
    std::string_view text, json;
  };
  for (const Case& c :
       std::initializer_list<Case>{{"a\"b\\c/d", R"("a\"b\\c/d")"},
                                   {"\b\t\n\f\r", R"("\b\t\n\f\r")"},
                                   {std::string_view("\0\x1f\x7f", 3), "\"\\u0000\\u001f\x7f\""},
                                   {"Grüße, سلام 🎲 long enough for several words",  // kept as UTF-8
                                    "\"Grüße, سلام 🎲 long enough for several words\""}}) {
    Sample sample;
    sample.text = c.text;
    std::string json = ToJson(sample);
    // T is the first member, so its value starts after the five characters {"T":.
    EXPECT_EQ(json.substr(5, c.json.size()), c.json);
    Sample read;
    ASSERT_TRUE(FromJson(json, read));
    EXPECT_EQ(read.text, sample.text);
  }
  Sample read;
  // Two matching surrogate halves join into one character, while each half standing alone turns
  // into U+FFFD. The "x" after the last lone half must not be swallowed.
  ASSERT_TRUE(FromJson(R"({"T":"\/\u0041\u00e9\u20AC\ud83c\udfb2|\ud83c|\udfb2\ud83cx"})", read));
  EXPECT_EQ(std::string(read.text), "/Aé€🎲|\uFFFD|\uFFFD\uFFFDx");
  // The four-byte character lacks its last byte, and each of the three bytes left over is replaced
  // separately.
  ASSERT_TRUE(FromJson("{\"T\":\"cut \xF0\x9F\x8E\"}", read));
  EXPECT_EQ(std::string(read.text), "cut \uFFFD\uFFFD\uFFFD");
}

TEST(Json, WritesTheShortestFloats) {
  struct Case {
    float value;
    std::string_view text;
  };
  // The fewest digits that read back as the same float are written. Exponents appear for small
  // values such as 1E-5, and from 1E+15 upwards, while 0.0001 and 100000000000000 stay plain.
  // Negative zero loses its sign.
  for (const Case& c : std::initializer_list<Case>{{0, "0"},
                                                   {-0.f, "0"},
                                                   {2, "2"},
                                                   {0.5, "0.5"},
                                                   {-1.25, "-1.25"},
                                                   {0.1f, "0.1"},
                                                   {0.0001f, "0.0001"},
                                                   {0.00012345f, "0.00012345"},
                                                   {0.00001f, "1E-5"},
                                                   {100000, "100000"},
                                                   {16777216, "16777216"},
                                                   {1234567.5, "1234567.5"},
                                                   {1e14f, "100000000000000"},
                                                   {1e15f, "1E+15"},
                                                   {1.5e20f, "1.5E+20"},
                                                   {-1.5e-20f, "-1.5E-20"},
                                                   {FLT_MAX, "3.4028235E+38"},
                                                   {FLT_TRUE_MIN, "1E-45"}}) {
    Sample sample;
    sample.real = c.value;
    std::string json = ToJson(sample);
    // The 4 skips the quoted key and its colon; F follows R, so the value ends at the next comma.
    size_t start = json.find("\"R\":") + 4;
    EXPECT_EQ(json.substr(start, json.find(',', start) - start), c.text);
    Sample read;
    ASSERT_TRUE(FromJson(json, read));
    EXPECT_EQ(read.real, c.value);
  }
  Sample read;
  // Numbers too large for a float are held at the largest finite value with their sign, and those
  // too small become 0. Neither is refused, unlike integers out of range.
  for (auto [text, value] :
       std::initializer_list<std::pair<const char*, float>>{{"-0.0", 0.f},
                                                            {"1e2", 100.f},
                                                            {"1E+400", FLT_MAX},
                                                            {"-1e40", -FLT_MAX},
                                                            {"1e-999", 0.f}}) {
    ASSERT_TRUE(FromJson(std::string("{\"R\":") + text + "}", read)) << text;
    EXPECT_EQ(read.real, value) << text;
  }
}

TEST(DateTime, ReadsAndWritesItsForms) {
  // These forms must come back unchanged, so the offset is kept as given, not turned into UTC, and
  // a fraction has seven digits.
  for (std::string_view text :
       {"2024-03-01T12:00:00", "2024-03-01T12:00:00Z", "2024-03-01T12:00:00.2500000Z",
        "2024-02-29T23:59:59.0000001+05:30", "1969-12-31T00:00:00-03:00", "9999-12-31T23:59:59"}) {
    auto time = DateTime::Parse(text);
    ASSERT_TRUE(time) << text;
    EXPECT_EQ(time->ToString(), text);
  }
  // A missing month or day counts as 1, and a missing time as midnight.
  EXPECT_EQ(DateTime::Parse("2024")->ToString(), "2024-01-01T00:00:00");
  EXPECT_EQ(DateTime::Parse("2024-03")->ToString(), "2024-03-01T00:00:00");
  EXPECT_EQ(DateTime::Parse("2024-03-05")->ToString(), "2024-03-05T00:00:00");
  // Short fractions are filled up on the right: .25 means .2500000.
  EXPECT_EQ(DateTime::Parse("2024-03-01T12:00:00.25Z"),
            DateTime::Parse("2024-03-01T12:00:00.2500000Z"));
  // A date may stop after the year, month or day, but a time needs its seconds. Months need two
  // digits, 2023 has no 29 February, hour 24 is out of range, and a trailing space is refused.
  for (std::string_view text :
       {"", "24", "2024-", "2024-3", "2024-13", "2023-02-29", "0000-01-01", "2024-03-01T",
        "2024-03-01T12:00", "2024-03-01T24:00:00", "2024-03-01T12:00:00.", "2024-03-01T12:00:00X",
        "2024-03-01T12:00:00Z ", "2024-03-01T12:00:00+5"}) {
    EXPECT_FALSE(DateTime::Parse(text)) << text;
  }
  // Converting to a time point applies the offset: 12:00 less 5:30 is 06:30 UTC.
  auto here = DateTime::Parse("2024-03-01T12:00:00+05:30");
  EXPECT_EQ(DateTime::FromUtc(here->ToTimePoint()).ToString(), "2024-03-01T06:30:00Z");
}

}  // namespace
}  // namespace wire
