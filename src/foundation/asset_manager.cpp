/*
 * Fetches named asset bundles through a Bundles object and hands them to completions. Initialize
 * has to succeed first; it then fetches the common bundles ahead. Get numbers each request and
 * parks its completion in waiting_ until the answer comes, and keeps the bundle in held_, whereas
 * Load keeps nothing here. GiveUp ends all of this at once, for a reload as well as before a new
 * start.
 */
#include "foundation/asset_manager.h"

#include <utility>

#include "engine/bundle.h"
#include "engine/bundles.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "foundation/device_manager.h"
#include "foundation/server_address.h"
#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<AssetManager>;

namespace {

constexpr char kDiceFaces[] = "dice_faces";
constexpr char kPublicKey[] = "crypto_keys";
constexpr char kClubBadges[] = "club_badges";
constexpr char kChests[] = "chests";
constexpr char kGemIslands[] = "gemislands";
constexpr char kVaultAnimation[] = "vault_animation";

// Ids come from the server and from other players. One that can't be part of a name gives a name
// that no bundle has.
std::string NameOf(const std::string& before, const std::string& id,
                   const std::string& after = {}) {
  // With the id 7, DiceName gives dice7 and PrefabsName gives
  // special_event_7/special_event_prefabs.
  return resources::IsSafeName(id) ? before + id + after : "";
}
std::string DiceName(const std::string& id) { return NameOf("dice", id); }
std::string PrefabsName(const std::string& id) {
  return NameOf("special_event_", id, "/special_event_prefabs");
}
std::string MaterialsName(const std::string& id) {
  return NameOf("special_event_", id, "/special_event_material");
}

// Read on each Initialize, so a change of the game type or the setting takes effect only then.
// Without a setting, the local bundles are used.
std::string Server() {
  bool isLudo = The<DeviceManager>().gameType == wire::GameType::Ludo;
  std::string server = settings::Get(isLudo ? "bundles_ludo" : "bundles_vesko");
  return server.empty() ? ServerAddress::LocalBundles() : server;
}

}  // namespace

AssetManager::AssetManager() = default;
AssetManager::~AssetManager() = default;

void AssetManager::Initialize() {
  GiveUp();
  abm_ = std::make_unique<Bundles>(*this, Server());
  abm_->Initialize({*abm_, [this](bool success) { OnAssetBundleManagerInitialized(success); }});
}

void AssetManager::OnAssetBundleManagerInitialized(bool success) {
  // Set before the loads below, because Get and Load do nothing while it is false.
  initialized = success;
  if (!success) return;
  LoadDiceFaces();
  LoadChests();
  LoadClubBadges();
  LoadVaultAnim();
  LoadPublicKey();
}

// Leaves the manager uninitialized: nothing can be fetched until Initialize has succeeded again.
void AssetManager::Reload() { GiveUp(); }

void AssetManager::GiveUp() {
  initialized = false;
  abm_.reset();
  held_.clear();
  // The map is emptied before the first call, so a completion that reaches back into this class
  // can't change what the loop walks over. Completions have to cope with a null bundle.
  for (const auto& [request, completion] : std::exchange(waiting_, {})) completion(nullptr);
}

void AssetManager::Get(const std::string& name, Completion completion) {
  // While the manager isn't ready, the completion is dropped without a call, unlike those that
  // GiveUp answers with null.
  if (!initialized || !abm_) return;
  // Two requests for the same name get separate numbers. The count goes on after GiveUp, so a late
  // answer can't match a newer request.
  int request = ++lastRequest_;
  waiting_[request] = std::move(completion);
  abm_->Get(name, {*abm_, [this, name, request](const BundlePointer& bundle) {
                     if (bundle) held_[name] = bundle;
                     // Taken out before it is called, so each completion runs at most once, and
                     // not again if GiveUp has answered it.
                     if (auto asked = waiting_.extract(request)) asked.mapped()(bundle);
                   }});
}

void AssetManager::Load(const std::string& name) {
  // Only its place on the disk remains, unless somebody else holds it.
  if (initialized && abm_) abm_->Get(name, {*abm_, [](const BundlePointer&) {}});
}

void AssetManager::GetDiceFaces(Completion completion) { Get(kDiceFaces, std::move(completion)); }
void AssetManager::GetPublicKey(Completion completion) { Get(kPublicKey, std::move(completion)); }
void AssetManager::GetClubBadges(Completion completion) { Get(kClubBadges, std::move(completion)); }
void AssetManager::GetChest(Completion completion) { Get(kChests, std::move(completion)); }
void AssetManager::GetGemIslands(Completion completion) { Get(kGemIslands, std::move(completion)); }
void AssetManager::GetVaultAnim(Completion completion) {
  Get(kVaultAnimation, std::move(completion));
}
void AssetManager::GetDice(const std::string& diceId, Completion completion) {
  Get(DiceName(diceId), std::move(completion));
}
void AssetManager::GetGift(const std::string& giftBundleName, Completion completion) {
  if (!giftBundleName.empty()) Get(NameOf("", giftBundleName), std::move(completion));
}
void AssetManager::GetSpecialEventPrefabs(const std::string& bundleID, Completion completion) {
  if (!bundleID.empty()) Get(PrefabsName(bundleID), std::move(completion));
}
void AssetManager::GetSpecialEventMaterials(const std::string& bundleID, Completion completion) {
  if (!bundleID.empty()) Get(MaterialsName(bundleID), std::move(completion));
}

Sprite AssetManager::FindDiceFace(const std::string& diceId) const {
  // Looks only at what is held and starts no fetch, so the sprite is empty until the dice faces
  // have arrived. For the id 7 it looks for dice7_face.
  auto faces = held_.find(kDiceFaces);
  return faces == held_.end() ? Sprite() : faces->second->FindSprite("dice" + diceId + "_face");
}

// It stays loaded, because screens want its pictures at once.
void AssetManager::LoadDiceFaces() {
  // Goes through Get rather than Load, since only Get fills held_, where FindDiceFace looks.
  GetDiceFaces({*this, [](const BundlePointer&) {}});
}
// These only fetch ahead; a later Get for the same name asks abm_ again and then holds the bundle.
void AssetManager::LoadPublicKey() { Load(kPublicKey); }
void AssetManager::LoadClubBadges() { Load(kClubBadges); }
void AssetManager::LoadChests() { Load(kChests); }
void AssetManager::LoadVaultAnim() { Load(kVaultAnimation); }
void AssetManager::LoadDice(const std::string& diceId) { Load(DiceName(diceId)); }
void AssetManager::LoadGift(const std::string& giftBundleName) { Load(NameOf("", giftBundleName)); }
void AssetManager::LoadSpecialEventPrefabs(const std::string& bundleID) {
  Load(PrefabsName(bundleID));
}
void AssetManager::LoadSpecialEventMaterials(const std::string& bundleID) {
  Load(MaterialsName(bundleID));
}

}  // namespace game
