#pragma once

#include "engine/binding.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The buttons of the lobby that open an offer, with the time that is left of it. Each goes with its
// offer.
class OfferLobby : public Component {
 public:
  void OnCreated() override;
  void OnUpdate() override;

 protected:
  void Hide() { Owner().SetActive(false); }
  // Seconds; below 0 when the offer is over, or there is none.
  virtual int64_t TimeLeft() const = 0;
  virtual void OnExpired() { Hide(); }

 private:
  void OnUserFetched();

  Ref<Label> timerText;
  int64_t shown_ = -1;

 public:
  static constexpr auto scene = Scene(Needs<&OfferLobby::timerText>);
};

class SaleLobby : public OfferLobby {
 public:
  void OnCreated() override;
  void OnClick();

 protected:
  int64_t TimeLeft() const override;

 public:
  static constexpr auto scene = Scene(Extends<OfferLobby>, Tap<&SaleLobby::OnClick>);
};

class RamadanSaleLobby : public OfferLobby {
 public:
  void OnCreated() override;
  void OnClick();

 protected:
  int64_t TimeLeft() const override;

 private:
  void HideForGood();

 public:
  static constexpr auto scene = Scene(Extends<OfferLobby>, Tap<&RamadanSaleLobby::OnClick>);
};

class NewbieOfferLobby : public OfferLobby {
 public:
  void OnClick();

 protected:
  int64_t TimeLeft() const override;
  void OnExpired() override;

 public:
  static constexpr auto scene = Scene(Extends<OfferLobby>, Tap<&NewbieOfferLobby::OnClick>);
};

}  // namespace game
