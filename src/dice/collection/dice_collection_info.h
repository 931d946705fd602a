#pragma once

#include "engine/label.h"
#include "foundation/paged_help.h"

namespace game {

// Explains the collection: where faces come from, what dice can be made, and how to give faces
// away.
class DiceCollectionInfo : public PagedHelp {
 public:
  // From 1. The last page stands alone when it is asked for.
  void Initialize(int page);

 private:
  Ref<Label> killCount;  // for the next chest of faces

 public:
  static constexpr auto scene = Scene(Extends<PagedHelp>, Needs<&DiceCollectionInfo::killCount>);
};

}  // namespace game
