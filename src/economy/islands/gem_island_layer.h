/*
 * Lays out a modal that pages through islands, with a panel below for buying or claiming, and a
 * paged help to go with it. Taps enter through the public methods, which the scene list at the end
 * of the class binds next to the widgets it needs. Paging and the panel each have their own index,
 * because the panel changes later than the page. The openers in modals.cpp name the scene and pass
 * no further arguments, so neither Initialize takes any.
 */
#pragma once

#include <string>
#include <vector>

#include "economy/islands/island.h"
#include "engine/button.h"
#include "foundation/instant_modal.h"
#include "foundation/paged_help.h"
#include "foundation/widgets/fillbar.h"
#include "foundation/widgets/page_indicator.h"
#include "foundation/widgets/swipe_detector.h"
#include "wire/economy/gem_island.h"

namespace game {

// The islands, one on each page. Below stands what the next one costs, or the tub that all owned
// ones fill with gems.
class GemIslandLayer : public InstantModal {
 public:
  void Initialize();
  // Both arrows go through Turn and differ only in the sign of the step, so a rule about paging
  // belongs in Turn and not here.
  void ShowNextIsland() { Turn(1); }
  void ShowPrevIsland() { Turn(-1); }
  void OnBuyBtnClick();
  void OnClaim();
  void OpenInfoPopup();

  void Hide() override;
  void OnCreated() override;
  // Which islands are owned is told on demand only.
  void BeginAnew() override;

 private:
  void MakeIslands();
  void Turn(int step);
  bool IsOwned(size_t page) const;
  void WakeOwned();
  void ShowBalances();
  // --- The panel below ---
  void SwitchPanel();
  void ShowPanel();
  bool PurchaseRequirementsSatisfied();
  void UpdateGemFillCount();
  // Takes a float because the tub's fillCount is one: the level can stand between two whole gems.
  void ShowTub(float gems);
  // --- Answers ---
  void BuyTransition();
  void UpdateLayer();
  void ClaimUpdate();

  Ref<Object> islandContainer, pageIndicatorContainer, panel;
  Template islandPrefab, pageIndicatorPrefab;
  Ref<Object> prevBtn, nextBtn;
  Ref<SwipeDetector> swipeDetector;
  Ref<Object> tub, tubHalfFill, tubFullFill, claimBtnSpinner;
  Ref<Fillbar> gemFillbar;
  Ref<Object> costBoard, buyBtnSpinner, buyGlare;
  std::vector<Ref<Fillbar>> tools;  // shovels, pickaxes, miners
  std::vector<Ref<Object>> toolDone;
  Ref<Image> buyBtn, coinIcon;
  Ref<Label> buyBtnText, goldText, gemsText;
  Ref<Object> gemWallet;

  struct Offer {
    std::string name;
    wire::IslandCost cost;
  };
  std::vector<Offer> offers_;  // the cheapest first
  std::vector<Ref<Island>> islands_;
  std::vector<Ref<PageIndicator>> pageIndicators_;
  // Can differ from shownOffer_ while the panel catches up, so neither index may stand in for the
  // other.
  size_t currentCursor_ = 0;
  size_t shownOffer_ = 0;  // on the panel, which follows a little later
  float panelY_ = 0;       // where the panel rests

 public:
  // Comes after the fields because the initializer of a static constexpr member sees only what is
  // declared above it. A new widget goes above this line, and its Needs entry in here.
  static constexpr auto scene =
      Scene(Extends<InstantModal>, Needs<&GemIslandLayer::islandContainer>,
            Needs<&GemIslandLayer::pageIndicatorContainer>, Needs<&GemIslandLayer::panel>,
            Needs<&GemIslandLayer::islandPrefab>, Needs<&GemIslandLayer::pageIndicatorPrefab>,
            Needs<&GemIslandLayer::prevBtn>, Needs<&GemIslandLayer::nextBtn>,
            Needs<&GemIslandLayer::swipeDetector>, Needs<&GemIslandLayer::tub>,
            Needs<&GemIslandLayer::tubHalfFill>, Needs<&GemIslandLayer::tubFullFill>,
            Needs<&GemIslandLayer::claimBtnSpinner>, Needs<&GemIslandLayer::gemFillbar>,
            Needs<&GemIslandLayer::costBoard>, Needs<&GemIslandLayer::buyBtnSpinner>,
            Needs<&GemIslandLayer::buyGlare>, Needs<&GemIslandLayer::tools>,
            Needs<&GemIslandLayer::toolDone>, Needs<&GemIslandLayer::buyBtn>,
            Needs<&GemIslandLayer::coinIcon>, Needs<&GemIslandLayer::buyBtnText>,
            Needs<&GemIslandLayer::goldText>, Needs<&GemIslandLayer::gemsText>,
            Needs<&GemIslandLayer::gemWallet>, Tap<&GemIslandLayer::ShowNextIsland>,
            Tap<&GemIslandLayer::ShowPrevIsland>, Tap<&GemIslandLayer::OnBuyBtnClick>,
            Tap<&GemIslandLayer::OnClaim>, Tap<&GemIslandLayer::OpenInfoPopup>);
};

// Where the tools come from, and what they do.
class GemIslandInfoModal : public PagedHelp {
 public:
  void Initialize();

 private:
  Ref<Label> infoGoalCountText;

 public:
  // Only the label that PagedHelp lacks is listed, and it too must be declared first.
  static constexpr auto scene =
      Scene(Extends<PagedHelp>, Needs<&GemIslandInfoModal::infoGoalCountText>);
};

}  // namespace game
