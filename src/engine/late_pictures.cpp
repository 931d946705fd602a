#include "engine/late_pictures.h"

namespace engine {
namespace {

// Each frame asks again. What nobody wants any longer, as while a window changes its size, is left
// out.
constexpr std::chrono::milliseconds kPatience(300);

}  // namespace

void LatePictures::Want(const Sprite& sprite, const PictureLook& look) {
  wanted_.remove_if([](const Wanted& wanted) { return wanted.isDone.load(); });
  for (Wanted& wanted : wanted_) {
    if (wanted.sprite != sprite || wanted.look != look) continue;
    wanted.asked = Clock::now();
    return;
  }
  Wanted& wanted = wanted_.emplace_back();
  wanted.sprite = sprite;
  wanted.look = look;
  new_.push_back(&wanted);
}

void LatePictures::Start() {
  for (Wanted* wanted : new_) {
    next_ = (next_ + 1) % workers_.size();
    workers_[next_].Run([wanted] {
      if (Clock::now() - wanted->asked.load() < kPatience) wanted->sprite.Get()->At(wanted->look);
      wanted->isDone = true;
    });
  }
  new_.clear();
}

}  // namespace engine
