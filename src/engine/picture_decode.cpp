#include <SDL_image.h>

#include <algorithm>
#include <pugixml.hpp>
#include <string>

#include "engine/picture.h"

namespace engine {
namespace {

// Pictures come from other players too.
constexpr float kLargestSide = 4096;

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

std::shared_ptr<Bitmap> ToBitmap(Surface surface) {
  if (surface && surface->format->format != SDL_PIXELFORMAT_ARGB8888) {
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_ARGB8888, 0));
  }
  if (!surface) return nullptr;
  auto bitmap = std::make_shared<Bitmap>(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y) {
    auto* from = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) +
                                                   size_t(y) * surface->pitch);
    std::transform(from, from + surface->w, bitmap->Row(y), [](uint32_t pixel) {
      return Pack(pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255, pixel >> 24);
    });
  }
  return bitmap;
}

// Drawn anew for every size.
class VectorPicture : public Picture {
 public:
  VectorPicture(std::string text, Vec2 size, const Borders& borders)
      : Picture(size, borders), text_(std::move(text)) {}

 protected:
  std::shared_ptr<Bitmap> Make(int width, int height) const override {
    // It keeps its proportions, so ask for the side that covers the whole size.
    bool byWidth = width * Size().y >= height * Size().x;
    // A long thin one would grow beyond all measure.
    float other = byWidth ? width * Size().y / Size().x : height * Size().x / Size().y;
    if (other > 2 * kLargestSide) return nullptr;
    SDL_RWops* stream = SDL_RWFromConstMem(text_.data(), int(text_.size()));
    Surface drawn(IMG_LoadSizedSVG_RW(stream, byWidth ? width : 0, byWidth ? 0 : height));
    SDL_RWclose(stream);
    return ToBitmap(std::move(drawn));
  }

 private:
  std::string text_;
};

class PhotoPicture : public Picture {
 public:
  PhotoPicture(std::shared_ptr<const Bitmap> pixels, const Borders& borders)
      : Picture({float(pixels->Width()), float(pixels->Height())}, borders),
        pixels_(std::move(pixels)) {}

 protected:
  std::shared_ptr<Bitmap> Make(int, int) const override {
    auto copy = std::make_shared<Bitmap>(pixels_->Width(), pixels_->Height());
    std::copy_n(pixels_->Row(0), pixels_->Bytes() / 4, copy->Row(0));
    return copy;
  }

 private:
  std::shared_ptr<const Bitmap> pixels_;
};

class WhitePicture : public Picture {
 public:
  WhitePicture() : Picture({1, 1}, {}) {}

 protected:
  std::shared_ptr<Bitmap> Make(int width, int height) const override {
    auto white = std::make_shared<Bitmap>(width, height);
    std::fill_n(white->Row(0), white->Bytes() / 4, 0xFFFFFFFF);
    return white;
  }
};

bool IsReasonable(Vec2 size) {
  return size.x > 0 && size.y > 0 && size.x <= kLargestSide && size.y <= kLargestSide;
}

std::shared_ptr<const Picture> DecodeVector(std::string_view bytes,
                                            const Picture::Borders& borders) {
  pugi::xml_document document;
  if (!document.load_buffer(bytes.data(), bytes.size())) return nullptr;
  pugi::xml_node root = document.child("svg");
  Vec2 size{root.attribute("width").as_float(), root.attribute("height").as_float()};
  if (size.x <= 0 || size.y <= 0) {
    float x, y;
    if (std::sscanf(root.attribute("viewBox").value(), "%f%*[ ,]%f%*[ ,]%f%*[ ,]%f", &x, &y,
                    &size.x, &size.y) != 4) {
      return nullptr;
    }
  }
  if (!IsReasonable(size)) return nullptr;
  return std::make_shared<VectorPicture>(std::string(bytes), size, borders);
}

// The size that a PNG or JPEG announces, so that a small file can't ask for all memory.
Vec2 AnnouncedSize(std::string_view bytes) {
  auto number = [bytes](size_t at) {
    return at + 1 < bytes.size() ? float(uint8_t(bytes[at]) << 8 | uint8_t(bytes[at + 1])) : 0.0f;
  };
  if (bytes.starts_with("\x89PNG")) {
    return {number(16) * 65536 + number(18), number(20) * 65536 + number(22)};
  }
  // A JPEG is a chain of segments; one of the frame kinds has the size.
  for (size_t at = 2; at + 9 < bytes.size() && uint8_t(bytes[at]) == 0xFF;) {
    int kind = uint8_t(bytes[at + 1]);
    bool isFrame = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
    if (isFrame) return {number(at + 7), number(at + 5)};
    at += 2 + size_t(number(at + 2));
  }
  return {};
}

std::shared_ptr<const Picture> DecodePhoto(std::string_view bytes,
                                           const Picture::Borders& borders) {
  if (!IsReasonable(AnnouncedSize(bytes))) return nullptr;
  SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
  bool isPng = bytes.starts_with("\x89PNG");
  auto pixels = ToBitmap(Surface(isPng ? IMG_LoadPNG_RW(stream) : IMG_LoadJPG_RW(stream)));
  SDL_RWclose(stream);
  return pixels ? std::make_shared<PhotoPicture>(std::move(pixels), borders) : nullptr;
}

}  // namespace

std::shared_ptr<const Picture> PlainPicture() {
  static const auto picture = std::make_shared<WhitePicture>();
  return picture;
}

std::shared_ptr<const Picture> DecodePicture(std::string_view bytes,
                                             const Picture::Borders& borders) {
  if (bytes.starts_with("\x89PNG") || bytes.starts_with("\xFF\xD8")) {
    return DecodePhoto(bytes, borders);
  }
  return DecodeVector(bytes, borders);
}

}  // namespace engine
