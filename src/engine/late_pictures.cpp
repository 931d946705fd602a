#include "engine/late_pictures.h"

namespace engine {

void LatePictures::Want(const Sprite& sprite, const PictureLook& look) {
  wanted_.remove_if([](const Wanted& wanted) { return wanted.isMade.load(); });
  for (const Wanted& wanted : wanted_) {
    if (wanted.sprite == sprite && wanted.look == look) return;
  }
  Wanted& wanted = wanted_.emplace_back();
  wanted.sprite = sprite;
  wanted.look = look;
  next_ = (next_ + 1) % workers_.size();
  workers_[next_].Run([&wanted] {
    wanted.sprite.Get()->At(wanted.look);
    wanted.isMade = true;
  });
}

}  // namespace engine
