#pragma once

#include <string>

#include "engine/image.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/simple_scroll_view.h"
#include "foundation/widgets/button_toggler.h"

namespace game {

struct CountryScrollData : BaseScrollData {
  std::string countryCode, countryName;
  static inline std::string activeCountry;  // the ticked one
};

// A country to choose from. A tap raises "country-toggle" with its code.
class CountryScrollItem : public BaseScrollItem {
 public:
  void SetInfo(const ScrollEntry& data) override;
  void UpdateToggle(const std::string& newCountrySelected);
  void OnPressed();

 private:
  Ref<Label> countryName;
  Ref<Image> flag;
  Ref<Object> tick;
  std::string countryCode_;

 public:
  static constexpr auto scene =
      Scene(Needs<&CountryScrollItem::countryName>, Needs<&CountryScrollItem::flag>,
            Needs<&CountryScrollItem::tick>, Tap<&CountryScrollItem::OnPressed>);
};

// Lets players choose their own country, or that of a club. It raises "country-updated" with the
// code.
class ChooseCountryModal : public BaseModal {
 public:
  void Initialize(bool calledFromClubPage);
  void SaveCountryChange();

  void OnCreated() override;

 private:
  void CountryToggled(const std::string& code);

  Ref<SimpleScrollView> list;
  Ref<Image> flag;  // of the ticked one
  Ref<ButtonToggler> saveBtn;
  std::string selectedCountry_;  // when it opened
  std::string tempCountry_;
  bool calledFromClubPage_ = false;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ChooseCountryModal::list>, Needs<&ChooseCountryModal::flag>,
            Needs<&ChooseCountryModal::saveBtn>, Tap<&ChooseCountryModal::SaveCountryChange>);
};

}  // namespace game
