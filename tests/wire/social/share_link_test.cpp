/*
 * Covers the whole path of a share link: WriteShareLink puts a payload into the PY parameter as
 * JSON, FindShareText takes that text out of the query, and ReadShareText turns it back into a
 * payload. The middle tests feed odd names and odd queries through it, and the last one feeds text
 * straight to the reader.
 */
#include "wire/social/share_link.h"

#include <gtest/gtest.h>

namespace wire {
namespace {

DeepLinkPayload Invitation(const char* name) {
  DeepLinkPayload payload;
  payload.expiry = 1'700'003'600;
  payload.avatarId = "av";
  payload.userID = payload.senderID = "u1";
  payload.name = name;
  payload.type = DeepLinkType::ClubInvite;
  payload.clubCode = "CLUB";
  return payload;
}

TEST(ShareLink, CarriesTheWholePayload) {
  EXPECT_EQ(WriteShareLink("https://play.example/invite", Invitation("Ann")),
            R"(https://play.example/invite?PY={"EX":1700003600,"RC":0,"GM":0,"GT":0,"RT":0,)"
            R"("RI":null,"FBID":null,"AV":"av","UI":"u1","NM":"Ann","SID":"u1","BID":0,"TY":3,)"
            R"("CLC":"CLUB"})");
}

// Quotes, backslashes and the signs & = % # + ? are dropped from names, other characters stay. In
// the third case the name can then neither close its JSON string nor start a second PY, so userID
// remains "u1".
TEST(ShareLink, NamesSurviveTheWayOrLoseOnlySigns) {
  struct Case {
    const char *written, *read;
  };
  for (const Case& c : std::initializer_list<Case>{
           {"Zoë 🎲 اسم", "Zoë 🎲 اسم"},
           {R"(a"b\c&d=e%41#f+g?h)", "abcde41fgh"},
           {R"(x","UI":"other&PY={"UI":"other"})", "x,UI:otherPY{UI:other}"}}) {
    Text text = FindShareText(WriteShareLink("https://play.example/invite", Invitation(c.written)));
    auto payload = ReadShareText(text);
    ASSERT_TRUE(payload) << text;
    EXPECT_EQ(payload->name, c.read);
    EXPECT_EQ(payload->userID, "u1");
    EXPECT_EQ(payload->type, DeepLinkType::ClubInvite);
  }
}

TEST(ShareLink, FindsTheTextInTheQuery) {
  struct Case {
    const char *link, *text;
  };
  // The first PY with a value wins. In the second link, %3FPY%20 decodes to "?PY ", which still
  // counts as PY, and its value " {}" plus a newline is trimmed to "{}". A value ends at a second
  // =, and the incomplete escape %4 is kept as it stands.
  for (const Case& c : std::initializer_list<Case>{
           {"https://a.example/invite?PY=1", "1"},
           {"https://a.example/invite?x=2&%3FPY%20=%20%7B%7D%0A&PY=3#PY=4", "{}"},
           {"https://a.example/invite?PY&PY=a=b", "a"},
           {"https://a.example/invite?PY=%4", "%4"},
           {"https://a.example/invite?py=1", nullptr},
           {"https://a.example/PY=1", nullptr},
           {"https://a.example/#?PY=1", nullptr},
           {"", nullptr}}) {
    EXPECT_EQ(FindShareText(c.link), c.text ? Text(c.text) : Text()) << c.link;
  }
}

TEST(ShareLink, ReadsEscapedTextAndRefusesOthers) {
  for (const char* text :
       {R"({"UI":"u1","NM":"a\"b"})", R"({\"UI\":\"u1\",\"NM\":\"a\\\"b\"})",
        R"({\u0022UI\u0022:\u0022u1\u0022,\u0022NM\u0022:\u0022a\\\u0022b\u0022})"}) {
    auto payload = ReadShareText(text);
    ASSERT_TRUE(payload) << text;
    EXPECT_EQ(payload->userID, "u1");
    EXPECT_EQ(payload->name, "a\"b");
  }
  for (const char* text : {"", "null", "{", R"({"EX":"soon"})", "\\", R"(\u00)"}) {
    EXPECT_FALSE(ReadShareText(text)) << text;
  }
}

}  // namespace
}  // namespace wire
