#pragma once

#include "foundation/singleton.h"

namespace game {

// The one owner of the links that open the application.
class DeepLinkManager : public Singleton<DeepLinkManager> {
 public:
  void Initialize();
};

}  // namespace game
