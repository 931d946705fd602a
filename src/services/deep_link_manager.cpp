/*
 * Hands the start of link handling to the current world's phone.
 */
#include "services/deep_link_manager.h"

#include "engine/phone.h"
#include "engine/phone/deep_links.h"

namespace game {

void DeepLinkManager::Initialize() { World::Current()->phone->deepLinks->Initialize(); }

}  // namespace game
