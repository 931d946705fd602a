/*
 * Starts the badge from the tally that the last status update left in friendsActive.
 */
#include "social/online_count_handler.h"

#include "engine/component_type.h"
#include "social/friends_manager.h"

namespace game {
namespace {

const Components<OnlineCountHandler> components;

}  // namespace

void OnlineCountHandler::OnCreated() { UpdateCount(The<FriendsManager>().friendsActive); }

}  // namespace game
