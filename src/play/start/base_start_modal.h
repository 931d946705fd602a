#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/binding.h"
#include "engine/button.h"
#include "foundation/base_modal.h"
#include "foundation/variation_set.h"
#include "play/start/bet_selector.h"
#include "play/start/game_prize.h"
#include "rules/game_configuration.h"
#include "services/ad_request.h"

namespace game {

using namespace engine;

class UserData;

// The base of the dialogs that start an online game. The player chooses a bet and a room, sees what
// can be won, and plays; after a rewarded ad the game begins with a free undo.
class BaseStartModal : public BaseModal {
 public:
  using ExtraData = std::map<std::string, std::vector<std::string>>;

  // `extraData` can tell under "SNG" how well the player and a friend play together.
  virtual void Initialize(wire::GameMode mode, const std::string& fbid, bool isTournament,
                          const ExtraData& extraData);
  // Shows what the chosen bet can win.
  virtual void UpdateWinAmount();
  // The player tapped a tab.
  virtual void VariationSelected(int index);
  void OnStartBtnClicked() { Start(false); }
  void OnStartWithAdBtnClicked() { Start(true); }

  void OnCreated() override;
  void OnDisabled() override { ad_.Forget(); }

 protected:
  // What the kinds of games differ in.
  struct Kind {
    wire::List<int32_t> UserData::*bets = nullptr;
    std::string_view event = {};  // the start of its name in the log
    bool eventNamesBet = true;
    bool needsBet = true;
  };
  explicit BaseStartModal(const Kind& kind) : kind_(kind) {}

  virtual std::vector<int64_t> GetBets() const;
  // Asked first; whoever says no has told the player why.
  virtual bool CanStart() { return true; }
  // Adds what this kind of game needs beyond bet and room.
  virtual void Complete(rules::GameConfiguration&) const {}

  rules::GameConfiguration config;
  wire::RoomType selectedRoom = wire::RoomType::Classic;
  std::string inviteFbid;
  Ref<BetSelector> betSetter;
  Ref<VariationSet> variationSet;
  Ref<Button> startBtn;

 private:
  void Start(bool withAd);
  // Hands the game over to the table.
  void Begin();
  void OpenStore();
  void ToggleStart(bool enable);
  void WatchAd();

  const Kind kind_;
  AdRequest ad_;
  Ref<GamePrize> prize;
  Ref<Button> freeUndoStartBtn;
  Ref<Object> variationHolder;
  Template ludoVariations, veskoVariations;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&BaseStartModal::betSetter>, Optional<&BaseStartModal::prize>,
            Needs<&BaseStartModal::startBtn>, Optional<&BaseStartModal::freeUndoStartBtn>,
            Optional<&BaseStartModal::variationSet>, Optional<&BaseStartModal::variationHolder>,
            Optional<&BaseStartModal::ludoVariations>, Optional<&BaseStartModal::veskoVariations>,
            Tap<&BaseStartModal::UpdateWinAmount>, Tap<&BaseStartModal::OnStartBtnClicked>,
            Tap<&BaseStartModal::OnStartWithAdBtnClicked>);
};

}  // namespace game
