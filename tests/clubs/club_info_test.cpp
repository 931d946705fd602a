/*
 * Opens club pages and modals, taps or types in them, and compares the messages that go out and
 * what is on display. Answer plays the server and Raise an event inside the game; Sent reads the
 * latest message of a code, and SentCodes lists the codes gathered since sent was last cleared.
 * The player's record and ClubManager both hold the club, so a test sets or empties them before it
 * opens a screen. Between such steps game.Run lets time pass, so that a modal is there before the
 * next tap.
 */
#include "clubs/club_league_manager.h"
#include "clubs/info/club_entry_rules.h"
#include "clubs/modals.h"
#include "clubs/page/join_club_sub_page.h"
#include "foundation/yr_time.h"
#include "social/club_manager.h"
#include "tests/support/game/answers.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_join.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

using wire::ClubData;
using wire::ClubMemDesignation;
using wire::MemberData;

class ClubScreens : public AnswersTest {
 protected:
  // The limit that a club's size is held against: with 50 here, a club of 50 is full and one of 49
  // still has a place.
  ClubScreens() { Me().clubMaxMembers = 50; }

  using Clubs = wire::List<wire::Box<ClubData>>;
  // Numbers from 0 on each call, so two pages made here repeat their codes: ManyClubs(20) and
  // ManyClubs(7) share CODE0 to CODE6.
  static Clubs ManyClubs(int count) {
    Clubs clubs;
    for (int i = 0; i < count; ++i) {
      clubs.push_back(ClubData{.name = "Club " + std::to_string(i),
                               .clubCode = "CODE" + std::to_string(i),
                               .countryCode = "NL",
                               .size = 12});
    }
    return clubs;
  }
  // Empties both places that hold the player's club. With only one of them cleared, a screen could
  // still find a club in the other.
  void Outside() {
    Me().clubData = nullptr;
    clubs.clubData = nullptr;
  }
  ClubManager& clubs = The<ClubManager>();
};

// --- The directory ---

class ClubDirectory : public ClubScreens {
 protected:
  // The player has to be without a club before the page opens. Opening it already sends the first
  // CL, which is why tests can answer at once and count that message.
  ClubDirectory() {
    Outside();
    page = &game.OpenXml("<Box size='800 860'><Include src='Clubs/JoinClubSubPage'/></Box>");
  }
  // Counts the entries in the list's data, so rows scrolled out of view count as well.
  int Rows() { return int(List().GetScrollData().size()); }
  DynamicScrollView& List() { return *page->GetInChildren<DynamicScrollView>(); }
  // Goes to the end of the list. The first run lets rows from a new answer settle, so that the end
  // is the new one; the second gives the page time to notice the move and ask for more.
  void ScrollDown() {
    game.Run(0.1f);
    page->FindDeep("clubs")->Get<ScrollView>()->SetNormalisedPosition({0, 0});
    game.Run(0.1f);
  }
  Object* page = nullptr;
};

TEST_F(ClubDirectory, AsksForTheNextPageAtTheEndOfAFullOne) {
  EXPECT_EQ(Sent<wire::ClubDataList>("CL").index, 0);
  EXPECT_EQ(Sent<wire::ClubDataList>("CL").countryCode, "NL");
  Answer("CLA", ManyClubs(20));
  game.Run(0.1f);
  EXPECT_EQ(SentCodes(), "CL");
  // Text in the search field holds back the next page even at the end of the list. Once the field
  // is empty, the same scroll asks for index 1.
  game.Type("searchField", "x");
  ScrollDown();
  EXPECT_EQ(SentCodes(), "CL") << "while the player searches";
  game.Get<InputField>("searchField").SetText("");
  ScrollDown();
  EXPECT_EQ(SentCodes(), "CL, CL");
  EXPECT_EQ(Sent<wire::ClubDataList>("CL").index, 1);
  Answer("CLA", ManyClubs(7));
  // 20 + 7 rows: pages are joined as they come, though both start at CODE0, so equal codes on
  // different pages are not merged. Seven is less than a full page of 20 and ends the asking.
  EXPECT_EQ(Rows(), 27);
  ScrollDown();
  EXPECT_EQ(SentCodes(), "CL, CL") << "that was all";
}

// The player looks at the other tab before the clubs are there.
TEST_F(ClubDirectory, ShowsAPageOnceThatWasAskedForTwice) {
  page->SetActive(false);
  page->SetActive(true);
  EXPECT_EQ(SentCodes(), "CL, CL");
  // Both requests get an answer. The second may neither double the 20 rows nor move the page count
  // on, so the next request has index 1 and not 2.
  for (int answer = 0; answer < 2; ++answer) Answer("CLA", ManyClubs(20));
  EXPECT_EQ(Rows(), 20);
  ScrollDown();
  EXPECT_EQ(Sent<wire::ClubDataList>("CL").index, 1);
}

TEST_F(ClubDirectory, AsksForClubsThatSpeakAsThePhoneDoes) {
  // The code sent is not just the phone's in capitals: "id" goes out as IN. A phone that names no
  // language counts as EN.
  for (auto [phoneLanguage, wanted] : {std::pair{"bn", "BN"}, {"id", "IN"}, {"", "EN"}}) {
    phone.device.language = phoneLanguage;
    // Switching the page off and on makes it ask again, this time with the language set just
    // before.
    page->SetActive(false);
    page->SetActive(true);
    EXPECT_EQ(Sent<wire::ClubDataList>("CL").languageCode, wanted);
  }
}

TEST_F(ClubDirectory, FindsClubs) {
  Answer("CLA", ManyClubs(3));
  game.Type("searchField", "owls");
  game.TapAt(game.Find("Clubs for you").Position());  // ends the typing
  page->GetInChildren<JoinClubSubPage>()->OnClickSearchBtn();
  EXPECT_EQ(Sent<wire::Text>("CSE"), "OWLS");
  // An empty result clears the recommended clubs from view but does not forget them: they return
  // further down without a new CL.
  Answer("CSEA", Clubs());
  EXPECT_TRUE(game.Shows("No club found"));
  EXPECT_EQ(Rows(), 0);
  Answer("CSEA", ManyClubs(1));
  EXPECT_TRUE(game.Shows("Clubs found"));
  EXPECT_EQ(Rows(), 1);
  game.Run();
  game.Tap("Club 0");
  EXPECT_EQ(Sent<wire::Text>("CD"), "CODE0") << "all about it";
  game.Get<InputField>("searchField").SetText("");
  page->GetInChildren<JoinClubSubPage>()->OnClickSearchBtn();
  EXPECT_EQ(Rows(), 3) << "the recommended ones again";
  // The search field is empty by now, so this late result is dropped and the three recommended
  // clubs stay.
  Answer("CSEA", ManyClubs(1));
  EXPECT_EQ(Rows(), 3) << "also when the player has left before an answer";
  Raise("remove-club", std::string("CODE1"));
  EXPECT_EQ(Rows(), 2);
}

// Nobody waits for anything then.
TEST_F(ClubDirectory, StandsStillWhenASearchWasGivenUp) {
  // Begins a search and empties the field before the result arrives, so the result belongs to
  // nobody. The spinner that the search started still has to go.
  auto giveUp = [&] {
    game.Get<InputField>("searchField").SetText("owls");
    page->GetInChildren<JoinClubSubPage>()->OnClickSearchBtn();
    game.Get<InputField>("searchField").SetText("");
    Answer("CSEA", ManyClubs(1));
  };
  Answer("CLA", Clubs());
  giveUp();
  EXPECT_FALSE(game.IsShown("spinner"));
  Answer("CLA", ManyClubs(20));
  // Asks for the second page, whose answer then reaches a page that is switched off. Nothing may
  // be left waiting for it when the page is back.
  ScrollDown();
  page->SetActive(false);
  Answer("CLA", ManyClubs(20));
  page->SetActive(true);
  giveUp();
  EXPECT_FALSE(game.IsShown("spinner")) << "the next clubs came while the player was elsewhere";
}

TEST_F(ClubDirectory, AsksOnlyClubsWithRoom) {
  Clubs list = ManyClubs(1);
  // Exactly at the limit of 50, so the tap on Join ends in words. With 49 below, the request goes
  // out.
  list[0]->size = 50;
  Answer("CLA", list);
  game.Run();
  game.Tap("Join");
  EXPECT_TRUE(Says("CLUB_FULL"));
  list[0]->size = 49;
  list[0]->type = wire::ClubType::CLOSE;
  // The field needs some text before the answer, because results are dropped while it is empty.
  game.Get<InputField>("searchField").SetText("club");
  Answer("CSEA", list);
  game.Run(4);
  game.Tap("Request");
  EXPECT_EQ(Sent<wire::ClubInviteAccept>("CJR").clubCode, "CODE0");
  EXPECT_FALSE(Sent<wire::ClubInviteAccept>("CJR").senderUserID.IsNull()) << "nobody is no null";
  EXPECT_TRUE(game.IsShown("joinSpinner"));
  sent.clear();
  game.Tap("Request");
  EXPECT_EQ(SentCodes(), "") << "the club has still to answer";
  // No answer ever comes here, so the spinner has to end by itself within these 7.5 seconds.
  game.Run(7.5f);
  EXPECT_FALSE(game.IsShown("joinSpinner"));
}

// --- Founding and editing ---

TEST_F(ClubScreens, AFormWithAFaultIsNotSent) {
  Outside();
  game.OpenXml("<Box size='800 765'><Include src='Clubs/CreateClubSubPage'/></Box>");
  // Exactly the price, which has to be enough: the last case does get sent.
  Me().gems = Me().clubCreationCost;
  // The third name shows only 11 signs but is refused: each lion takes two UTF-16 units, so 10 * 2
  // + 1 = 21, one over the twenty that the last name just reaches.
  struct {
    std::string name;
    const char* fault;
  } cases[] = {{"", "NAME_EMPTY"},
               {"🦁🦁", "NAME_EMPTY"},
               {"🦁🦁🦁🦁🦁🦁🦁🦁🦁🦁a", "CHAR_LIMIT_EXECEDDED_CLUB_NAME"},
               {"Exactly twenty signs", nullptr}};
  // The good name must stay last. sent is not cleared between the cases, so its CG would still be
  // there when a later case expects nothing.
  for (const auto& c : cases) {
    game.Get<InputField>("nameField").SetText(c.name);
    game.Tap("createBtn");
    EXPECT_EQ(SentCodes(), c.fault ? "" : "CG") << c.name;
    if (c.fault) {
      EXPECT_TRUE(Says(c.fault)) << c.name;
    }
    game.Run(4);
  }
  EXPECT_EQ(Sent<wire::ClubGet>("CG").name, "EXACTLY TWENTY SIGNS");
  EXPECT_EQ(Sent<wire::ClubGet>("CG").MinimumLevel, 5);
  game.Get<InputField>("nameField").SetText("Owls");
  game.Type("nameField", "2");
  game.Tap("createBtn");
  EXPECT_EQ(SentCodes(), "CG") << "once, whatever its name";
  EXPECT_TRUE(game.IsShown("spinner"));
  // An answer with an error ends the waiting: the spinner goes and the button works again. Until
  // then a tap sends nothing, even under another name.
  Answer("CGA", wire::ClubGetAck{.errorCode = 1});
  game.Run(4);
  EXPECT_FALSE(game.IsShown("spinner"));
  game.Tap("createBtn");
  EXPECT_EQ(SentCodes(), "CG, CG") << "the first name may have been taken";
}

TEST_F(ClubScreens, ChoicesReachTheForm) {
  Outside();
  Object& page = game.OpenXml("<Box size='800 765'><Include src='Clubs/CreateClubSubPage'/></Box>",
                              game.world.FindByTag("ModalLayer"));
  auto& rules = *page.GetInChildren<ClubEntryRules>();
  // The level keeps within 5 and 50: a step down from 5 changes nothing, and twelve steps up end
  // at 50.
  rules.OnClickDecrementBtn();
  EXPECT_EQ(rules.MinimumLevel(), 5);
  for (int i = 0; i < 12; ++i) rules.OnClickIncrementBtn();
  EXPECT_EQ(rules.MinimumLevel(), 50);
  rules.OnClickRightBtn();

  // Badge, language and country are each chosen in a modal of their own, and Save brings the
  // choice back to the form beneath. All three have to arrive before createBtn gathers them into
  // one CG.
  modals::OpenChooseClubBadgeModal();
  game.Run(1);
  Raise("badge-tap", 104);
  game.Tap("Save");
  game.Run(1);
  modals::OpenChooseLanguageModal();
  game.Run(1);
  game.Tap("Nederlands");
  game.Tap("Save");
  game.Run(1);
  game.Tap("countryText");
  game.Run(1);
  game.Tap("Albania");
  game.Tap("Save");
  game.Run(1);

  game.Get<InputField>("nameField").SetText("Owls");
  game.Tap("createBtn");
  auto form = Sent<wire::ClubGet>("CG");
  EXPECT_EQ(form.BadgeID, 104);
  EXPECT_EQ(form.LanguageCode, "NL");
  EXPECT_EQ(form.CountryCode, "AL");
  EXPECT_EQ(Me().countryCode, "NL") << "the player's own is another one";
  EXPECT_EQ(form.type, wire::ClubType::CLOSE);
  EXPECT_EQ(form.MinimumLevel, 50);
}

TEST_F(ClubScreens, AnEditSendsWhatHasChanged) {
  clubs.clubData = ClubData{.name = "ROOKS",
                            .clubCode = "CLUB1",
                            .badgeID = 7,
                            .minimumLevel = 48,
                            .description = "We are old"};
  // An empty sentName or sentDescription means that the field did not change. The club is stored
  // as "ROOKS" and names are compared in capitals, so typing "Rooks" is no change, while the
  // Cyrillic name is allowed and goes out in capitals.
  struct {
    std::string name, description;
    const char* fault;
    std::string sentName, sentDescription;
  } cases[] = {{"Rooks!", "We are old", "CODE_ONLY_ALPHA_NUM", "", ""},
               {"Rooks", "", "EMPTY_DESCRIPTION", "", ""},
               {"Rooks", "We are young", nullptr, "", "We are young"},
               {"Старые ладьи 2", "We are old", nullptr, "СТАРЫЕ ЛАДЬИ 2", ""}};
  for (const auto& c : cases) {
    sent.clear();
    modals::OpenClubEditModal();
    game.Run(1);
    game.Get<InputField>("nameField").SetText(c.name);
    game.Get<InputField>("descriptionField").SetText(c.description);
    auto& rules = *game.world.Find<ClubEntryRules>();
    // One step up from 48 ends at 50. No answer to an edit is given, so the club stays at 48 and
    // each case starts from the same place.
    rules.OnClickIncrementBtn();
    rules.OnClickRightBtn();
    game.Tap("Save");
    if (c.fault) {
      EXPECT_TRUE(Says(c.fault)) << c.name;
      EXPECT_EQ(SentCodes(), "");
    } else {
      EXPECT_EQ(Sent<wire::ClubGet>("CE").name, c.sentName);
      EXPECT_EQ(Sent<wire::ClubGet>("CE").description, c.sentDescription);
      // Badge, level and type go along with each edit, changed or not: the 7 is the club's old
      // badge.
      EXPECT_EQ(Sent<wire::ClubGet>("CE").BadgeID, 7);
      EXPECT_EQ(Sent<wire::ClubGet>("CE").MinimumLevel, 50);
      EXPECT_EQ(Sent<wire::ClubGet>("CE").type, wire::ClubType::CLOSE);
    }
    game.Run(4);
  }
}

TEST_F(ClubScreens, AnEditIsNotLostWithoutAConnection) {
  clubs.clubData = ClubData{.name = "ROOKS", .clubCode = "CLUB1", .description = "We are old"};
  // Nothing can take the message now. The modal has to stay open, as closing would throw the
  // player's changes away.
  Network::standIn = nullptr;
  modals::OpenClubEditModal();
  game.Run(1);
  game.Tap("Save");
  EXPECT_TRUE(IsOpen("ClubEditModal"));
}

// --- Info and leaving ---

TEST_F(ClubScreens, InfoOffersWhatThePlayerMayDo) {
  // The week's 1200 points less Amina's 1000 leave 200, the sum expected beside those who left.
  ClubData own{.name = "Rooks", .clubCode = "CLUB1", .size = 1, .weeklyClubPoints = 1200};
  own.memberData = {MemberData{.gameCode = "AMINA1", .name = "Amina", .ClubPoints = 1000}};
  ClubData other{.name = "Owls", .clubCode = "CLUB2", .size = 3};
  // The role counts only in the player's own club: a leader who looks at CLUB2 gets no button at
  // all. Joining is offered only to a player without a club.
  struct {
    const char* shown;
    bool hasClub;
    ClubMemDesignation role;
    std::string buttons;
  } cases[] = {{"CLUB1", true, ClubMemDesignation::LEADER, "leaveBtn editBtn "},
               {"CLUB1", true, ClubMemDesignation::COLEADER, "leaveBtn "},
               {"CLUB2", true, ClubMemDesignation::LEADER, ""},
               {"CLUB2", false, ClubMemDesignation::MEMBER, "joinBtn "}};
  for (const auto& c : cases) {
    Outside();
    if (c.hasClub) {
      Me().clubData = wire::UserClubData{.clubCode = "CLUB1", .designation = c.role};
      clubs.clubData = own;
    }
    modals::OpenClubInfoModal(c.shown);
    // The own club is at hand in ClubManager, while another one has to be asked for with CD before
    // there is anything to show.
    if (std::string_view(c.shown) == "CLUB2") {
      EXPECT_EQ(Sent<wire::Text>("CD"), "CLUB2");
      Answer("CDA", other);
    }
    game.Run(1);
    std::string buttons;
    for (const char* button : {"joinBtn", "leaveBtn", "editBtn"}) {
      if (game.IsShown(button)) buttons += std::string(button) + " ";
    }
    EXPECT_EQ(buttons, c.buttons);
    // Those who left have earned the rest.
    EXPECT_EQ(game.Shows("Left Players"), std::string_view(c.shown) == "CLUB1");
    EXPECT_EQ(game.Shows("200"), std::string_view(c.shown) == "CLUB1");
  }
  // Uses the modal that the last case left open, so the case without a club has to stay last in
  // the table.
  game.Tap("joinBtn");
  EXPECT_EQ(Sent<wire::ClubInviteAccept>("CJR").clubCode, "CLUB2");
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

// Each line in the club's chat is such news.
TEST_F(ClubScreens, InfoFollowsTheNewsOfItsOwnClubOnly) {
  Me().clubData = wire::UserClubData{.clubCode = "CLUB1"};
  clubs.clubData = ClubData{.clubCode = "CLUB1", .size = 2, .weeklyClubPoints = 700};
  clubs.clubData->memberData = {MemberData{.gameCode = "AMINA1", .name = "Amina"},
                                MemberData{.gameCode = "BRAM", .name = "Bram"}};
  modals::OpenClubInfoModal("CLUB2");
  ClubData other{.clubCode = "CLUB2", .memberData = {MemberData{.name = "Rosa"}}};
  Answer("CDA", other);
  // This event is about the player's own members. With CLUB2 on display it must not put Bram in
  // Rosa's place.
  Raise("send-self-clubmember-list");
  game.Run(1);
  EXPECT_TRUE(game.Shows("Rosa"));
  EXPECT_FALSE(game.Shows("Bram"));

  modals::OpenClubInfoModal("CLUB1");
  game.Run(1);
  // The total comes from here: 700 for the club and 30 that Chloe brings make the 730 expected
  // below.
  The<ClubLeagueManager>().selfData = wire::ClubLeagueData{.clubPoints = 700};
  sent.clear();
  Answer("MD", MemberData{.gameCode = "CHLOE", .name = "Chloe", .ClubPoints = 30});
  game.Run(0.1f);
  EXPECT_TRUE(game.Shows("730")) << "she brings her points";
  EXPECT_EQ(SentCodes(), "CLM") << "the standings are older than that";
  clubs.RemoveMember("CHLOE");
  clubs.RemoveMember("BRAM");
  Raise("send-self-clubmember-list");
  game.Run(1);
  EXPECT_FALSE(game.Shows("Bram"));
  game.Tap("leaveBtn");
  game.Run(1);
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("ClubLeaveModal")) << "a leader alone";
}

TEST_F(ClubScreens, LeavingTellsWhatBecomesOfThePoints) {
  clubs.clubData = ClubData{.clubCode = "CLUB1", .LeaveLogic = 1};
  Me().clubData->clubPoints = 1500;
  Me().clubLeagueDuration = 7 * 86'400;
  // With LeaveLogic 1 the time spent in the club decides: after three days of a seven-day league
  // none of the 1.5K is kept, after five days all of it. With LeaveLogic 0 there is just the plain
  // question and no line of points.
  struct {
    int days, logic;
    const char* message;
    const char* points;
  } cases[] = {{3, 1, "CLUB_LEAVE_INFO_1", "0/1.5K"},
               {5, 1, "CLUB_LEAVE_INFO_2", "1.5K/1.5K"},
               {5, 0, "LEAVE_CLUB_SURE", nullptr}};
  for (const auto& c : cases) {
    clubs.clubData->LeaveLogic = c.logic;
    // A float holds a Unix time of this size only in steps of 128 seconds, so it may be up to 64
    // off. The extra 600 keep the join safely beyond the full number of days.
    Me().clubData->ClubJoinTime = static_cast<float>(YRTime::UnixTimeNow() - c.days * 86'400 - 600);
    modals::OpenClubLeaveModal();
    game.Run();
    EXPECT_TRUE(Says(c.message));
    EXPECT_EQ(game.IsShown("pointsLine"), c.points != nullptr);
    if (c.points) {
      EXPECT_TRUE(game.Shows(c.points));
    }
  }
  // The join still lies five days back from the last case, yet without a league length the player
  // is told the same as after three.
  Me().clubLeagueDuration = 0;
  clubs.clubData->LeaveLogic = 1;
  modals::OpenClubLeaveModal();
  game.Run(1);
  EXPECT_TRUE(Says("CLUB_LEAVE_INFO_1"));
  game.Tap("Leave");
  EXPECT_EQ(Sent<wire::ClubLeaveRequest>("CLR").userID, Me().id);
}

}  // namespace
}  // namespace game
