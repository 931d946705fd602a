#include "engine/bitmap.h"

#include <cairo.h>
#include <pixman.h>
#include <sys/mman.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <new>

namespace engine {
namespace {

// Zeros. Large ones lie in large pages, which the system hands out many times faster.
uint32_t* NewPixels(size_t count) {
  constexpr size_t kLargePage = 2u << 20;
  size_t bytes = count * sizeof(uint32_t);
  if (bytes < kLargePage) return static_cast<uint32_t*>(std::calloc(count, sizeof(uint32_t)));
  size_t whole = (bytes + kLargePage - 1) / kLargePage * kLargePage;
  void* memory = std::aligned_alloc(kLargePage, whole);
  if (!memory) return nullptr;
  madvise(memory, whole, MADV_HUGEPAGE);
  return static_cast<uint32_t*>(std::memset(memory, 0, bytes));
}

}  // namespace

void Bitmap::Free::operator()(uint32_t* pixels) const { std::free(pixels); }

Bitmap::Bitmap(int width, int height)
    : width_(std::max(width, 1)),
      height_(std::max(height, 1)),
      pixels_(NewPixels(static_cast<size_t>(width_) * height_)),
      image_(View()) {
  if (!pixels_) throw std::bad_alloc();
}

Bitmap::~Bitmap() { pixman_image_unref(image_); }

void Bitmap::Finish() {
  size_t count = Bytes() / 4;
  opaque_ = std::all_of(pixels_.get(), pixels_.get() + count,
                        [](uint32_t pixel) { return pixel >= 0xFF000000; });
  pixman_image_unref(image_);
  image_ = View();
}

pixman_image* Bitmap::View(int x, int y, int width, int height) const {
  auto* start = pixels_.get() + static_cast<size_t>(y) * width_ + x;
  return pixman_image_create_bits(opaque_ ? PIXMAN_x8r8g8b8 : PIXMAN_a8r8g8b8, width, height, start,
                                  width_ * 4);
}

bool Bitmap::Save(const std::string& file) const {
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(pixels_.get()),
      opaque_ ? CAIRO_FORMAT_RGB24 : CAIRO_FORMAT_ARGB32, width_, height_, width_ * 4);
  bool saved = cairo_surface_write_to_png(surface, file.c_str()) == CAIRO_STATUS_SUCCESS;
  cairo_surface_destroy(surface);
  return saved;
}

}  // namespace engine
