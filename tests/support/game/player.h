#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "net/network.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"
#include "wire/account/user_payload.h"
#include "wire/json.h"

namespace game {

// What the server tells about a player who has something of everything.
inline wire::UserPayload RichPayload() {
  wire::UserPayload payload{.userId = "user-1",
                            .name = "Amina",
                            .fbid = "fb-1",
                            .coins = 12'000,
                            .gems = 340,
                            .xp = 5'000,
                            .gameCode = "AMINA1",
                            .dbTimeLeft = 600,
                            .availableBets = {100, 500, 2000},
                            .spins = {"fb-2:7", "fb-3:8"},
                            .vaultLevel = 2,
                            .vaultCoins = 800,
                            .avatarId = "avatar_3",
                            .countrCode = "NL",
                            .magicChest = 1,
                            .cards = 2,
                            .adNum = 1,
                            .adRewardTimeLeft = 3600};
  payload.gameStat = wire::GameStat{.killCount = 40, .goalCount = 60, .gamesPlayed = 30};
  payload.chestData = wire::ChestData{
      .ChestKillMeter = 3, .ChestKillMaxCap = 10, .ChestGoalMeter = 4, .ChestGoalMaxCap = 12};
  payload.diceSettings = {{"1:1", "ice"}};
  payload.dices = {{"ice", wire::DiceData{.count = 3, .level = 2}}};
  payload.diceData = {{"dice_1", 0}};
  payload.craftDices = {"craft_1"};
  payload.specialDices = {"special_1"};
  payload.gameBuddy = {{"fb-9", "user-9:Bram:avatar_4"}};
  payload.userClubData = wire::UserClubData{.clubCode = "CLUB1",
                                            .designation = wire::ClubMemDesignation::MEMBER,
                                            .clubPoints = 50,
                                            .ClubName = "Rooks",
                                            .LeagueTimeLeft = 7200,
                                            .clubLeague = wire::ClubLeague::Silver1,
                                            .LBRefreshTime = 60};
  payload.ClubCreationCost = 100;
  payload.ClubReqTimer = 28'800;
  payload.experimentData = {{"MRT", 1}, {"IBA", 1}, {"PGE", 1}};
  payload.multiAdsControl = {{"IBAC", true}, {"PGAC", true}, {"FUAC", true}, {"GRAC", true}};
  payload.gemIslandFillRate = 0.5f;
  payload.gemIslandFillCount = 20;
  payload.maxGemMiningCap = 100;
  payload.killBoosterLeft = 5;
  payload.magicRolls = {"fb-2:1"};
  payload.lbEventId = "event-1";
  payload.lbEventInfo = wire::LbEvent{.gameMode = wire::GameMode::OneVsOne, .roomCost = 500};
  payload.lbEventInfo->time = wire::LbTime{.playDuration = 1800, .maxDuration = 3600};
  payload.activeSpecialEvents = {{"cannon", {"cannon-1", "cannon-2"}}};
  payload.specialEventData = {{"cannon-1", wire::SpecialEventUserData{.primaryAmmo = 5}}};
  payload.leagueEnabled = true;
  payload.undoNotUsed = true;
  return payload;
}

// A lobby with a player who is logged in, and a server that this test plays.
//
//   player.gems = 5;
//   Answer("USA", wire::UseSpinAck{.gems = 20});
//   EXPECT_EQ(player.gems, 20);
//   EXPECT_EQ(Raised(), "hud-update, spin-count-update");   // those that Hear named before
//   EXPECT_EQ(Sent<wire::CollectMultipleDiceReward>("CMDR").Type, 1);
class LoggedIn : public testing::Test {
 protected:
  explicit LoggedIn(const wire::UserPayload& payload = RichPayload()) {
    Network::standIn = [this](std::string_view json) { sent.emplace_back(json); };
    for (const char* name : {"HomeScene", "GameScene"}) {
      game.world.DefineScene(name, [](World& world) { world.AddRoot("Layer").tag = "ModalLayer"; });
    }
    game.LoadScene("HomeScene");
    LogIn(payload);
  }
  ~LoggedIn() override { Network::standIn = nullptr; }

  void LogIn(const wire::UserPayload& payload) {
    users.userData = std::make_unique<UserData>(payload);
    users.userGetDone = true;
  }
  UserData& Me() { return *users.userData; }

  // --- The server ---
  template <class Payload>
  void Answer(std::string_view code, const Payload& payload) {
    if constexpr (requires { payload.Payload; }) {
      users.OnMessage(code, wire::ToJson(payload));
    } else {
      wire::Message<Payload> message;
      message.RouterHeader = "us";
      message.PayloadURI = code;
      message.Payload = payload;
      users.OnMessage(code, wire::ToJson(message));
    }
  }
  // The payload codes of all messages that the game has sent, in order: "CPR, CMDR".
  std::string SentCodes() {
    std::string codes;
    for (const std::string& json : sent) {
      wire::YRMessage message;
      wire::FromJson(json, message);
      codes += (codes.empty() ? "" : ", ") + message.PayloadURI;
    }
    return codes;
  }
  // The payload of the last message with this code.
  template <class Payload>
  Payload Sent(std::string_view code) {
    for (size_t i = sent.size(); i-- > 0;) {
      wire::Message<Payload> message;
      if (!wire::FromJson(sent[i], message) || message.PayloadURI != code) continue;
      if constexpr (wire::Record<Payload>) {
        return message.Payload ? *message.Payload : Payload();
      } else {
        return message.Payload;
      }
    }
    ADD_FAILURE() << "no " << code << " was sent";
    return {};
  }

  // --- The bus ---
  // From here on Raised tells about these events. A listener reads what they carry.
  void Hear(std::initializer_list<const char*> events) {
    for (const char* event : events) Listen(event, [](const EventData*) {});
  }
  void Listen(const char* event, std::function<void(const EventData*)> listener) {
    ears_.push_back(std::make_unique<Ear>(event, std::move(listener), raised_));
  }
  // The events since the last call, in order, separated by ", ".
  std::string Raised() { return std::exchange(raised_, {}); }

  // --- Popups ---
  int Waiting(WaitlistType type) { return WaitlistManager::Instance()->GetCountByType(type); }

  tests::Harness game;
  tests::FakePhone phone{game.world};
  UserManager& users = *UserManager::Instance();
  std::vector<std::string> sent;

 private:
  struct Ear : engine::Target {
    Ear(const char* event, std::function<void(const EventData*)> listener, std::string& raised)
        : event(event), listener(std::move(listener)), raised(raised) {
      EventManager::Instance()->StartListening(event, this, &Ear::OnEvent);
    }
    void OnEvent(const EventData* data) {
      raised += (raised.empty() ? "" : ", ") + event;
      listener(data);
    }
    std::string event;
    std::function<void(const EventData*)> listener;
    std::string& raised;
  };
  std::string raised_;
  std::vector<std::unique_ptr<Ear>> ears_;
};

}  // namespace game
