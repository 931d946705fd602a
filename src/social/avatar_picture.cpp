/*
 * Puts a picture for an avatar id on the owner's Image. SetAvatarId prefers a web address given
 * with the id, then the game's own picture of that id, then the social network's. What
 * PictureStore lacks is fetched, and the answer comes back through OnFetched; wanted_ holds the
 * key awaited, so that late answers for an earlier avatar are dropped.
 */
#include "social/avatar_picture.h"

#include "engine/address.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "social/picture_store.h"

namespace game {
namespace {

const Components<AvatarPicture> components;

Sprite OwnPicture(const std::string& avatarId) {
  std::string picture = "Sprites/avatars/" + avatarId;
  // The id becomes part of a file path, so the name is checked before the file is looked for.
  bool isThere = resources::IsSafeName(avatarId) && !resources::FindFile(picture).empty();
  return isThere ? FindSprite(picture) : Sprite();
}

bool IsWebAddress(const std::string& address) {
  return address.starts_with("https://") || address.starts_with("http://");
}

// The token belongs to the application, so it never travels in the clear.
std::string AddressAtNetwork(const std::string& avatarId) {
  std::string network = settings::Get("social_graph_address");
  if (!network.starts_with("https://")) return {};
  std::string token = settings::Get("social_app_token");
  return network + PercentEncode(avatarId) + "/picture?type=large" +
         (token.empty() ? "" : "&access_token=" + PercentEncode(token));
}

}  // namespace

void AvatarPicture::SetAvatarId(const std::string& avatarId, const std::string& profilePicURL) {
  avatarId_ = avatarId;
  wanted_.clear();
  Sprite own = OwnPicture(avatarId);
  Show(own);
  if (avatarId.empty()) return;
  if (IsWebAddress(profilePicURL) && ShowFrom(profilePicURL, profilePicURL)) return;
  if (!own) ShowFrom(avatarId, AddressAtNetwork(avatarId));
}

bool AvatarPicture::ShowFrom(const std::string& key, const std::string& address) {
  if (address.empty()) return false;
  // Set before Fetch, so an answer that comes from within Fetch is recognised.
  wanted_ = key;
  auto& store = The<PictureStore>();
  if (Sprite picture = store.Find(key)) {
    Show(picture);
  } else {
    store.Fetch(key, address, *this);
  }
  return true;
}

// Without a picture at its address, there may be one by the id.
void AvatarPicture::OnFetched(const std::string& key, const Sprite& picture) {
  if (key != wanted_) return;
  if (picture) return Show(picture);
  // The second try goes without the web address. Its key is the id itself, so if that fails too,
  // this condition ends the search.
  if (key != avatarId_) SetAvatarId(std::string(avatarId_));
}

void AvatarPicture::SetDefaultAvatar() {
  wanted_.clear();
  Show({});
}

void AvatarPicture::Show(const Sprite& picture) {
  if (!image) image = Owner().Get<Image>();
  if (image) image->SetOverrideSprite(picture);
  hasPicture_ = bool(picture);
}

}  // namespace game
