#pragma once

#include <functional>
#include <string>

#include "engine/graphic.h"

namespace engine {

// Shows a film. There is no player for films here, so it shows a still picture, and every question
// is answered as by a film that never begins.
class VideoView : public Graphic {
 public:
  std::function<void()> onEnd;

  static constexpr bool IsAvailable() { return false; }
  void SetAddress(std::string_view address) { address_ = address; }
  void SetMuted(bool muted) { muted_ = muted; }
  void Play() {}
  void Pause() {}
  void Stop() {}
  bool IsPlaying() const { return false; }
  double Length() const { return 0; }  // in seconds
  double Time() const { return 0; }
  void SetTime(double) {}
  int64_t FrameCount() const { return 0; }
  int64_t Frame() const { return 0; }
  void SetFrame(int64_t) {}
  float FrameRate() const { return 0; }

  void Draw(Painter& painter) override;

 private:
  std::string address_;
  bool muted_ = false;
};

}  // namespace engine
