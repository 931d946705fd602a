/*
 * Runs the whole game and its server in one process and carries their messages by hand. What the
 * phone sends comes through Network::standIn, what the server sends through Line::SendText, and
 * both wait in Send until the shared clock reaches their time. Pass runs the phone's frames and
 * moves that clock by as much, while sleeping moves the clock alone. A connection is one Line:
 * cutting it drops all that is still on its way, and a new one must join before the phone can say
 * anything else.
 */
#include "tests/days/life.h"

#include <algorithm>
#include <fstream>

#include "account/user_manager.h"
#include "economy/chests/chest_box.h"
#include "economy/purchase_manager.h"
#include "engine/crypto.h"
#include "engine/files.h"
#include "engine/phone.h"
#include "foundation/asset_manager.h"
#include "foundation/base_modal.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/network.h"
#include "start/start_game.h"
#include "table/game_manager.h"
#include "tests/robot/rich_phone.h"
#include "tests/support/game/table_taps.h"

namespace game {

// Only an unset variable gives the default: atoi turns a text that is no number into 0.
int Given(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

rules::GameConfiguration GameFor(wire::GameMode mode, wire::RoomType room, wire::GameType type) {
  return {
      .gameMode = mode, .gameType = type, .roomType = room, .roomCost = 500, .isRemoteGame = true};
}

// The player must have joined an event, since lbEventInfo is read without a check.
rules::GameConfiguration GameOfEvent() {
  const UserData& me = CurrentUser();
  return {.gameMode = me.lbEventInfo->gameMode,
          .gameType = wire::GameType::Ludo,
          .roomType = me.lbEventInfo->roomType,
          .winType = me.lbEventInfo->winType,
          .lbEventId = me.lbEventId,
          .isRemoteGame = true};
}

// The server's end of the connection.
struct Life::Line : server::Session {
  explicit Line(Life& life) : Session(life.server), life(life) {}
  void SendText(std::string_view json) override {
    // The line may be gone when this runs, so the weak pointer is asked before anything is read
    // through this. The text is copied because the view need not last that long.
    life.Send(life.lastToPhone_, [this, isOpen = std::weak_ptr(alive), text = std::string(json)] {
      wire::YRMessage head;
      if (isOpen.expired() || !life.phone || !wire::FromJson(text, head)) return;
      isJoined |= head.RouterHeader == "ja";
      // Comes after isJoined is set, as the other phone must join too before it can send. Its
      // beats stay unanswered.
      if (isElsewhere) return;
      if (head.RouterHeader == "hb") return OnBeat();
      life.heard.insert(head.PayloadURI);
      Network::Data(head, text);
      if (life.echoes) Network::Data(head, text);
    });
  }
  void OnBeat() {
    // The exchange uses up the wish, so only this line goes deaf and the next one hears again.
    isDeaf |= std::exchange(life.diesAtNews, false);
    life.Send(life.lastToServer_, [this, isOpen = std::weak_ptr(alive)] {
      if (!isOpen.expired() && !isDeaf) OnBeatAnswered();
    });
  }
  void Close() override {}

  Life& life;
  bool isElsewhere = false;  // on a phone that shows nothing
  bool isDeaf = false;
  bool isJoined = false;  // until then a phone says nothing else
  // Holds nothing of use: it dies with the line, and the weak pointers in waiting messages then
  // expire.
  const std::shared_ptr<char> alive = std::make_shared<char>();
};

// The key is kept for the whole process: the first Life has it made and reads it back, later ones
// write it to their new folder before ServerKey looks there. Runs while the server member is being
// built, so data must be declared before server.
std::string Life::ServerFolder() const {
  static std::string key;
  std::string folder = data.Folder() + "/server", file = folder + "/key.pem";
  if (!key.empty()) files::Write(file, key);
  server::ServerKey known(file);
  key = files::Read(file).value_or("");
  return folder;
}

Life::Life() {
  server.hasOffers = true;
  Network::standIn = [this](std::string_view json) {
    // Without a line the message is lost, as on a real phone that is offline. Before the server's
    // "ja" only the "jo" that asks for it passes.
    if (!line_ || (!line_->isJoined && json.find("\"RH\":\"jo\"") == json.npos)) return;
    Send(lastToServer_,
         [this, isOpen = std::weak_ptr(line_->alive), frame = engine::crypto::ToBase64(json)] {
           // By now line_ can be a newer connection; the weak pointer makes sure that it is still
           // the one the message was sent on.
           if (!isOpen.expired() && !line_->isDeaf) server.Receive(*line_, frame);
         });
  };
}

Life::~Life() {
  // The line must leave the server while both exist, and standIn holds this, so it can't outlive
  // the Life.
  CloseGame();
  Network::standIn = nullptr;
}

void Life::Send(double& last, std::function<void()> arrive) {
  // Nothing overtakes: if one message is due at 10.03 and delay then drops to 0, another sent at
  // 10.01 is also due at 10.03.
  last = std::max(last, clock.Now() + delay);
  clock.After(last - clock.Now(), std::move(arrive));
}

void Life::Connect() {
  CutLine();
  line_ = std::make_unique<Line>(*this);
  server.Add(*line_);
}

void Life::CutLine() {
  // The server keeps a reference to the line, so it has to forget it before the line is destroyed.
  if (line_) server.Remove(*line_);
  line_.reset();
}

void Life::OpenGame() {
  Connect();
  phone = std::make_unique<tests::Harness>();
  // The new phone counts its time from the start again.
  frames_ = 0;
  phone->frame = 0.05f;
  auto fake = std::make_unique<tests::FakeStore>();
  // Taken before the move; it points into the phone and is good only until that is closed.
  store = fake.get();
  phone->world.phone->store = std::move(fake);
  phone->world.phone->ads = std::make_unique<tests::Cinema>();
  // Another server may run on this machine.
  phone->world.phone->http = std::make_unique<tests::FakeHttp>();
  SetPhoneClock();
  StartGame(phone->world);
  LogIn();
  // There is no web here, but events wait for it.
  The<AssetManager>().initialized = true;
}

void Life::LogIn() {
  // A guest whose game still runs is led back to it.
  auto isLoggedIn = [] {
    auto* users = UserManager::Instance();
    return users && users->GetUser();
  };
  // Waits for either, because a player who is led back never sees the login buttons.
  PassUntil([&] { return phone->IsShown("guest") || isLoggedIn(); });
  Pass(0.5);
  if (!fbid.empty()) {
    YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
    YRPlayerPrefs::SetString(Prefs::Fbid, fbid);
  }
  if (!isLoggedIn()) phone->Tap(fbid.empty() ? "guest" : "fbLoginNode");
  PassUntil([&] { return IsInLobby() || phone->world.ActiveScene() == "GameScene"; });
}

void Life::CloseGame() {
  phone.reset();
  CutLine();
}

bool Life::IsInLobby() {
  return The<UserManager>().GetUser() && phone->world.ActiveScene() == "HomeScene";
}

void Life::SetPhoneClock() {
  // The phone adds its own running time to utc, so that is taken off here. With 20 s run and
  // phoneIsAhead at 3600, utc is the true time plus 3,580 s, in milliseconds.
  phone->utc = static_cast<int64_t>((clock.UnixTime() + phoneIsAhead) * 1000) -
               static_cast<int64_t>(phone->world.Now() * 1000);
}

void Life::Pass(double seconds) {
  // Whole frames only, so it can end up to a frame late: with frames of 2 s, Pass(3) takes 4.
  for (double end = clock.Now() + seconds; clock.Now() < end;) {
    phone->Run();
    // Taps take frames, too.
    double now = phone->world.Now();
    // If a tap took the phone from 7.00 to 7.10 and this frame to 7.15, the clock moves by 0.15.
    clock.Pass(now - std::exchange(frames_, now));
  }
}

void Life::PassUntil(const std::function<bool()>& holds, double atMost) {
  for (double end = clock.Now() + atMost; !holds(); Pass(0.05)) {
    // A failure ends only this function. The caller goes on unless it asks for HasFatalFailure.
    ASSERT_LT(clock.Now(), end) << "still waiting: " << testing::PrintToString(phone->Texts());
  }
}

void Life::StayOpen(double seconds) {
  // Twelve hours take 21,600 frames this way instead of 864,000.
  phone->frame = 2;
  Pass(seconds);
  phone->frame = 0.05f;
}

void Life::AwaitMessages() {
  // An answer sent on arrival moves one of the two times on, so this waits for answers as well.
  PassUntil([this] { return clock.Now() > std::max(lastToServer_, lastToPhone_); });
}

void Life::MendLine() {
  // The line comes first, or the request to join would be lost.
  Connect();
  Network::JoinRouter();
}

void Life::FallAsleep() {
  phone->world.paused.Raise(true);
  CutLine();
}

void Life::WakeUp() {
  // Set before the game resumes, since the clock went on without any frames.
  SetPhoneClock();
  phone->world.paused.Raise(false);
  MendLine();
}

void Life::Sleep(double seconds) {
  FallAsleep();
  clock.Pass(seconds);
  WakeUp();
}

void Life::PlayElsewhere(const std::function<void()>& send) {
  FallAsleep();
  Connect();
  line_->isElsewhere = true;
  Network::JoinRouter();
  // Time for the join to be answered; until then standIn would drop what send() says.
  clock.Pass(1);
  send();
  clock.Pass(10);
  CutLine();
  WakeUp();
}

void Life::UsePhone(const std::string& name) {
  // The name must not be "server", whose folder lies in the same place.
  setenv("PAWNHALL_DATA", (data.Folder() + "/" + name).c_str(), 1);
}

Object* Life::TopDialog() {
  std::vector<BaseModal*> open;
  for (Object* root : phone->world.Roots()) root->CollectInChildren(open);
  auto top = std::ranges::find_if(
      open, [](BaseModal* dialog) { return The<ModalManager>().IsTopModal(*dialog); });
  return top == open.end() ? nullptr : &(*top)->Owner();
}

namespace {

// Several chests can wait: one is named with what was in it, as soon as all of that lies there.
std::string NameOf(Object& dialog) {
  if (!dialog.Get<ChestBox>()) return dialog.name;
  Object& cards = *dialog.FindDeep("allCardCollected");
  // An empty name tells CloseDialogs to wait until the cards are out.
  if (!cards.IsActive()) return "";
  std::vector<Label*> texts;
  cards.CollectInChildren(texts);
  std::string name = dialog.name;
  for (Label* text : texts) name += " " + text->GetText();
  return name;
}

}  // namespace

std::vector<std::string> Life::CloseDialogs() {
  auto& dialogs = The<ModalManager>();
  std::vector<std::string> seen;
  std::string last;
  // At most 60 rounds of 1.5 s. While there is a chest, two rounds tap and the third goes back.
  for (int i = 0; i < 60 && dialogs.IsModalOpen(); ++i) {
    if (Object* top = TopDialog()) {
      std::string name = NameOf(*top);
      if (!name.empty() && name != last) seen.push_back(name);
      // A dialog that stays for several rounds is listed once. The empty name counts here too, so
      // a second chest with the same cards is listed again.
      last = name;
    }
    // A chest is tapped through before it can be left.
    phone->world.Find<ChestBox>() && i % 3 != 2 ? phone->TapAt({0, 0}) : phone->Back();
    Pass(1.5);
  }
  EXPECT_FALSE(dialogs.IsModalOpen()) << testing::PrintToString(seen);
  if (dialogs.IsModalOpen()) KeepPicture("dialog");
  return seen;
}

void Life::KeepPicture(const std::string& name) {
  if (const char* folder = std::getenv("PICTURES"))
    phone->SavePicture(std::string(folder) + "/" + name + ".png");
}

void Life::PlayGame(const rules::GameConfiguration& game, bool taps) {
  The<GameManager>().Init(game);
  FinishGame(taps);
}

void Life::FinishGame(bool taps) {
  auto& games = The<GameManager>();
  phone->frame = 0.1f;
  for (double end = clock.Now() + 2 * kHour; games.gameState != rules::GameState::Over;) {
    ASSERT_LT(clock.Now(), end) << testing::PrintToString(phone->Texts());
    Pass(0.5);
    if (taps && games.gameState == rules::GameState::Active) tests::TapTable(*phone);
  }
  // Leaves time for the result before going back to the lobby.
  Pass(8);
  phone->frame = 0.05f;
  games.MoveToLobby();
  PassUntil([&] { return IsInLobby(); });
}

void Life::Pay(const std::string& product) {
  auto& purchases = The<PurchaseManager>();
  purchases.InitializePurchasing();
  // The fake store answers only when told to, so the game's request is granted here.
  if (!purchases.IsInitialized()) store->initializing.back().answer(true);
  Pass(0.1);
  store->products = {{.id = product, .available = true}};
  std::string token = "token" + std::to_string(++purchases_);
  // Stands in for the store's own record of sales, and is on disk before the game hears of the
  // purchase. Tokens count up, token1, token2, so no two purchases of a Life look alike.
  std::ofstream(server.folder + "/sold.txt", std::ios::app) << token << ' ' << product << '\n';
  engine::Purchase paid{.productId = product, .transactionId = "T" + token, .token = token};
  store->unconfirmed.push_back(paid);
  store->Raise(store->purchased, paid);
}

void Life::Buy(const std::string& product) {
  Pay(product);
  // The purchase stays in this list until the game confirms it.
  PassUntil([&] { return store->unconfirmed.empty(); });
  Pass(3);
}

}  // namespace game
