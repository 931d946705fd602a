/*
 * Turns the bytes of a file into a Picture, whose base class then asks Make for bitmaps. An SVG is
 * kept as text and drawn again for each size, in bands that several threads write into separate
 * rows of one bitmap. A photo is decoded once and handed out as copies, which the base stretches.
 * Sizes are checked before anything is decoded, and whatever can't be read ends as a null pointer.
 */
#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <future>
#include <pugixml.hpp>
#include <sstream>
#include <string>
#include <vector>

#include "engine/crypto.h"
#include "engine/picture.h"

namespace engine {
namespace {

// Pictures come from other players too.
constexpr float kLargestSide = 4096;
// DecodeVector cuts this off the printed root and File puts it back with new attributes, so both
// must use the same text.
constexpr std::string_view kRoot = "<svg";
constexpr std::string_view kPngStart = "\x89PNG\r\n\x1A\n", kJpegStart = "\xFF\xD8";

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// Onto the bitmap, from this row on; false when it can't be read or does not fit.
bool Copy(Surface surface, Bitmap& bitmap, int top) {
  // The usual order of the libraries is not worth a copy.
  bool isSwapped = surface && surface->format->format == SDL_PIXELFORMAT_ABGR8888;
  // Other layouts are converted first; if that fails, the surface is null and the next check
  // catches it.
  if (surface && !isSwapped && surface->format->format != SDL_PIXELFORMAT_ARGB8888) {
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_ARGB8888, 0));
  }
  // The width must match exactly, while fewer rows than there is room for are accepted.
  if (!surface || surface->w != bitmap.Width() || surface->h > bitmap.Height() - top) return false;
  // The two layouts differ only in that red and blue change places; green and alpha stay where
  // they are.
  int red = isSwapped ? 0 : 16, blue = 16 - red;
  for (int y = 0; y < surface->h; ++y) {
    // Rows are pitch bytes apart, which can be more than the pixels take.
    auto* from = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) +
                                                   size_t(y) * surface->pitch);
    std::transform(from, from + surface->w, bitmap.Row(top + y), [=](uint32_t pixel) {
      return Pack(pixel >> red & 255, pixel >> 8 & 255, pixel >> blue & 255, pixel >> 24);
    });
  }
  return true;
}

std::shared_ptr<Bitmap> ToBitmap(Surface surface) {
  if (!surface) return nullptr;
  auto bitmap = std::make_shared<Bitmap>(surface->w, surface->h);
  return Copy(std::move(surface), *bitmap, 0) ? bitmap : nullptr;
}

// Drawn anew for every size.
class VectorPicture : public Picture {
 public:
  // What it shows, and the file without the attributes that say how large it is.
  VectorPicture(const Rect& view, std::string text, Vec2 size, const Borders& borders)
      : Picture(size, borders), view_(view), text_(std::move(text)) {}

 protected:
  std::shared_ptr<Bitmap> Make(int width, int height) const override {
    auto drawing = std::make_shared<Bitmap>(width, height);
    // A large one is drawn in bands: several at a time, but never all, which takes less memory.
    constexpr int kBand = 1 << 17, kMostThreads = 8;
    // 1024x1024 makes 8 bands of 128 rows; anything below two full bands is drawn in one piece.
    int bands = std::max(1, width * height / kBand);
    std::atomic<int> next = 0;
    std::atomic<bool> isGood = true;
    auto draw = [&] {
      // Each thread takes the next free band until none is left, so a slow band holds up only its
      // own thread. One failure stops the others from starting more.
      for (int i = next++; i < bands && isGood; i = next++) {
        // A band ends where the next begins, with the same rounding: 1000 rows in 7 bands are cut
        // at 0, 142, 285 and so on, without gaps or overlaps.
        if (!Draw(*drawing, height * i / bands, height * (i + 1) / bands)) isGood = false;
      }
    };
    std::vector<std::future<void>> others;
    // From 1, as this thread draws too: 8 bands take 7 others.
    for (int i = 1; i < std::min(bands, kMostThreads); ++i) {
      others.push_back(std::async(std::launch::async, draw));
    }
    draw();
    // All must have ended before this returns, since they use its local variables. An exception in
    // one of them comes out here.
    for (auto& other : others) other.get();
    return isGood ? drawing : nullptr;
  }
  std::string KeptName() const override {
    // Zeros for the size, so that all sizes share one name; the base appends the size. Borders are
    // left out because only whole pictures are kept. Once, as several threads may ask.
    std::call_once(digested_, [this] { digest_ = crypto::Md5(File(view_, 0, 0)); });
    return digest_;
  }

 private:
  // That shows this part at this size.
  std::string File(const Rect& part, int width, int height) const {
    std::ostringstream file;
    // Nine digits give back every float exactly; with the usual six the bands could be cut
    // slightly beside each other.
    file.precision(9);
    // Without a fixed aspect ratio the part fills the bitmap exactly, even if it is stretched, and
    // so the bands fit together.
    file << kRoot << " width='" << width << "' height='" << height << "' viewBox='" << part.min.x
         << ' ' << part.min.y << ' ' << part.size.x << ' ' << part.size.y
         << "' preserveAspectRatio='none'" << text_;
    return file.str();
  }

  bool Draw(Bitmap& drawing, int top, int bottom) const {
    // Units for a row of pixels. A view 100 high on 1000 rows has 0.1, so rows 500 to 625 show the
    // part from 50 on, 12.5 high.
    float row = view_.size.y / float(drawing.Height());
    Rect part{view_.min + Vec2{0, row * float(top)}, {view_.size.x, row * float(bottom - top)}};
    std::string file = File(part, drawing.Width(), bottom - top);
    // The stream reads from the string itself, which must live until the stream is closed; the
    // loader leaves the closing to us.
    SDL_RWops* stream = SDL_RWFromConstMem(file.data(), int(file.size()));
    Surface drawn(IMG_LoadSVG_RW(stream));
    SDL_RWclose(stream);
    return Copy(std::move(drawn), drawing, top);
  }

  Rect view_;
  std::string text_;
  mutable std::once_flag digested_;
  mutable std::string digest_;
};

class PhotoPicture : public Picture {
 public:
  // The base is constructed first and reads the size before the pointer is moved into the member.
  PhotoPicture(std::shared_ptr<const Bitmap> pixels, const Borders& borders)
      : Picture({float(pixels->Width()), float(pixels->Height())}, borders),
        pixels_(std::move(pixels)) {}

 protected:
  // Ignores the size, as MakeWhole stretches the result. It is a copy because the caller may
  // change it, while these pixels serve every later request.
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
  // Has no borders and no kept name, so it is neither sliced nor written to disk.
  WhitePicture() : Picture({1, 1}, {}) {}

 protected:
  std::shared_ptr<Bitmap> Make(int width, int height) const override {
    auto white = std::make_shared<Bitmap>(width, height);
    std::fill_n(white->Row(0), white->Bytes() / 4, 0xFFFFFFFF);
    return white;
  }
};

bool IsReasonable(Vec2 size) {
  // Written so that a NaN fails as well, since every comparison with it is false.
  return size.x > 0 && size.y > 0 && size.x <= kLargestSide && size.y <= kLargestSide;
}

std::shared_ptr<const Picture> DecodeVector(std::string_view bytes,
                                            const Picture::Borders& borders) {
  pugi::xml_document document;
  if (!document.load_buffer(bytes.data(), bytes.size())) return nullptr;
  pugi::xml_node root = document.child("svg");
  Vec2 size{root.attribute("width").as_float(), root.attribute("height").as_float()};
  Rect view;
  // Takes "0 0 64 64" as well as "0,0,64,64". With fewer than four numbers the view is the whole
  // size from the origin.
  if (std::sscanf(root.attribute("viewBox").value(), "%f%*[ ,]%f%*[ ,]%f%*[ ,]%f", &view.min.x,
                  &view.min.y, &view.size.x, &view.size.y) != 4) {
    view = {{}, size};
  }
  // Without a usable width and height the view gives the size. If that is missing too, both are
  // zero and the file is refused, as is one without an svg root.
  if (size.x <= 0 || size.y <= 0) size = view.size;
  if (!IsReasonable(size) || !IsReasonable(view.size)) return nullptr;
  // File writes these itself, and an attribute must not appear twice.
  for (const char* name : {"width", "height", "viewBox", "preserveAspectRatio"}) {
    root.remove_attribute(name);
  }
  std::ostringstream text;
  // Raw, so that no indentation comes before the root's name, which is cut off by its length.
  root.print(text, "", pugi::format_raw);
  return std::make_shared<VectorPicture>(view, text.str().substr(kRoot.size()), size, borders);
}

// A number of this many bytes; 0 behind the end.
size_t NumberAt(std::string_view bytes, size_t at, int length) {
  size_t number = 0;
  for (size_t i = at; i < at + size_t(length); ++i) {
    // The highest byte comes first: 1 and 2 make 258.
    number = number << 8 | (i < bytes.size() ? uint8_t(bytes[i]) : 0);
  }
  return number;
}

// The sizes that follow are what a file announces, so that a small one can't ask for all memory.
// They are empty for a file that does not go on to its end: the libraries read behind it.

// A PNG is a chain of chunks.
Vec2 SizeOfPng(std::string_view bytes) {
  constexpr size_t kAround = 12;  // length, kind and check sum
  // The first chunk must be IHDR, at 8 behind the signature; width and height are its first two
  // numbers, at 16 and 20.
  if (bytes.size() < 24 || bytes.substr(12, 4) != "IHDR") return {};
  for (size_t at = 8; at + kAround <= bytes.size();) {
    if (bytes.substr(at + 4, 4) == "IEND") {
      return {float(NumberAt(bytes, 16, 4)), float(NumberAt(bytes, 20, 4))};
    }
    // Moves on by at least 12, so it ends even with lengths of zero. An IHDR of 13 bytes leads
    // from 8 to 33.
    at += kAround + NumberAt(bytes, at, 4);
  }
  return {};
}

// A JPEG is a chain of segments, then the pixels, then a mark. Each mark begins with 0xFF.
Vec2 SizeOfJpeg(std::string_view bytes) {
  Vec2 size;
  // Behind the two bytes of the start mark. Past the end byte() gives 0, which ends both loops.
  size_t at = 2;
  auto byte = [&] { return at < bytes.size() ? uint8_t(bytes[at]) : 0; };
  while (byte() == 0xFF) {
    while (byte() == 0xFF) ++at;
    int kind = byte();
    ++at;
    constexpr int kFirstWithLength = 0xC0, kFirstWithout = 0xD0, kLastWithout = 0xD9;
    // These kinds have no length to step over and are not expected before the pixels.
    if (kind < kFirstWithLength || (kind >= kFirstWithout && kind <= kLastWithout)) return {};
    // Of this range, the three left out hold tables or are reserved; the others describe the
    // frame.
    bool isFrame = kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
    // Behind the length and one byte of precision comes the height, and then the width.
    if (isFrame) size = {float(NumberAt(bytes, at + 5, 2)), float(NumberAt(bytes, at + 3, 2))};
    // The length counts its own two bytes; a smaller one is raised so that the walk still moves
    // on.
    at += std::max<size_t>(NumberAt(bytes, at, 2), 2);
    constexpr int kPixels = 0xDA;
    // The pixels have no length, so the end mark is searched for instead.
    if (kind == kPixels) return bytes.find("\xFF\xD9", at) == bytes.npos ? Vec2() : size;
  }
  return {};
}

std::shared_ptr<const Picture> DecodePhoto(std::string_view bytes,
                                           const Picture::Borders& borders) {
  bool isPng = bytes.starts_with(kPngStart);
  // Before the libraries see the file, as they reserve memory for the size it announces.
  if (!IsReasonable(isPng ? SizeOfPng(bytes) : SizeOfJpeg(bytes))) return nullptr;
  SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
  auto pixels = ToBitmap(Surface(isPng ? IMG_LoadPNG_RW(stream) : IMG_LoadJPG_RW(stream)));
  SDL_RWclose(stream);
  return pixels ? std::make_shared<PhotoPicture>(std::move(pixels), borders) : nullptr;
}

}  // namespace

bool IsPhoto(std::string_view bytes) {
  return bytes.starts_with(kPngStart) || bytes.starts_with(kJpegStart);
}

std::shared_ptr<const Picture> PlainPicture() {
  // One for all callers, so they also share the bitmaps made of it.
  static const auto picture = std::make_shared<WhitePicture>();
  return picture;
}

std::shared_ptr<const Picture> DecodePicture(std::string_view bytes,
                                             const Picture::Borders& borders) {
  return IsPhoto(bytes) ? DecodePhoto(bytes, borders) : DecodeVector(bytes, borders);
}

}  // namespace engine
