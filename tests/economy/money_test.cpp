// What the player has is the same here and at the server, whatever they do and whatever happens to
// the line.

#include <gtest/gtest.h>

#include <array>
#include <cstring>
#include <map>
#include <optional>
#include <random>
#include <string>

#include "account/ready_dices.h"
#include "economy/modals.h"
#include "economy/payment_modal.h"
#include "economy/purchase_manager.h"
#include "engine/button.h"
#include "engine/files.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "tests/support/game/game_fixture.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/other_window.h"
#include "tests/support/relay.h"
#include "wire/economy/chest.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/purchase.h"

namespace game {
namespace {

// The other account: it comes to the server once, in the constructor of Spender, and is the one
// that Give sends faces to.
constexpr const char* kFriend = "fb-2";
// Start puts these into the phone's store and Buy picks from them.
constexpr std::array kGoods = {"coins_1", "gems_1", "magic_pick_1", "magic_chest_1", "vault_1"};

// What is on the way counts: the server has paid it.
std::map<std::string, int64_t> Owned() {
  // Amounts still to be taken are added to those taken, so 100 gold with 50 on the way counts as
  // 150 before and after it is accepted. Of spins, rolls and special dice only the number is
  // compared.
  const UserData& player = CurrentUser();
  std::map<std::string, int64_t> all = {{"gold", player.gold + player.goldToTake},
                                        {"gems", player.gems + player.gemsToTake},
                                        {"xp", player.xp},
                                        {"shovels", player.shovels},
                                        {"pickaxes", player.pickaxes},
                                        {"miners", player.miners},
                                        {"spins", player.spins.size()},
                                        {"rolls", player.magicRolls.size()},
                                        {"picks", player.cardsCount},
                                        {"magic chests", player.magicChestCount},
                                        {"boosters", player.newKillBoosterLeft},
                                        {"captures", player.chestData.ChestKillMeter},
                                        {"goals", player.chestData.ChestGoalMeter},
                                        {"vault", player.vaultCoins},
                                        {"films", player.adNum},
                                        {"special dice", player.specialDices.size()}};
  for (const auto& [dice, packed] : player.myDices) all["dice " + std::string(dice)] = packed;
  return all;
}

// A player without a plan: opens, taps, buys, gives, watches films, leaves.
class Spender {
 public:
  // The first start only makes the account, so that the server has something to write down. The
  // riches go into that file while no server runs, and the second start logs in with them.
  explicit Spender(unsigned seed) : random_(seed) {
    tests::GameServer::SetPort(line_.Port());
    Start();
    client_.reset();
    server_.End();
    MakeRich();
    server_.Start();
    // The friend goes to the server directly, not through the relay, so breaks and delays of the
    // line never touch it. The port is set back to the relay afterwards, for the player's own
    // client.
    tests::OtherWindow(server_.Port(), kFriend);
    tests::GameServer::SetPort(line_.Port());
    Start();
  }

  void Play(int steps) {
    for (int i = 0; i < steps; ++i) {
      // Of twenty steps four open a screen, twelve tap, and one each goes back, trades, leaves the
      // scene or game, and kills the server. A trade is a purchase or a gift with equal chance;
      // the game dies in one of three leavings, which is one step in sixty.
      int what = Chance(20);
      if (what < 4) {
        Open();
      } else if (what < 16) {
        Tap();
      } else if (what == 16) {
        Note("back");
        Raise("back-btn-pressed");
      } else if (what == 17) {
        Chance(2) ? Buy() : Give();
      } else if (what == 18) {
        Chance(3) ? ChangeScene() : KillGame();
      } else {
        KillServer();
      }
      // Two waits of three are shorter than 30 frames, the others reach up to 199, so the next
      // step falls both into running animations and after them.
      Live(Chance(3) ? Chance(30) : Chance(200));
      // There are buttons that log out.
      if (!The<UserManager>().GetUser()) KillGame();
    }
  }

  // What is not the same in the end, and how it came to that.
  std::string Difference() {
    // The delay goes first and the line has to stand, or what is still on its way would be counted
    // as a difference.
    line_.delay = 0;
    WaitForLine();
    if (World::Current()->ActiveScene() != "HomeScene") client_->game.LoadScene("HomeScene");
    Settle();
    // What a login would do.
    CollectDices(CurrentUser().readyBasicDices, FaceSource::Login);
    Settle();
    auto here = Owned();
    // Without the reset the wait would end at once on the login from before, and the old numbers
    // would be compared with themselves.
    The<UserManager>().userGetDone = false;
    The<UserManager>().FetchUser();
    client_->Wait([] { return The<UserManager>().userGetDone; });
    std::string difference;
    // The fetched user has replaced the old one by now, so this second count is the server's. A
    // name that was not here before counts as 0 here.
    for (const auto& [name, count] : Owned()) {
      if (here[name] == count) continue;
      difference += name + ": " + std::to_string(here[name]) + " here, " + std::to_string(count) +
                    " at the server\n";
    }
    Live(30);
    std::string steps = std::exchange(steps_, {});
    // Errors alone do not fail the round; they are told along with the steps when some amount
    // differs.
    for (const std::string& error : client_->game.TakeErrors()) steps += "error: " + error + "; ";
    return difference.empty() ? "" : difference + steps;
  }

 private:
  // Gives 0 to among - 1, so among must not be 0. The generator's row is fixed by the standard and
  // the remainder is taken by hand, so a seed gives the same numbers with every library.
  int Chance(int among) { return static_cast<int>(random_() % static_cast<unsigned>(among)); }
  void Note(const std::string& step) { steps_ += step + "; "; }

  // Enough of everything for a long time.
  void MakeRich() {
    std::string file = tests::GameServer::Folder() + "/players.json";
    std::string text = *engine::files::Read(file);
    std::string gifts;
    // Forty different entries, "1:0" to "1:39", with a comma before each but the first.
    for (int i = 0; i < 40; ++i) gifts += (i ? ",\"1:" : "\"1:") + std::to_string(i) + "\"";
    std::pair<const char*, std::string> riches[] = {{"SP", "[" + gifts + "]"},
                                                    {"MR", "[" + gifts + "]"},
                                                    {"CB", "40"},
                                                    {"MC", "40"},
                                                    {"SHO", "400"},
                                                    {"MIN", "400"},
                                                    {"PIX", "400"},
                                                    {"CKM", "400"},
                                                    {"CGM", "400"}};
    for (const auto& [key, value] : riches) {
      std::string name = "\"" + std::string(key) + "\":";
      size_t from = text.find(name);
      // Others may have the same key for something else.
      while (from != text.npos && !std::strchr("[0123456789", text[from + name.size()])) {
        from = text.find(name, from + 1);
      }
      // A key that the file does not have is passed over without a word.
      if (from == text.npos) continue;
      from += name.size();
      // A list is replaced together with its closing bracket, a number up to the comma or brace
      // behind it: in "CB":3, only the 3 becomes 40. Just the first fitting place changes, and the
      // constructor calls this before the friend has come.
      size_t end = text[from] == '[' ? text.find(']', from) + 1 : text.find_first_of(",}", from);
      text.replace(from, end - from, value);
    }
    engine::files::Write(file, text);
  }

  void Start() {
    // The old client is destroyed before the new one is made, which is how KillGame ends the
    // running game. The goods have to be in the store before purchasing is initialized.
    client_.emplace();
    client_->game.frame = 1.0f / 30;
    auto& store = client_->phone.store;
    for (const char* id : kGoods) store.products.push_back({.id = id, .available = true});
    The<PurchaseManager>().InitializePurchasing();
    store.initializing.back().answer(true);
    client_->game.Run();
    OpenEmptyLobby(client_->game);
    The<WaitlistManager>().Resume();
  }

  // About a hundred times as fast as it really is.
  void Live(int frames, useconds_t pause = 300) {
    // A frame is 1/30 of a second for the game, about 33,000 microseconds, but takes only 300 and
    // its own work here. Settle asks for 2,000 to give the server more time to answer.
    for (int i = 0; i < frames; ++i) {
      client_->game.Run();
      PlayFilms();
      usleep(pause);
    }
  }
  void WaitForLine() {
    // A player who has been logged out ends the wait too, since no login would come for them.
    client_->Wait([] {
      auto& users = The<UserManager>();
      return !users.GetUser() || (Network::IsConnected() && users.userGetDone);
    });
  }

  // --- What the player does ---

  void Open() {
    using wire::ChestType;
    // The last entry opens nothing but sends a purchase for gems or coins straight away. The
    // position is what the steps show as "open 3", and another entry changes what a seed plays.
    static constexpr void (*kScreens[])() = {
        [] { modals::OpenChestBox(ChestType::KillChest, {}, 0); },
        [] { modals::OpenChestBox(ChestType::GoalChest, {}, 0); },
        [] { modals::OpenKillChestRewardsModal(); },
        [] { modals::OpenMagicChestLayer(); },
        [] { modals::OpenMiniGame(); },
        [] { modals::OpenMagicRollLayer(); },
        [] { modals::OpenPickCardLayer(); },
        [] { modals::OpenGemIslandLayer(); },
        [] { modals::OpenVault(); },
        [] { modals::OpenRewardedAdsLayer(); },
        [] { modals::OpenQuestModal(); },
        [] { Network::Send("us", "IGP", wire::InGamePurchase{.pkgID = "token_boost_1"}); }};
    int which = Chance(std::size(kScreens));
    Note("open " + std::to_string(which));
    kScreens[which]();
  }

  void Tap() {
    Object* layer = client_->game.world.FindByTag("ModalLayer");
    if (layer->ChildCount() == 0) return;
    std::vector<Button*> buttons;
    // Only the last child is looked at, which is the modal on top. The tap goes to the button's
    // place on the screen, as a finger would, and not to the button itself.
    layer->Child(layer->ChildCount() - 1).CollectInChildren(buttons);
    if (buttons.empty()) return;
    Object& button = buttons[size_t(Chance(int(buttons.size())))]->Owner();
    Note("tap " + button.name);
    bool isLost = Chance(8) == 0;
    // The line has to be told before the tap, because the request may leave with it. One tap in
    // eight is lost like this and always followed by a cut; of the others one in twelve is.
    if (isLost) line_.Swallow();
    client_->game.TapAt(button.Position());
    if (isLost || Chance(12) == 0) Cut();
    if (Chance(20) == 0) line_.delay = Chance(3) * 10;
  }

  void Cut() {
    // Up to 59 frames pass first, so the break can come before, during or after the answer.
    Live(Chance(60));
    Note("cut");
    line_.Break();
    WaitForLine();
  }

  void KillServer() {
    Note("the server dies");
    Live(Chance(30));
    // The server gets no chance to end in order, and the game then runs for a while with nobody to
    // connect to.
    server_.Kill();
    line_.Break();
    Live(Chance(60));
    server_.Start();
    tests::GameServer::SetPort(line_.Port());
    WaitForLine();
  }

  // The phone's store tells again what it holds.
  void KillGame() {
    Note("the game dies");
    // The copy is needed because Start destroys the client together with its phone and store.
    auto held = client_->phone.store.unconfirmed;
    line_.Break();
    Start();
    auto& store = client_->phone.store;
    store.unconfirmed = held;
    for (const engine::Purchase& purchase : held) store.Raise(store.purchased, purchase);
  }

  void Buy() {
    const char* product = kGoods[size_t(Chance(int(kGoods.size())))];
    Note(std::string("buy ") + product);
    std::string token = "token" + std::to_string(++bought_);
    // The server has to know the token as sold before the game reports it. The number goes on over
    // all deaths of the game, so no token comes twice.
    tests::GameServer::Sell(product, token);
    engine::Purchase paid{.productId = product, .transactionId = token, .token = token};
    client_->phone.store.unconfirmed.push_back(paid);
    client_->phone.store.Raise(client_->phone.store.purchased, paid);
  }

  void Give() {
    const auto& dices = CurrentUser().myDices;
    auto dice = dices.begin();
    std::advance(dice, Chance(int(dices.size())));
    Note("give a face of " + std::string(dice->first));
    wire::SendDice gift;
    // The gift is sent without any screen; faces run from 1 to 6.
    gift.diceId = dice->first;
    gift.faceId = 1 + Chance(6);
    gift.snuId = kFriend;
    Network::Send("us", "SD", gift);
  }

  // Each loads at once and takes some frames. Some are left early.
  void PlayFilms() {
    auto& ads = client_->phone.ads;
    for (auto& answer : std::exchange(ads.initializing, {})) answer();
    // Counted by index, with a reference held to the film, because the handlers raised below may
    // add ads to the list or let go of this one.
    for (size_t i = 0; i < ads.made.size(); ++i) {
      engine::Ref<tests::FakeAd> film = ads.made[i];
      if (!film || film->kind == "banner") continue;
      if (film->loads > 0 && !film->isLoaded && film->shows == 0) {
        film->isLoaded = true;
        film->Raise(film->loaded);
      } else if (film->shows > 0 && film->isLoaded) {
        // This also keeps the film from being opened again in the next frame.
        film->isLoaded = false;
        film->Raise(film->opening);
        film_ = film;
        filmFrames_ = 20;
      } else if (film_ == film && filmFrames_ > 0 && --filmFrames_ == 0) {
        Note("a film ends");
        // Four films of five earn their reward, the fifth is closed without it.
        if (Chance(5)) film->Raise(film->rewardEarned);
        film->Raise(film->closed);
      }
    }
  }

  void ChangeScene() {
    Note("another scene");
    bool isHome = World::Current()->ActiveScene() == "HomeScene";
    client_->game.LoadScene(isHome ? "GameScene" : "HomeScene");
  }

  // All that waits for a tap is accepted.
  void Settle() {
    auto& modals = The<ModalManager>();
    // Ends after eight looks in a row without a modal, each about 30 ms long. A modal sets the
    // count back, as accepting one may bring the next.
    for (int quiet = 0; quiet < 8; ++quiet) {
      Live(15, 2'000);
      if (!modals.IsModalOpen()) continue;
      quiet = 0;
      if (modals.IsModalOpenByName("PaymentModal")) {
        client_->game.world.Find<PaymentModal>()->OnOkay();
      } else {
        modals.CloseTopModal();
      }
    }
  }

  std::mt19937 random_;
  // The relay needs the server's port, so the server has to stand before it. Destruction runs the
  // other way: the client goes first, then the line, then the server.
  tests::GameServer server_;
  tests::Relay line_{server_.Port()};
  std::optional<tests::OnlineClient> client_;
  engine::Ref<tests::FakeAd> film_;  // the one that runs
  int filmFrames_ = 0;
  int bought_ = 0;
  std::string steps_;
};

// ROUNDS=500 SEED=7 build/economy_test --gtest_filter=Money.* plays for a long time.
TEST(Money, IsTheSameHereAndAtTheServer) {
  auto setting = [](const char* name, int usual) {
    const char* wanted = std::getenv(name);
    return wanted ? std::atoi(wanted) : usual;
  };
  Spender player(static_cast<unsigned>(setting("SEED", 1)));
  int rounds = setting("ROUNDS", 2);
  // One player goes through all rounds. A difference does not stop the test: the fetch has brought
  // the server's numbers, so the next round starts equal again.
  for (int round = 0; round < rounds; ++round) {
    player.Play(25);
    EXPECT_EQ(player.Difference(), "") << "round " << round;
  }
}

}  // namespace
}  // namespace game
