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

// From here on the system hands out the pixels itself, and gets them back at once: freed pictures
// of all sizes would leave a memory full of holes.
constexpr size_t kOwnPages = 64u << 10;

size_t WholePages(size_t bytes) {
  constexpr size_t kPage = 4096;
  return (bytes + kPage - 1) / kPage * kPage;
}

// Zeros.
uint32_t* NewPixels(size_t bytes) {
  if (bytes < kOwnPages) return static_cast<uint32_t*>(std::calloc(bytes, 1));
  void* memory =
      mmap(nullptr, WholePages(bytes), PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
  if (memory == MAP_FAILED) return nullptr;
  // All of it will be drawn on. Small pages that come one by one, each at its first pixel, take
  // longer than most drawings: a large picture gets large ones, and all come now. A system that
  // knows no such wishes ignores them.
  madvise(memory, WholePages(bytes), MADV_HUGEPAGE);
  madvise(memory, WholePages(bytes), MADV_POPULATE_WRITE);
  return static_cast<uint32_t*>(memory);
}

bool AreOpaque(const uint32_t* pixels, size_t count) {
  // Blocks of one length are compared many pixels at a time.
  constexpr size_t kBlock = 256;
  uint32_t common = 0xFF000000;
  for (; count >= kBlock && common == 0xFF000000; count -= kBlock, pixels += kBlock) {
    for (size_t i = 0; i < kBlock; ++i) common &= pixels[i];
  }
  for (size_t i = 0; i < count % kBlock; ++i) common &= pixels[i];
  return common == 0xFF000000;
}

}  // namespace

void Bitmap::Free::operator()(uint32_t* pixels) const {
  bytes < kOwnPages ? std::free(pixels) : void(munmap(pixels, WholePages(bytes)));
}

Bitmap::Bitmap(int width, int height)
    : width_(std::max(width, 1)),
      height_(std::max(height, 1)),
      pixels_(NewPixels(Bytes()), Free{Bytes()}),
      image_(View()) {
  if (!pixels_) throw std::bad_alloc();
}

Bitmap::~Bitmap() { pixman_image_unref(image_); }

void Bitmap::Finish() {
  opaque_ = AreOpaque(pixels_.get(), Bytes() / 4);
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
