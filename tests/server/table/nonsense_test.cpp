// Messages that no sound client sends.
#include "server/chance.h"
#include "tests/server/table/tables.h"

namespace tests {
namespace {

// A message as nobody would send it.
std::string Damaged(std::string text, engine::Random& random) {
  constexpr std::string_view kSigns = "0123456789-{}[]\",:nullPYSQ";
  // Int leaves out its upper bound, as the indexing below relies on. Of four messages, one on
  // average is cut short, one stays whole and two get one to three rounds of changes.
  switch (random.Int(0, 4)) {
    case 0:
      return text.substr(0, random.Int(0, static_cast<int>(text.size())));
    case 1:
      return text;
    default:
      for (int i = random.Int(1, 4); i > 0; --i) {
        size_t at = random.Int(0, static_cast<int>(text.size()));
        // The first eleven signs are the digits and the minus, so a message often stays readable
        // and only its number is wrong, as when 12 becomes 72 or -2.
        if (std::isdigit(text[at])) text[at] = kSigns[random.Int(0, 11)];
        if (random.Int(0, 8) == 0) text[at] = kSigns[random.Int(0, std::ssize(kSigns))];
      }
      return text;
  }
}

// Late, doubled, damaged and foreign messages, from both players and from somebody without a seat.
TEST_F(Tables, NonsenseSpoilsNoGame) {
  // This generator runs on through all games, so a failing seed can't be replayed alone: the games
  // before it have to run as well.
  engine::Random random(7);
  for (uint32_t seed = 0; seed < 60; ++seed) {
    // Ten kinds and sixty seeds give six games of each kind. Seed 23, for example, plays
    // kKinds[3].
    const Kind& kind = kKinds[seed % std::size(kKinds)];
    SCOPED_TRACE(testing::Message() << NameOf(kind) << ", seed " << seed);
    server::Chance().Seed(seed);
    clients_.clear();
    for (int i = 0; i < 2; ++i) NewClient(seed * 2 + i).Join(SeatFor(GameMode::OneVsOne, kind));
    TableClient& stranger = NewClient();
    auto hasEnded = [&] { return clients_[0]->result && clients_[1]->result; };
    // The limit ends the loop if the game hangs, and the assertion below then reports it.
    for (int i = 0; i < 20'000 && !hasEnded(); ++i) {
      clock_.Pass(random.Float(0, 2));
      const auto& texts = clients_[random.Int(0, 2)]->sent;
      std::string text = Damaged(texts[random.Int(0, std::ssize(texts))], random);
      // These would take a player out of the game or ask for another seat, which is no nonsense
      // when it comes from the player's own line. Only the stranger may say them. The damaged text
      // is what counts, since that is what is sent.
      bool isOnPurpose = text.find("\"QG\"") != text.npos || text.find("\"GC\"") != text.npos ||
                         text.find("\"RJ\"") != text.npos;
      if (random.Int(0, 2) == 0)
        stranger.SayText(text);
      else if (!isOnPurpose)
        clients_[random.Int(0, 2)]->SayText(text);
    }
    ASSERT_TRUE(hasEnded()) << "it stands still";
    EXPECT_EQ(clients_[0]->result->ranks, clients_[1]->result->ranks);
    if (HasFailure()) return;
  }
}

// Anybody says anything, in every kind of room and between them; afterwards others still can play.
TEST_F(Tables, NonsenseStopsNoServer) {
  server::Chance().Seed(15);
  engine::Random random(11);
  std::vector<std::string> texts = {
      R"({"RH":"ga","PU":"AS","PY":{"RI":"1234560"}})",
      R"({"RH":"ga","PU":"RS"})",
      R"({"RH":"ga","PU":"EM","PY":{"AI":-1,"EM":3}})",
      R"({"RH":"ga","PU":"CH","SQ":2})",
      R"({"RH":"ga","PU":"SG","SQ":2})",
      R"({"RH":"ga","PU":"PS","SQ":2,"PY":{"IN":9}})",
      R"({"RH":"ga","PU":"GM","SQ":2,"PY":{"R":1,"G":"1","A":true}})",
      R"({"RH":"ga","PU":"GC","SQ":2,"PY":{"IN":0}})",
      R"({"RH":"ga","PU":"AB","SQ":2,"PY":{"IN":2}})",
      R"({"RH":"ga","PU":"BR","SQ":2,"PY":{"IN":2,"AC":true}})",
      R"({"RH":"ga","PU":"GI","SQ":2,"PY":{"TY":"club-game-invite"}})"};
  for (int i = 0; i < 8; ++i) NewClient(i);
  for (int i = 0; i < 20'000; ++i) {
    clock_.Pass(random.Float(0, 1));
    TableClient& client = *clients_[random.Int(0, 8)];
    if (random.Int(0, 100) == 0) {
      const Kind& kind = kKinds[random.Int(0, std::ssize(kKinds))];
      wire::RoomJoin wanted = SeatFor(static_cast<GameMode>(random.Int(1, 5)), kind);
      if (random.Int(0, 3) == 0) wanted.matchType = wire::MatchType::Tournament;
      client.Join(wanted);
    }
    const auto& sent = clients_[random.Int(0, 8)]->sent;
    // The check for an empty list comes first, because below an index is drawn from it.
    bool isOwn = sent.empty() || random.Int(0, 3) == 0;
    client.SayText(Damaged(
        isOwn ? texts[random.Int(0, std::ssize(texts))] : sent[random.Int(0, std::ssize(sent))],
        random));
    if (random.Int(0, 50) == 0) client.Disconnect();
    if (random.Int(0, 20) == 0) client.Return();
  }
  // The same server goes on with fresh clients. NewClient would call them "device 0" and "device
  // 1" again, like two of those who have just talked nonsense, so they are made here under names
  // of their own.
  clients_.clear();
  for (int i = 0; i < 2; ++i) {
    clients_.push_back(
        std::make_unique<TableClient>(server_, clock_, "new " + std::to_string(i), i));
    clients_[i]->Join(SeatFor(GameMode::OneVsOne));
  }
  EXPECT_TRUE(PlayToTheEnd());
}

}  // namespace
}  // namespace tests
