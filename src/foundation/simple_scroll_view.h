#pragma once

#include <string>

#include "foundation/base_scroll_view.h"

namespace game {

// A short list from top to bottom. Its rows stand in the layout as children of the content, named
// "row", "row (1)", "row (2)" and so on; it shows as many as it needs.
//
//   <ScrollView>
//     <add:SimpleScrollView itemName="row"/>
//     <Box id="scrollContent"> <CountryRow name="row"/> <CountryRow name="row (1)"/> ... </Box>
//   </ScrollView>
class SimpleScrollView : public BaseScrollView {
 public:
  // A list that was never shown keeps them until then.
  void SetData(ScrollEntries data);
  // 1 when the entry comes after the shown ones, 0 when it comes before them, otherwise -1.
  int GetMyCardPos(int cardIndex) const;

  void OnCreated() override;

 protected:
  float PointOf(int entry) const override {
    return -itemHeight * (static_cast<float>(entry) + 0.5f);
  }

 private:
  BaseScrollItem* FindRow(int index) const;

  std::string itemName;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseScrollView>, Setting<&SimpleScrollView::itemName>);
};

}  // namespace game
