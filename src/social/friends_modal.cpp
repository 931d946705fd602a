/*
 * Sets the heading, "FRIENDS" when no tag is given, and shows the one page whose index equals the
 * type.
 */
#include "social/friends_modal.h"

#include "engine/component_type.h"

namespace game {
namespace {

const Components<FriendsModal> components;

}  // namespace

void FriendsModal::InitViaType(FriendsModalType type, const std::string& headingTag) {
  heading->SetTag(headingTag.empty() ? "FRIENDS" : headingTag);
  for (int i = 0; i < int(pages.size()); ++i) pages[size_t(i)]->SetActive(i == int(type));
}

}  // namespace game
