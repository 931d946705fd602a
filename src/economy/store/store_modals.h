#pragma once

#include <string>
#include <vector>

#include "economy/store/buy_option.h"
#include "foundation/base_modal.h"

namespace wire {
struct BigBetInfo;
}  // namespace wire

namespace game {

// The store as a dialog, for a player who lacks something: a tab for gems, coins and boosters.
class StoreModal : public BaseModal {
 public:
  void Initialize(StoreType storeType);
  void OpenGemStore() { Initialize(StoreType::Gem); }
  void OpenGoldStore() { Initialize(StoreType::Gold); }
  void OpenBoostStore() { Initialize(StoreType::Boost); }

  void OnCreated() override;

 private:
  Ref<StoreShelf> shelf;
  Ref<Object> mainContent;
  std::vector<Ref<Object>> tabsOn, tabsOff;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&StoreModal::shelf>, Needs<&StoreModal::mainContent>,
            Needs<&StoreModal::tabsOn>, Needs<&StoreModal::tabsOff>, Tap<&StoreModal::OpenGemStore>,
            Tap<&StoreModal::OpenGoldStore>, Tap<&StoreModal::OpenBoostStore>);
};

// The smaller one: at most two packages, chosen for this player, and those of a big bet while its
// room is open.
class StoreModalNew : public BaseModal {
 public:
  void Initialize(StoreType storeType, int bigBetIndex, bool sale);
  void OpenGemStore() { Initialize(StoreType::Gem, bigBetIndex_, sale_); }
  void OpenGoldStore();
  void Close();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  void SetOptions();
  // Other bets have taken the place of the old ones.
  void OnBigBets();
  // None without a bet to play for.
  const wire::BigBetInfo* SelectedBet() const;
  // The packages that may be shown; empty for all.
  wire::List<wire::Text> Allowed() const;

  Ref<StoreShelf> shelf;
  Ref<Object> mainContent;
  std::vector<Ref<Object>> tabsOn, tabsOff;
  Ref<Label> heading;
  Ref<Object> timer, glitterContainer;
  Ref<Label> timerText;

  StoreType storeType_ = StoreType::None;
  int bigBetIndex_ = -1;
  bool sale_ = false;
  wire::Text betId_;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&StoreModalNew::shelf>, Needs<&StoreModalNew::mainContent>,
      Needs<&StoreModalNew::tabsOn>, Needs<&StoreModalNew::tabsOff>, Needs<&StoreModalNew::heading>,
      Needs<&StoreModalNew::timer>, Needs<&StoreModalNew::glitterContainer>,
      Needs<&StoreModalNew::timerText>, Tap<&StoreModalNew::OpenGemStore>,
      Tap<&StoreModalNew::OpenGoldStore>, Tap<&StoreModalNew::Close>);
};

// What a pack gives to its buyer and to the club.
class ClubOfferInfoModal : public BaseModal {
 public:
  void Initialize(int itemIndex);
  void BuyClicked();

 private:
  Ref<Label> gemCount, gemCountInfo, clanMemberCount, gemPerMember, gemPerMemberInfo, cost;
  std::string package_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubOfferInfoModal::gemCount>,
            Needs<&ClubOfferInfoModal::gemCountInfo>, Needs<&ClubOfferInfoModal::clanMemberCount>,
            Needs<&ClubOfferInfoModal::gemPerMember>, Needs<&ClubOfferInfoModal::gemPerMemberInfo>,
            Needs<&ClubOfferInfoModal::cost>, Tap<&ClubOfferInfoModal::BuyClicked>);
};

}  // namespace game
