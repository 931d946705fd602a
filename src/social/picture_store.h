#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/sprite.h"
#include "foundation/singleton.h"

namespace engine {
struct HttpResponse;
}

namespace game {

class AvatarPicture;

// The pictures of players that were downloaded, each once a week at most. They are known by a key:
// their address, or the player's id at the social network.
class PictureStore : public Singleton<PictureStore> {
 public:
  // None when it has to be fetched.
  Sprite Find(const std::string& key);
  // The face hears when the picture is there, or that there is none. Too many requests at once are
  // left out.
  void Fetch(const std::string& key, const std::string& address, AvatarPicture& face);
  // It will be fetched anew.
  void Forget(const std::string& key);

 private:
  void OnFetched(const std::string& key, const HttpResponse& answer);

  std::unordered_map<std::string, Sprite> kept_;
  std::unordered_map<std::string, std::vector<Ref<AvatarPicture>>> waiting_;
};

}  // namespace game
