#pragma once

#include "engine/binding.h"
#include "engine/button.h"
#include "foundation/awaited.h"
#include "foundation/event_data.h"
#include "services/interstitial_ads_listener.h"

namespace game {

using namespace engine;

// Offers a free undo for watching an advertisement, once at a table.
class GameUndoAdHandler : public InterstitialAdsListener {
 public:
  void OnClickAdBtn();
  void OnInterstitialAdLoaded(const EventData* data) override;
  void OnInterstitialAdLoadFailed(const EventData* data) override;
  void OnInterstitialAdClosed(const EventData* data) override;

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  // Whether the player and the table are among those who get the offer.
  bool IsOffered() const;
  void UpdateUndoAdBtn();
  void AskForUndo();
  void OnAcked();
  void ToggleAdBtn(bool enabled);

  Ref<Button> adBtn;
  Ref<Object> offer, spinner;
  // Other screens show advertisements too; only the one asked for here earns an undo.
  enum class State { kOffered, kWatching, kWatched };
  State state_ = State::kOffered;
  Awaited answer_;

 public:
  static constexpr auto scene =
      Scene(Needs<&GameUndoAdHandler::adBtn>, Needs<&GameUndoAdHandler::offer>,
            Needs<&GameUndoAdHandler::spinner>, Tap<&GameUndoAdHandler::OnClickAdBtn>);
};

}  // namespace game
