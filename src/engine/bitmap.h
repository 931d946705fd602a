#pragma once

#include <cstdint>
#include <memory>
#include <string>

union pixman_image;

namespace engine {

// A block of pixels in memory, 0xAARRGGBB with colours multiplied by alpha, the top row first.
class Bitmap {
 public:
  // Transparent at first.
  Bitmap(int width, int height);
  ~Bitmap();
  Bitmap(const Bitmap&) = delete;
  Bitmap& operator=(const Bitmap&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }
  uint32_t* Row(int y) { return pixels_.get() + static_cast<size_t>(y) * width_; }
  const uint32_t* Row(int y) const { return pixels_.get() + static_cast<size_t>(y) * width_; }
  size_t Bytes() const { return static_cast<size_t>(width_) * height_ * 4; }

  // Call it when all pixels are set: drawing is faster where nothing shines through.
  void Finish();
  bool IsOpaque() const { return opaque_; }

  pixman_image* Image() const { return image_; }
  // The same pixels again, for a drawing that sets a transform or a filter on them. The caller
  // releases it.
  pixman_image* View(int x, int y, int width, int height) const;
  pixman_image* View() const { return View(0, 0, width_, height_); }

  // Writes a PNG; false when it can't.
  bool Save(const std::string& file) const;

 private:
  int width_;
  int height_;
  bool opaque_ = false;
  struct Free {
    size_t bytes = 0;
    void operator()(uint32_t* pixels) const;
  };
  std::unique_ptr<uint32_t[], Free> pixels_;
  pixman_image* image_;
};

// Multiplied by alpha, as pixels are stored.
constexpr uint32_t Pack(uint32_t red, uint32_t green, uint32_t blue, uint32_t alpha) {
  auto scale = [alpha](uint32_t channel) { return (channel * alpha + 127) / 255; };
  return alpha << 24 | scale(red) << 16 | scale(green) << 8 | scale(blue);
}

}  // namespace engine
