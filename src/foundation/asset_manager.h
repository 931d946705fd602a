#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/phone/answer.h"
#include "engine/sprite.h"
#include "foundation/singleton.h"

namespace engine {
class Bundle;
class Bundles;
}  // namespace engine

namespace game {

// Pictures and data that are downloaded, because they change more often than the application.
//
//   assets->GetDice(id, {*this, [this](const AssetManager::BundlePointer& bundle) { ... }});
//
// Before the list of bundles has arrived, nothing here does anything: ask IsInitialized first
// where an answer is needed. Afterwards every request is answered, with none when there is no such
// bundle or it can't be had. A bundle that was handed out stays loaded until Reload.
class AssetManager : public Singleton<AssetManager> {
 public:
  using BundlePointer = std::shared_ptr<const Bundle>;
  using Completion = Answer<BundlePointer>;

  AssetManager();
  ~AssetManager() override;

  bool initialized = false;

  // Fetches the list of bundles for the game of the moment.
  void Initialize();
  void OnAssetBundleManagerInitialized(bool success);
  bool IsInitialized() const { return initialized; }
  // Gives up all bundles and requests.
  void Reload();

  void GetDiceFaces(Completion completion);
  void GetPublicKey(Completion completion);
  void GetClubBadges(Completion completion);
  void GetChest(Completion completion);
  void GetGemIslands(Completion completion);
  void GetVaultAnim(Completion completion);
  void GetDice(const std::string& diceId, Completion completion);
  void GetGift(const std::string& giftBundleName, Completion completion);
  void GetSpecialEventPrefabs(const std::string& bundleID, Completion completion);
  void GetSpecialEventMaterials(const std::string& bundleID, Completion completion);

  // The picture of a dice that is newer than the game; none before its bundle has come.
  Sprite FindDiceFace(const std::string& diceId) const;

  // Fetch a bundle ahead of its use, so that Get needs no download.
  void LoadDiceFaces();
  void LoadPublicKey();
  void LoadClubBadges();
  void LoadChests();
  void LoadVaultAnim();
  void LoadDice(const std::string& diceId);
  void LoadGift(const std::string& giftBundleName);
  void LoadSpecialEventPrefabs(const std::string& bundleID);
  void LoadSpecialEventMaterials(const std::string& bundleID);

 private:
  void Get(const std::string& name, Completion completion);
  void Load(const std::string& name);
  void GiveUp();

  std::unique_ptr<Bundles> abm_;
  // What was handed out.
  std::map<std::string, BundlePointer> held_;
  std::map<int, Completion> waiting_;
  int lastRequest_ = 0;
};

}  // namespace game
