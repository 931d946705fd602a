/*
 * Lets five clients send one server plausible, damaged, repeated and badly ordered messages, and
 * checks after each step that no player's belongings fall below zero. A table holds a pattern of
 * values for each kind of message; the crowd draws from it with a seeded chance and fills in ids,
 * codes and clubs that the server has at that moment. What was sent is kept to be sent again, and
 * what the server answers is searched for rooms to ask for later. The same crowd also shows that
 * silent clients are dropped and that repeating one kind of message is no endless income.
 */
#include <gtest/gtest.h>

#include <array>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <filesystem>
#include <map>

#include "engine/random.h"
#include "server/chance.h"
#include "server/handlers.h"
#include "server/season.h"
#include "server/special_events.h"
#include "tests/server/test_phone.h"
#include "wire/economy/dice_value.h"

// What clients may say that are broken, or want what is not theirs.
namespace server {
namespace {

using engine::Random;

// What a payload can hold, by message. Values are taken from between the bars; "@club" and the like
// stand for what there is on this server, "#" for any number. Without a brace it is the value
// itself.
constexpr struct {
  // Router and code go out as RH and PU, and Fill turns the payload pattern into PY. The kinds to
  // send come from Handlers::All(); this table only supplies their payloads.
  const char* router;
  const char* code;
  const char* payload;
} kMessages[] = {
    {"jo", "", R"({"UI":"@user","DI":"@device|@junk","os":1,"cv":33,"fbid":"@fbid"})"},
    {"us", "UG", R"({"nm":"Ann|@junk","fbid":"@fbid","fdl":true|false,"lc":"EN"})"},
    {"us", "NC", R"({"NM":"Ann|A1|@junk"})"},
    {"us", "AC", R"({"AV":"avatar_3|@fbid|@junk"})"},
    {"us", "CC", R"({"CC":"DE|XX"})"},
    {"us", "APRF", R"({"APRF":#})"},
    {"us", "GP", R"({"UI":"@user","fbid":"@fbid","GC":"@code"})"},
    {"us", "RB", R"({"BI":"@user","BF":"@fbid","fbid":"@fbid"})"},
    {"us", "OC", R"({"CI":1,"CT":1|2|#,"LVL":#})"},
    {"us", "CAR", "1|2|#"},
    {"us", "GAR", R"({"AN":0|1|2|3|4|5|#})"},
    {"us", "GGEAR", R"({"BA":500|#,"RS":"@junk"})"},
    {"ch", "FL", R"({"CLC":"@club","GC":"@code","OF":0|30|#,"TY":1|#})"},
    {"ch", "UU", R"({"CLC":"@club"})"},
    {"ch", "PM",
     R"({"CLC":"@club","TY":1|#,"MSG":{"TY":1|2|3|4|5|#,"MSG":"hi|@junk","CO":#,"MA":500|#,)"
     R"("DI":"1|2|@junk","FI":1|2|7|#,"EXP":"9999999999|@junk","GC":"@code","RC":#}})"},
    {"us", "CDM", R"({"CLC":"@club","MSG":{"TY":3|4|5|#,"GC":"@code","MA":500|#,"CO":#}})"},
    {"us", "CPR", R"("")"},
    {"us", "PR", R"("")"},
    {"us", "GCD", R"("@club")"},
    {"us", "COC", R"({"CC":"@club","TP":"@stamp"})"},
    {"us", "CG",
     R"({"NM":"ROOKS|@junk","TY":0|1|#,"DESC":"@junk","BID":3|#,"LC":"EN|@junk","CC":"NL|@junk",)"
     R"("MLL":1|5|#})"},
    {"us", "CE", R"({"NM":"PAWNS|@junk","TY":0|1|#,"DESC":"@junk","BID":3|#,"MLL":1|#})"},
    {"us", "CD", R"("@club")"},
    {"us", "CL", R"({"LC":"EN|@junk","CC":"NL","IN":0|1|2|#})"},
    {"us", "CSE", R"("R|@junk")"},
    {"us", "CML", R"("@club")"},
    {"us", "MD", R"({"ID":"@user"})"},
    {"us", "CJR", R"({"CLC":"@club","SID":"@user","INV":true|false})"},
    {"us", "CJRAC", R"({"UI":"@user","UGC":"@code","CLC":"@club"})"},
    {"us", "CJRR", R"({"UI":"@user","UGC":"@code","CLC":"@club"})"},
    {"us", "CI", R"("@fbid")"},
    {"us", "CLR", R"({"CLC":"@club","ID":"@user"})"},
    {"us", "CPDR", R"({"CLC":"@club","ID":"@user","PR":true|false})"},
    {"us", "GC", R"({"TY":1|2|5|15|#,"os":1,"cv":33})"},
    {"us", "CMDR", R"({"DI":["1|2|3","1|@junk"],"TY":1|2|3|#})"},
    {"us", "CDR", R"({"DI":"1|2|3|@junk"})"},
    {"us", "UD", R"({"DI":"1|31|71|@junk"})"},
    {"us", "CRD", R"({"BD":"1|2|3","CD":"31|32|33|@junk"})"},
    {"us", "SD", R"({"DI":"1|2|3","FI":1|2|3|6|#,"snuid":"@fbid"})"},
    {"us", "DU", R"({"DI":"1|12|58|@junk"})"},
    {"us", "DS", R"({"DS":{"1:1":"1|12|0","2:2":"58|@junk","@junk":"1"}})"},
    {"us", "US", R"({"IN":"1:1"})"},
    {"us", "UMR", R"({"IN":"1:1"})"},
    {"us", "CBS", R"({"MU":1|10|#})"},
    {"us", "CBSA", "1|10|#"},
    {"us", "BGI", R"({"IN":"Driftwood|Coral|Lagoon|@junk"})"},
    {"us", "LJ", R"("@event")"},
    {"us", "LS", "true|false"},
    {"us", "SS", R"({"fbid":"@fbid","FR":["@fbid","@fbid","@junk"]})"},
    {"us", "SMR", R"({"fbid":"@fbid","FR":["@fbid","@fbid","@junk"]})"},
    {"us", "SS", R"({"fbid":"@fbid","FR":["@fbid","@fbid","@junk"]})"},
    {"ch", "SLC",
     R"({"NM":"Ann","FBID":"@fbid","RFD":"@fbid","MSG":"hi|@junk","TY":0|1|#,"TD":#})"},
    {"us", "LMU", R"({"FBID":"@fbid|@junk"})"},
    {"us", "LND", R"({"NS":true|false})"},
    {"st", "SG", R"({"fbid":"@fbid","fr":"@fbid|a@junk"})"},
    {"st", "SGF", R"(["@fbid","@junk"])"},
    {"st", "SS", R"({"fbid":"@fbid","cid":"@club|","sts":true|false})"},
    {"us", "RC", R"({"RC":"@code"})"},
    {"us", "PU", R"({"PK":"coins_1|gems_1|vault_1|@junk","TX":"t","TK":"paid|@junk","RC":"r"})"},
    {"us", "IGP", R"({"PK":"token_boost_free|token_boost_1|@junk"})"},
    {"us", "GSEC", R"(["@special"])"},
    {"us", "SEH", R"({"AM":0|1|#,"AN":0|90|180|-1|1e30,"ID":"@special"})"},
    {"us", "SER", R"({"RT":0|1|#,"ID":"@special"})"},
    {"ga", "RJ",
     R"({"RC":0|500|2000|25000|#,"GM":1|2|3|4|#,"GT":1|2|3|#,"RT":1|2|3|4|5|#,"MT":0|0|0|1|#,"WT":0|#,)"
     R"("RI":"||@room","TU":false|false|true,"LID":"||@event","BBID":"|||duel|quick","UAW":true|false})"},
    {"ga", "RC", R"({"RI":"@room|","TI":"|@room","GM":1|2,"GT":2})"},
    {"ga", "AS", R"({"RI":"@room"})"},
    {"ga", "GC", R"({"IN":0|1|2|3|#})"},
    {"ga", "QG", R"({"IN":0|1|2|3|#,"XP":#,"KC":#,"FQ":true|false})"},
    {"ga", "DR", R"({"AI":0|1|2|3|#,"ND":1|2|#})"},
    {"ga", "FD", R"({"AI":0|1|2|3|#,"ND":1|2|#})"},
    {"ga", "TM", R"({"TI":0|1|2|3|#,"AI":0|1|2|3|#,"NM":1|2|3|4|5|6|#,"SP":0|0|1|2|3|#})"},
    {"ga", "UN", R"({"AI":0|1|2|3|#,"ND":1|2|#})"},
    {"ga", "UAW", R"({"AW":true|false})"},
    {"ga", "CM", R"({"AI":#,"MS":"hi|@junk","TI":-1|0|1|2|3|#})"},
    {"ga", "EM", R"({"AI":#,"EM":1|#,"SI":"@user"})"},
    {"ga", "GM", R"({"R":0|1|2|3|#,"S":#,"G":"1|2|3|rose|@junk","A":true|false})"},
    {"ga", "PS", R"({"IN":0|1|2|3|7|9|#})"},
    {"ga", "GI", R"({"TY":"game-invite|club-game-invite","CLC":"@club","fbid":"@fbid"})"},
    {"ga", "AB", R"({"IN":0|1|2|3|#,"UI":"@user"})"},
    {"ga", "BR", R"({"AC":true|false,"IN":0|1|2|3|#,"UI":"@user"})"},
    {"ga", "RB", R"({"IN":0|1|2|3|#})"},
};

// Several clients of one server, who say all that a seed makes them say.
class Crowd : public TestServer {
 public:
  // The server's own chance gets the same seed as the crowd's, so a run that fails can be had
  // again by its seed.
  explicit Crowd(uint64_t seed) : chance_(seed) {
    Chance().Seed(seed);
    for (int i = 0; i < 5; ++i) {
      clients_.push_back(std::make_unique<Client>(*this, i));
      Introduce(*clients_.back());
    }
  }

  struct Client : Session {
    // A client enters and leaves the server with its own lifetime, so destroying it is all it
    // takes to drop a line.
    Client(Crowd& crowd, int number) : Session(crowd.server), crowd(crowd), number(number) {
      server.Add(*this);
    }
    ~Client() override { server.Remove(*this); }
    void SendText(std::string_view json) override {
      wire::YRMessage head;
      // Whatever the server sends has to be readable JSON, also when it answers nonsense.
      ASSERT_TRUE(wire::FromJson(json, head)) << json.substr(0, 300);
      // A game message numbered 1 from the server starts the count again, so this client's next
      // game message goes out as 2.
      if (head.RouterHeader == "ga" && head.Sequence == 1) sequence = 1;
      crowd.Listen(json);
    }
    void Close() override { isClosed = true; }

    bool isClosed = false;
    Crowd& crowd;
    const int number;
    int sequence = 0;
  };

  // Device and fbid depend on the number alone: client 2 is always "dfb-2" and "fb-2". A client
  // made anew with the same number therefore returns to its old account. The player is there only
  // after the second message.
  void Introduce(Client& client) {
    std::string name = "fb-" + std::to_string(client.number);
    Say(client, "jo", "", R"({"DI":"d)" + name + R"(","cv":33,"fbid":")" + name + R"("})");
    Say(client, "us", "UG", R"({"nm":"Ann","fdl":true})");
    ASSERT_TRUE(client.player);
  }
  // The size is given as the end of the range, here and in the other draws, so Int has to leave
  // its upper bound out.
  Client& AnyClient() { return *clients_[chance_.Int(0, std::ssize(clients_))]; }
  // Somebody is back on a new line. On the old one they answered no sign of life, so all that they
  // were told there counts as lost.
  void LoseLine() {
    auto& client = clients_[chance_.Int(0, std::ssize(clients_))];
    // Read before the client is destroyed. The reference above is to the place in the list, so the
    // new client takes the same place.
    int number = client->number;
    // Without this the new client would be added to the server before the old one is removed, as
    // the assignment destroys the old one last.
    client = nullptr;
    client = std::make_unique<Client>(*this, number);
    Introduce(*client);
  }

  // One message of this kind, with a payload that could be right.
  void Say(Client& client, const Handler& kind) {
    // A kind that the table doesn't know is still sent, with null.
    std::string payload = "null";
    for (const auto& each : kMessages) {
      // PM stands in the table once, under "ch", but its payload serves whichever router handles
      // that code. Where several entries fit, the last one is used.
      bool isKind = kind.code == each.code && (kind.router == each.router || kind.code == "PM");
      if (isKind) payload = Fill(each.payload);
    }
    Say(client, kind.router, kind.code, payload);
  }
  void Say(Client& client, std::string_view router, std::string_view code, std::string payload) {
    // Game messages are numbered per client, except the two that join or return to a room;
    // whatever else is sent has 1. After a restart at 1, two moves go out as 2 and 3.
    int number = router == "ga" && code != "RJ" && code != "RC" ? ++client.sequence : 1;
    Say(client, R"({"RH":")" + std::string(router) + R"(","PU":")" + std::string(code) +
                    R"(","SQ":)" + std::to_string(number) + R"(,"PY":)" + payload + "}");
  }
  void Say(Client& client, const std::string& json) {
    said_.push_back(json);
    // The last fifty of the whole crowd are kept, damaged ones too, so a message can be damaged
    // twice or repeated by another client.
    if (said_.size() > 50) said_.pop_front();
    server.Receive(client, engine::crypto::ToBase64(json));
  }
  // Anything at all.
  void Misbehave() {
    Client& client = AnyClient();
    // Of twenty outcomes, 0 is junk not even in Base64, 1 to 3 damage an old message, 4 to 6
    // repeat one untouched, and 7 to 19 send a new one. After the new one, 7 also drops a line and
    // 8 lets up to 40 seconds pass.
    int what = chance_.Int(0, 20);
    if (what == 0) return server.Receive(client, Junk());
    std::string json = said_[chance_.Int(0, std::ssize(said_))];
    if (what == 1) json.resize(chance_.Int(0, std::ssize(json)));
    // The string has eleven characters, and index 12 is left out, so the twelfth choice is its
    // closing null. \xff can't occur in valid UTF-8.
    if (what == 2) json[chance_.Int(0, std::ssize(json))] = "{}[]\",:0-n\xff"[chance_.Int(0, 12)];
    // The 4 covers PY, its quote and the colon, so junk takes the place of the payload and the
    // closing brace. In a message cut before PY, npos + 4 wraps round to 3, and three characters
    // stay.
    if (what == 3) json = json.substr(0, json.find("PY") + 4) + Junk();
    // Once more, by whoever, and in any order.
    if (what <= 6) return Say(client, json);
    const auto kinds = Handlers::All();
    Say(client, kinds[chance_.Int(0, std::ssize(kinds))]);
    // Comes after the message, because the client dropped may be the very one that sent it. The
    // reference above must not be used from here on.
    if (what == 7) LoseLine();
    if (what == 8) clock.Pass(chance_.Float(0, 40));
  }

 private:
  // Remembers names that others can be asked for.
  void Listen(std::string_view json) {
    for (const auto& [key, what] : {std::pair{R"("RI":")", "@room"}, {R"("LID":")", "@event"}}) {
      // The key includes the opening quote, so the value runs up to the next quote. Only the first
      // match in a message is taken, and a later message replaces it.
      size_t at = json.find(key);
      if (at == json.npos) continue;
      std::string_view value = json.substr(at + std::strlen(key));
      heard_[what] = value.substr(0, value.find('"'));
    }
  }

  std::string Any(std::initializer_list<const char*> values) {
    return values.begin()[chance_.Int(0, std::ssize(values))];
  }
  // One time in eight there are 30,000 more signs: a long run of x, or of brackets that a parser
  // would have to nest. The last of the fixed values is one more than 64 signed bits can hold.
  std::string Junk() {
    return Any({"", "null", "../../etc/passwd", "-1", "{\\\"a\\\":1}", "\xf0\x9f\x8e\xb2",
                "\\u0000", "9223372036854775808"}) +
           std::string(chance_.Int(0, 8) == 0 ? 30'000 : 0, "x["[chance_.Int(0, 2)]);
  }
  std::string Number() {
    // Both ends of 32 signed bits are here, and forms that are no plain integer.
    return Any({"0", "-1", "7", "99", "2147483647", "-2147483648", "1e9", "0.5", "null"});
  }
  std::string Known(const std::string& what) {
    const auto& players = server.players.All();
    if (what == "@junk") return Junk();
    if (what == "@special") return OpenSpecialEvent(clock);
    if (what == "@event") {
      // The round is worked out from the clock of this server, so the name keeps up when time
      // passes.
      std::string round = std::to_string(SeasonAt(clock, 3 * 3600).number);
      return Any({"wins_", "captures_", "goals_"}) + round;
    }
    if (what == "@room") return heard_[what];
    if (what == "@club") {
      const auto& clubs = server.clubs.All();
      // Draws below 0 count as 0, so the clients meet in the first club most of the time: with 5
      // clubs, 21 of 25 draws give it. There has to be at least one club.
      return clubs[std::max<int>(chance_.Int(-20, std::ssize(clubs)), 0)]->data.clubCode;
    }
    if (players.empty()) return "";
    // Only the first six accounts are drawn from, so that clients keep running into each other
    // however many accounts there are.
    const Player& player = *players[chance_.Int(0, std::min<int>(std::ssize(players), 6))];
    if (what == "@user") return player.user.userId;
    if (what == "@code") return player.user.gameCode;
    if (what == "@device") return player.device;
    // Any other name ends here, @fbid among them.
    return player.user.fbid;
  }
  // Chooses one of each group of values.
  std::string Fill(std::string_view pattern) {
    // These signs are copied as they are, and the text between two of them is one group of
    // choices: {"TY":1|2} can become {"TY":2}. A value in the table therefore can't offer a choice
    // that contains one of them.
    constexpr std::string_view kBetween = "{}[],:\"";
    std::string filled;
    while (!pattern.empty()) {
      std::string_view group = pattern.substr(0, pattern.find_first_of(kBetween));
      pattern.remove_prefix(group.size());
      filled += OneOf(group);
      if (pattern.empty()) break;
      filled += pattern.front();
      pattern.remove_prefix(1);
    }
    return filled;
  }
  std::string OneOf(std::string_view group) {
    // Starts with one empty value, so an empty group stays empty. Repeats add weight: "||@room" is
    // empty two times in three. A name counts only at the start of a value, so "a@junk" is sent as
    // it stands.
    std::vector<std::string> values{""};
    for (char sign : group) {
      sign == '|' ? void(values.emplace_back()) : values.back().push_back(sign);
    }
    const std::string& value = values[chance_.Int(0, std::ssize(values))];
    return value == "#" ? Number() : value.starts_with('@') ? Known(value) : value;
  }

  Random chance_;
  // Belongs to the derived class, so the clients are gone before the server, which their
  // destructors still call.
  std::vector<std::unique_ptr<Client>> clients_;
  std::deque<std::string> said_;
  std::map<std::string, std::string> heard_;
};

// All that a player can run out of.
using Amounts = std::array<int64_t, 14>;
// The places have no names, but they must be the same for each player, because a test below adds
// them up place by place.
Amounts Belongings(const Player& player) {
  const wire::UserPayload& user = player.user;
  int64_t ammo = 0, faces = 0;
  for (const auto& [id, event] : user.specialEventData) {
    ammo += event->primaryAmmo + event->secondaryAmmo;
  }
  for (const auto& [id, dice] : user.diceData) {
    // The copies of all six faces are packed into one number for each dice, so they have to be
    // unpacked before they can be counted.
    for (int face = 1; face <= 6; ++face) faces += wire::DiceValue(dice).Copies(face);
  }
  return {user.coins,
          user.gems,
          user.xp,
          user.shovels,
          user.miners,
          user.pickaxes,
          user.cards,
          user.magicChest,
          std::ssize(user.spins),
          std::ssize(user.magicRolls),
          user.killBoosterLeft + user.goalBoosterLeft,
          user.vaultCoins,
          ammo,
          faces};
}

// SEED=1000 tries others.
class HostileClients : public testing::TestWithParam<int> {};

TEST_P(HostileClients, NeitherCrashTheServerNorSpendWhatTheyLack) {
  const char* other = std::getenv("SEED");
  // SEED is added to the parameter: with 1000 the runs use 1001 to 1004.
  Crowd crowd(GetParam() + (other ? std::atoi(other) : 0));
  for (int i = 0; i < 6'000; ++i) {
    // Whoever is always rich never finds out what is sold on credit.
    for (const auto& player : crowd.server.players.All()) {
      player->user.coins = player->user.gems = i % 3 == 0 ? 0 : 100'000;
    }
    crowd.Misbehave();
    for (const auto& player : crowd.server.players.All()) {
      // Checked after each message, so a failure names the one that caused it, before the balances
      // are set again.
      for (int64_t amount : Belongings(*player)) ASSERT_GE(amount, 0) << "after message " << i;
    }
  }
  int games = 0;
  for (const auto& player : crowd.server.players.All()) {
    games += player->user.gameStat->gamesPlayed - 30;
  }
  // These go into the report and can't fail the test. They show whether a run got as far as games
  // and clubs at all.
  RecordProperty("games", games);
  RecordProperty("clubs", static_cast<int>(crowd.server.clubs.All().size()));
  // Nor do they fill it.
  for (const auto& player : crowd.server.players.All()) {
    // Long junk has 30,000 signs, so an account that kept seven such texts would already be too
    // big.
    EXPECT_LT(wire::ToJson(*player).size(), 200'000u);
  }
  for (const auto& club : crowd.server.clubs.All()) {
    EXPECT_LT(wire::ToJson(*club).size(), 300'000u);
  }
}

// Range leaves out its end, so the seeds are 1 to 4.
INSTANTIATE_TEST_SUITE_P(Seeds, HostileClients, testing::Range(1, 5));

TEST(HostileClient, IsLeftWhenItNeverAnswers) {
  Crowd crowd(1);
  // These clients listen but never answer a beat, so whichever is drawn must have been closed.
  for (int i = 0; i < 2'000; ++i) crowd.server.Beat();
  EXPECT_TRUE(crowd.AnyClient().isClosed);
}

// Whatever is free is had after a while, also when the server starts again. What more there is has
// its price.
TEST(HostileClient, IsNotPaidTwice) {
  tests::TemporaryData data;  // all have the same key
  for (const Handler& kind : Handlers::All()) {
    if (kind.router == "ga" || kind.router == "jo") continue;
    for (const char* file : {"/players.json", "/clubs.json"}) {
      // Each kind starts without saved players and clubs, or the gains of the kind before it would
      // count.
      std::filesystem::remove(data.Folder() + file);
    }
    auto repeat = [&](int times) {
      // A new crowd means a new server, which starts from what the last one wrote.
      Crowd crowd(1);
      for (int i = 0; i < times; ++i) {
        crowd.Say(crowd.AnyClient(), kind);
        if (i % 20 == 0) crowd.LoseLine();
      }
      Amounts all{};
      for (const auto& player : crowd.server.players.All()) {
        Amounts own = Belongings(*player);
        // Summed over all players, so a gift from one to another changes nothing.
        for (size_t k = 0; k < all.size(); ++k) all[k] += own[k];
      }
      crowd.clock.Pass(1);  // and all is written
      return all;
    };
    // The first run is long enough to use up what is free, and it is finished before the second
    // begins, since declarators are initialised in order.
    Amounts before = repeat(600), after = repeat(200);
    bool hasPaid = false;
    for (size_t k = 0; k < after.size(); ++k) hasPaid |= after[k] < before[k];
    // Either nothing changed or something went down. More coins for fewer gems passes; more coins
    // with nothing less fails.
    EXPECT_TRUE(hasPaid || after == before) << kind.code << testing::PrintToString(after);
  }
}

}  // namespace
}  // namespace server
