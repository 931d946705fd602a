/*
 * Checks single rows of the club feed and the functions behind them, without a server. ClubRows
 * opens one row, and Show fills that same row with line after line, so leftovers of an earlier
 * line would come to light. Tap presses something by name and returns the codes of the messages
 * sent, which is empty where the game only tells the player something. The order of the feed, the
 * news texts, the reasons not to give and the filtering of characters are tested directly on
 * values.
 */
#include "clubs/feed/club_chat_scroll_item.h"
#include "clubs/feed/club_news_node.h"
#include "clubs/feed/club_request_node.h"
#include "clubs/feed/feed_order.h"
#include "clubs/info/club_texts.h"

#include <cmath>

#include "engine/characters.h"
#include "foundation/yr_time.h"
#include "social/club_manager.h"
#include "social/set_badge.h"
#include "table/game_manager.h"
#include "tests/support/game/answers.h"
#include "wire/account/profile.h"
#include "wire/economy/dice_value.h"
#include "wire/social/club_donation.h"

namespace game {
namespace {

using enum wire::ChatMessageType;
using testing::ElementsAre;

std::string Said(std::string_view tag) { return Localized(tag); }

class ClubRows : public AnswersTest {
 protected:
  // The club has Bram as its one member. A line with the code BRAM finds him, while GONE stands
  // for somebody who has left.
  ClubRows() {
    The<ClubManager>().clubData = wire::ClubData{
        .clubCode = "CLUB1",
        .memberData = {wire::MemberData{.userID = "user-9", .gameCode = "BRAM", .name = "Bram"}}};
  }
  static std::shared_ptr<ClubChatScrollData> Line(wire::ChatMessageType type, const char* code,
                                                  const char* message = "") {
    auto line = std::make_shared<ClubChatScrollData>();
    line->type = type;
    line->gameCode = code;
    line->name = "Bram";
    line->message = line->Text = message;
    line->maxAmt = 5;
    return line;
  }
  void Show(std::shared_ptr<ClubChatScrollData> line) {
    row.Get<ClubChatScrollItem>()->SetInfo(line);
    game.Run(0.5f);  // the player sees it
  }
  // The messages that a tap sends; what it says instead is on the screen.
  std::string Tap(const char* what) {
    // Messages of an earlier tap would mix with those of this one, and a modal left open could
    // cover the button or pass for a new answer.
    sent.clear();
    The<ModalManager>().Reload();
    game.Tap(what);
    return SentCodes();
  }

  // Opened as a member initialiser, so the row exists before the constructor's body sets the
  // club's data.
  Object& row = game.Open("Clubs/ClubChatScrollItem");
};

TEST_F(ClubRows, StandInOrder) {
  // The time serves as the message too, so the resulting order can be read off the messages.
  auto offer = [](const char* time, const char* buyer, const char* claimer) {
    auto line = Line(ClubOffer, buyer, time);
    line->donors = {claimer};
    return line;
  };
  ScrollEntries lines = {Line(wire::ChatMessageType::Text, "A", "talk"),
                         offer("100", "A", "B"),
                         Line(RequestGem, "A", "wish"),
                         offer("150", "A", "ME"),
                         offer("200", "A", "B"),
                         Line(Info, "A", "news"),
                         offer("170", "ME", "B"),
                         Line(GameInvite, "1", "invite")};
  std::vector<std::string> order;
  for (const auto& line : InFeedOrder(lines, "ME")) {
    order.push_back(static_cast<ClubChatScrollData&>(*line).message);
  }
  // ME can still claim 200 and 100, so they lead, the later one first. The wish and the invite
  // follow as they came. The offer 170 is ME's own and 150 is already claimed by ME, so both stand
  // below. Talk and news come last.
  EXPECT_THAT(order, ElementsAre("200", "100", "wish", "invite", "170", "150", "talk", "news"));
}

TEST_F(ClubRows, News) {
  // After the code JO, a name tells who accepted the player. A further part after the name turns
  // that into who invited them.
  struct {
    const char* message;
    std::string text, addition;
  } cases[] = {{"JO", "JOIN_CLUB_MSG", ""},
               {"JO:Ida", "JOIN_CLUB_MSG", "ACCEPTED_BY"},
               {"JO:Ida:x", "JOIN_CLUB_MSG", "INVITED_BY"},
               {"LF", "LEFT_CLUB_MSG", ""},
               {"KD", "KICK_CLUB_MSG", ""},
               {"PM", "PROMOTE_CLUB_MSG", ""},
               {"DM", "DEMOTE_CLUB_MSG", ""}};
  for (const auto& c : cases) {
    ClubNews news = ReadNews(c.message, "Bram");
    EXPECT_EQ(news.text, characters::Isolated("Bram") + " " + Said(c.text)) << c.message;
    std::string addition =
        c.addition.empty() ? "" : Said(c.addition) + " " + characters::Isolated("Ida");
    EXPECT_EQ(news.addition, addition) << c.message;
  }
  // A colon alone makes no code: text with an unknown beginning stays as it is.
  EXPECT_EQ(ReadNews("hello: you", "Bram").text, "hello: you");
}

TEST_F(ClubRows, GivingTakesWhatOneHas) {
  auto coins = Line(RequestCoin, "BRAM");
  // One short of the 100 that a gift of coins takes. With exactly 100 it goes out.
  Me().gold = 99;
  Show(coins);
  EXPECT_EQ(Tap("donateBtn"), "");
  EXPECT_TRUE(Says("NO_COINS"));
  Me().gold = 100;
  EXPECT_EQ(Tap("donateBtn"), "CDM");
  EXPECT_TRUE(game.IsShown("donateSpinner"));
  EXPECT_EQ(Sent<wire::PostChat>("CDM").data->gameCode, "BRAM");
  // The player's own code among the donors stops a second gift, with a reason of its own.
  coins->donors = {Me().gameCode};
  Show(coins);
  EXPECT_EQ(Tap("donateBtn"), "");
  EXPECT_TRUE(Says("ALREADY_DONATED"));

  auto dice = Line(RequestDice, "BRAM");
  dice->diceID = "ice";
  dice->faceID = 3;
  wire::DiceValue faces;
  Me().myDices = {};
  EXPECT_STREQ(ReasonNotToGive(*dice), "NO_DICE_AVAILABLE");
  // Each round adds one copy of face 3. One copy is not enough and two are, so a gift leaves the
  // giver at least one. A null reason means that giving is possible.
  for (int copies : {1, 2}) {
    faces.Add(3, 1);
    Me().myDices["ice"] = faces.Packed();
    EXPECT_STREQ(ReasonNotToGive(*dice), copies == 2 ? nullptr : "FACE_NOT_ENOUGH");
  }
  // No copy of this face was ever added, so it counts as too few although the dice itself is
  // owned.
  dice->faceID = 9;
  EXPECT_STREQ(ReasonNotToGive(*dice), "FACE_NOT_ENOUGH");
  Me().gems = 0;
  EXPECT_STREQ(ReasonNotToGive(*Line(RequestGem, "BRAM")), "NO_GEMS");

  // One's own request has no button for giving, and its text moves to another place.
  Show(Line(RequestGem, Me().gameCode.c_str()));
  EXPECT_FALSE(game.IsShown("donateBtn"));
  EXPECT_EQ(game.Find("request").LocalPosition().x, 66);
}

TEST_F(ClubRows, GiftsAreClaimedOnce) {
  auto offer = Line(ClubOffer, "BRAM", "1700");
  offer->count = 5;
  offer->maxAmt = 2;
  Show(offer);
  EXPECT_EQ(Tap("claimBtn"), "COC");
  // The offer's message is its time stamp, and claiming sends it back to name the offer.
  EXPECT_EQ(Sent<wire::ClubOfferCollect>("COC").timeStamp, "1700");
  EXPECT_EQ(Tap("claimBtn"), "") << "the answer is on its way";
  // With a user id on the line the avatar asks for that profile. The unused keys go out as null,
  // as the exact JSON below shows.
  offer->userID = "user-9";
  Show(offer);
  EXPECT_EQ(Tap("avatar"), "GP");
  EXPECT_EQ(wire::ToJson(Sent<wire::GetProfile>("GP")), R"({"UI":"user-9","fbid":null,"GC":null})");
  Show(Line(ClubOffer, "GONE"));
  EXPECT_EQ(Tap("avatar"), "") << "asks for nobody's profile";
  EXPECT_TRUE(Says("USER_REMOVED_CLUB"));
  // Two claims of the two allowed: the button to claim goes, and the list behind claimedBtn shows
  // the code GONE as an old member.
  offer->donors = {Me().gameCode, "GONE"};
  Show(offer);
  EXPECT_FALSE(game.IsShown("claimBtn"));
  EXPECT_TRUE(game.Shows("2/2 claimed"));
  game.Tap("claimedBtn");
  EXPECT_TRUE(game.Shows(Said("OLD_MEMBER")));
  Raise("close_member_info");
  EXPECT_FALSE(game.Shows(Said("OLD_MEMBER")));
  // More than the list has room for, and an offer for nobody.
  offer->donors = wire::List<wire::Text>(std::vector<wire::Text>(20, "GONE"));
  offer->maxAmt = 0;
  // Nothing is expected here except that the row gets through such a line.
  Show(offer);
}

TEST_F(ClubRows, AnInviteIsForThoseWhoCanPay) {
  auto invite = Line(GameInvite, "4711");
  invite->roomID = "4711";
  invite->roomCost = 500;
  invite->gameMode = wire::GameMode::Private;
  invite->gameType = wire::GameType::Ludo;
  Show(invite);
  // The poorer case has to come first, because nothing in the loop clears a gameConfiguration once
  // a join has set it. At 500 the gold just covers the cost.
  for (int gold : {499, 500}) {
    Me().gold = gold;
    game.Tap("joinText");
    EXPECT_EQ(bool(The<GameManager>().gameConfiguration), gold == 500);
  }
}

TEST_F(ClubRows, ResultsSeatTheWinnerLeft) {
  auto player = [](const char* name, const char* club, int rank) {
    return wire::ClubPlayerInfo{.clubName = club, .name = name, .Rank = rank};
  };
  auto line = Line(GameResult, "BRAM");
  // The second is listed first, so the seats must follow the rank and not the list.
  line->players = {player("Second", "", 2), player("First", "Midnight Pawns", 1)};
  Show(line);
  auto x = [&](const char* text) { return game.Find(text).Position().x; };
  EXPECT_LT(x("First"), x("Second"));
  EXPECT_TRUE(game.Shows("Midnight Pa..."));
  std::vector<SetBadge*> badges;
  row.CollectInChildren(badges);
  EXPECT_EQ(badges.size(), 1) << "a badge beside who has no club";
  // With three to seat, names of clubs are cut after 6 characters instead of 11. Ranks 0 and 9 get
  // no seat, so neither Nobody may appear.
  line->players = {player("One", "Fifteen letters", 1), player("Two", "", 2),
                   player("Three", "", 3), player("Nobody", "", 0), player("Nobody", "", 9)};
  Show(line);
  EXPECT_TRUE(game.Shows("Fiftee..."));
  EXPECT_LT(x("Two"), x("Three"));
  EXPECT_FALSE(game.Shows("Nobody"));
  // A result without players has to be accepted as well.
  line->players = wire::List<wire::Box<wire::ClubPlayerInfo>>::Empty();
  Show(line);
}

TEST_F(ClubRows, EveryKindLeavesNothingOfTheLast) {
  for (int type = 0; type <= 10; ++type) {
    auto line = Line(wire::ChatMessageType(type), "BRAM", "12");
    line->players = {wire::ClubPlayerInfo{.name = "A", .Rank = 1}};
    Show(line);
    int shown = 0;
    for (size_t i = 0; i < row.ChildCount(); ++i) shown += row.Child(i).IsActive();
    // The kinds 1 to 9 show exactly one child of the row. 0 and 10 lie outside them and show none,
    // even though the row was filled before.
    EXPECT_EQ(shown, type >= 1 && type <= 9) << type;
  }
  // Emoji are pictures of ours, whatever a line says.
  Show(Line(Emoji, "BRAM", "../ui/panel"));
  EXPECT_FALSE(game.IsShown("emoji"));
}

TEST(ClubLines, LeaveOutWhatIsNoBasicCharacter) {
  // The emoji lies beyond U+FFFF and would need a pair in UTF-16, so it goes. Accented letters,
  // the euro sign and Arabic letters each fit in one unit and stay.
  EXPECT_EQ(WithoutPairs("a\U0001F600é\u20ACب"), "aé\u20ACب");
  EXPECT_EQ(WithoutPairs("\U0001F600\U0001F3B2"), "");
  // A lone first byte of a four-byte sequence at the end is dropped too.
  EXPECT_EQ(WithoutPairs("a\xF0"), "a");
}

TEST_F(ClubRows, GiftsThatComeTogetherStandApart) {
  game.Open("Clubs/DonationAnimController");
  for (int amount : {100, 250, 40}) {
    // All three are raised without a frame between them. Two seconds later each must still be
    // found, more than 100 from both others.
    Raise("show-anim-coins", EventClubDonationReceive{.donorName = "Bram", .amt = amount});
  }
  game.Run(2);
  float first = game.Find("+100").Position().y, second = game.Find("+250").Position().y,
        third = game.Find("+40").Position().y;
  EXPECT_GT(std::abs(first - second), 100);
  EXPECT_GT(std::abs(first - third), 100);
  EXPECT_GT(std::abs(second - third), 100);
}

}  // namespace
}  // namespace game
