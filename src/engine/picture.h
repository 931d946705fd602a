#pragma once

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <list>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "engine/bitmap.h"
#include "engine/geometry.h"

namespace engine {

// What a picture is to look like in pixels.
struct PictureLook {
  int width = 0;
  int height = 0;
  // Pixels for a unit of the borders, which keep their size; 0 stretches the whole picture.
  float scale = 0;
  uint32_t tint = 0xFFFFFF;
  std::optional<uint32_t> lowerTint;  // at the bottom, where it differs
  bool grey = false;
  // How much of it shows, clockwise from the top, in 1/720; all of it by default.
  int16_t wedge = 720;

  bool operator==(const PictureLook&) const = default;

  // The same with a sixteenth of the pixels, which is quickly made.
  PictureLook Small() const {
    PictureLook small = *this;
    small.width = std::max(1, width / 4);
    small.height = std::max(1, height / 4);
    return small;
  }
};

// A picture that can be made at any size. What was made is kept while it is in use.
class Picture {
 public:
  // How much of each side keeps its size when the picture is stretched, in units.
  struct Borders {
    float left = 0, top = 0, right = 0, bottom = 0;
  };

  Picture(Vec2 size, const Borders& borders);
  virtual ~Picture();
  Picture(const Picture&) = delete;
  Picture& operator=(const Picture&) = delete;

  Vec2 Size() const { return size_; }
  bool IsSliced() const { return sliced_; }
  // Any thread may call this. A bitmap with fewer pixels is to be stretched.
  std::shared_ptr<const Bitmap> At(const PictureLook& look) const;
  // The same if it takes no time.
  std::optional<std::shared_ptr<const Bitmap>> IfMade(const PictureLook& look) const;
  // Whether it takes longer than a frame has.
  bool IsSlow(const PictureLook& look) const;

  // Frees what was not drawn lately once all pictures together take a lot of memory. Called after
  // each drawn frame.
  static void Tidy();
  // Whether all pictures together take a lot of memory.
  static bool AreMany();
  // Frees all that neither this frame has used yet nor anybody holds.
  static void DropUnused();

 protected:
  // The whole picture at about this size, in its own proportions or stretched. None when it can't
  // be read.
  virtual std::shared_ptr<Bitmap> Make(int width, int height) const = 0;

  // Tells the picture from all others, if it is worth keeping on disk what was made of it. Any
  // thread may ask.
  virtual std::string KeptName() const { return {}; }

 private:
  // Made once, by the first who asks; the others wait.
  struct Made {
    PictureLook look;
    std::once_flag once;
    std::shared_ptr<const Bitmap> bitmap;
    std::atomic<bool> isDone = false;
    uint64_t lastUse = 0;
  };

  // The lock is held.
  std::shared_ptr<Made> Find(const PictureLook& look) const;
  // Whether there are looks of the same size.
  bool HasOthersLike(const PictureLook& look) const;
  std::shared_ptr<Bitmap> MakeLook(const PictureLook& look) const;
  std::shared_ptr<Bitmap> MakeWhole(int width, int height) const;
  std::shared_ptr<Bitmap> Slice(const Bitmap& whole, const PictureLook& look) const;
  size_t Drop(uint64_t unusedSince) const;

  Vec2 size_;
  Borders borders_;
  bool sliced_;
  mutable std::mutex lock_;  // of the list alone
  mutable std::list<std::shared_ptr<Made>> made_;
  mutable std::atomic<int> keptSizes_ = 0;
};

// A plain white area.
std::shared_ptr<const Picture> PlainPicture();
// Whether it is a PNG or a JPEG.
bool IsPhoto(std::string_view bytes);
// The content of a picture file: SVG, PNG or JPEG. None when it is damaged or absurdly large.
std::shared_ptr<const Picture> DecodePicture(std::string_view bytes,
                                             const Picture::Borders& borders);

}  // namespace engine
