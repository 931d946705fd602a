/*
 * Decodes small SVG, PNG and JPEG images, draws them at chosen sizes and compares single pixels
 * with what the source must give there. DecodePicture() yields a picture whose At() makes a bitmap
 * for a requested size, tint, wedge or scale, and the tests look at both its content and its
 * reuse. Drawings kept on disk are damaged on purpose and have to be made again. Photos get the
 * harshest input: each shortened form of a file, forged sizes and random bytes.
 */
#include "engine/picture.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/files.h"
#include "engine/kept_drawings.h"
#include "engine/resources.h"
#include "engine/sprite.h"
#include "tests/support/temporary_data.h"

namespace engine {
namespace {

// Red, with a blue frame of 10 units.
constexpr char kFramed[] = R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40">)"
                           R"(<rect width="40" height="40" fill="#0000FF"/>)"
                           R"(<rect x="10" y="10" width="20" height="20" fill="#FF0000"/></svg>)";

// Encodes the bitmap as a JPEG in memory. The surface borrows the bitmap's pixels, so it must be
// freed while the bitmap still exists, and freeing it leaves them alone.
std::string SaveJpeg(const Bitmap& bitmap) {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<uint32_t*>(bitmap.Row(0)), bitmap.Width(), bitmap.Height(), 32, bitmap.Width() * 4,
      SDL_PIXELFORMAT_RGB888);
  // A fixed buffer that the image has to fit into; the stream can't grow it.
  std::string bytes(100'000, '\0');
  SDL_RWops* stream = SDL_RWFromMem(bytes.data(), int(bytes.size()));
  // The 0 keeps the stream open after saving, because its position then tells how many bytes were
  // written.
  IMG_SaveJPG_RW(surface, stream, 0, 90);
  bytes.resize(size_t(SDL_RWtell(stream)));
  SDL_RWclose(stream);
  SDL_FreeSurface(surface);
  return bytes;
}

// Pixels are 0xAARRGGBB, so 0 is fully transparent and differs from opaque black.
uint32_t At(const Bitmap& bitmap, int x, int y) { return bitmap.Row(y)[x]; }
constexpr uint32_t kRed = 0xFFFF0000, kBlue = 0xFF0000FF;

TEST(PictureTest, KeepsTheBordersOfAStretchedPicture) {
  auto picture = DecodePicture(kFramed, {10, 10, 10, 10});
  ASSERT_TRUE(picture);
  auto wide = picture->At({.width = 200, .height = 60, .scale = 1});
  // At scale 1 the borders stay 10 pixels wide, so blue covers columns 0 to 9 and 190 to 199. The
  // samples stay two pixels or so off the edges.
  for (int x : {12, 100, 187}) EXPECT_EQ(At(*wide, x, 30), kRed) << x;
  for (int x : {0, 8, 191, 199}) EXPECT_EQ(At(*wide, x, 30), kBlue) << x;
  EXPECT_EQ(At(*wide, 100, 8), kBlue);
  EXPECT_EQ(At(*wide, 100, 12), kRed);
  // Without borders, all of it stretches.
  auto plain = DecodePicture(kFramed, {})->At({.width = 200, .height = 60});
  // 200 pixels over 40 units is 5 per unit, so the frame grows to 50 pixels and column 45 is still
  // blue.
  EXPECT_EQ(At(*plain, 45, 30), kBlue);
  // Too small for its borders, it still shows both.
  auto tiny = picture->At({.width = 10, .height = 60, .scale = 1});
  // Two borders of 10 don't fit into a width of 10, so both have to give way.
  EXPECT_EQ(tiny->Width(), 10);
  EXPECT_EQ(At(*tiny, 1, 30), kBlue);
  EXPECT_EQ(At(*tiny, 8, 30), kBlue);
  // On a small screen the borders could round up to all of it.
  auto narrow = DecodePicture(kFramed, {19, 19, 19, 19});
  // Borders of 19 leave 2 of 40 units for the middle. At 0.2 the picture is 8 pixels wide and a
  // border 3.8; rounded to 4, two of them would leave nothing to stretch.
  for (float scale : {0.2f, 0.3f, 0.37f, 0.4f, 0.44f, 0.5f}) {
    auto small = narrow->At({.width = 200, .height = 60, .scale = scale});
    // The centre, the top edge and the left edge: a part lost to rounding would leave one of them
    // transparent.
    for (auto [x, y] : {std::pair{100, 30}, {100, 2}, {2, 30}}) {
      EXPECT_NE(At(*small, x, y), 0u) << scale << " at " << x << ", " << y;
    }
  }
}

// Also where the proportions differ a little, and where bands are drawn side by side.
TEST(PictureTest, IsSharpAtEverySize) {
  auto picture = DecodePicture(kFramed, {});
  for (auto [width, height] : {std::pair{40, 41}, {120, 118}, {1200, 1203}}) {
    auto drawn = picture->At({.width = width, .height = height});
    ASSERT_EQ(drawn->Width(), width);
    ASSERT_EQ(drawn->Height(), height);
    // The rows keep clear of the red square's upper and lower edge, which may fall between pixels
    // in these sizes.
    for (int y = height / 4 + 1; y < height * 3 / 4 - 1; ++y) {
      // The edge lies at 10 of 40 units, a quarter of the width: at 1200 pixels, column 299 must
      // be pure blue and column 300 pure red, with no blend between.
      ASSERT_EQ(At(*drawn, width / 4 - 1, y), kBlue) << width << ", row " << y;
      ASSERT_EQ(At(*drawn, width / 4, y), kRed) << width << ", row " << y;
    }
  }
}

TEST(PictureTest, TintsGreysAndCuts) {
  auto picture = DecodePicture(kFramed, {});
  // The tint multiplies each channel: red 0xFF times 0x80 gives 0x80, and the alpha stays full.
  EXPECT_EQ(At(*picture->At({.width = 40, .height = 40, .tint = 0x800000}), 20, 20), 0xFF800000);
  uint32_t grey = At(*picture->At({.width = 40, .height = 40, .grey = true}), 20, 20);
  EXPECT_EQ(grey & 255, grey >> 8 & 255);
  EXPECT_EQ(grey & 255, grey >> 16 & 255);
  // A quarter from the top to the right.
  auto quarter = picture->At({.width = 40, .height = 40, .wedge = 180});
  EXPECT_EQ(At(*quarter, 35, 5), kBlue);
  EXPECT_EQ(At(*quarter, 5, 5), 0u);
  EXPECT_EQ(At(*quarter, 35, 35), 0u);
}

TEST(PictureTest, MakesEachSizeOnce) {
  auto picture = DecodePicture(kFramed, {});
  auto made = picture->At({.width = 64, .height = 64});
  // Compares the pointers and not the pixels, so the second request must return the very bitmap of
  // the first.
  EXPECT_EQ(made, picture->At({.width = 64, .height = 64}));
  EXPECT_TRUE(made->IsOpaque());
}

// However large it is shown, and in whatever colour.
TEST(PictureTest, TakesNoMoreMemoryThanOneSees) {
  constexpr char kGlow[] =
      "<svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'><defs><radialGradient "
      "id='g'><stop offset='0' stop-color='#fff'/><stop offset='1' stop-color='#fff' "
      "stop-opacity='0'/></radialGradient></defs><circle cx='50' cy='50' r='50' "
      "fill='url(#g)'/></svg>";
  constexpr char kRay[] =
      "<svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'>"
      "<path d='M50 50L100 40L100 60Z'/></svg>";
  // A soft glow and a sharp-edged ray, allowed 2 and 8 MiB. At full size 3000 x 1500 pixels of 4
  // bytes would take 18 million bytes, so both have to be made smaller than asked.
  for (auto [svg, most] : {std::pair{kGlow, 2u << 20}, {kRay, 8u << 20}}) {
    auto picture = DecodePicture(svg, {});
    for (uint32_t tint : {0xFFFFFF, 0xFF0000}) {
      auto drawn = picture->At({.width = 3000, .height = 1500, .tint = tint});
      EXPECT_LE(drawn->Bytes(), most);
      // The smaller bitmap keeps the proportions of the request, here 2 to 1.
      EXPECT_NEAR(double(drawn->Width()) / drawn->Height(), 2, 0.01);
    }
  }
}

TEST(PictureTest, DrawingsOutliveTheProgram) {
  tests::TemporaryData data;
  std::string folder = tests::TemporaryData::Folder() + "/drawings";
  kept_drawings::Open(folder);
  // Decodes the picture afresh in each call, so a size remembered inside an earlier picture object
  // can't supply the result.
  auto draw = [] { return DecodePicture(kFramed, {})->At({.width = 64, .height = 64}); };
  auto first = draw();
  // The drawing has to be on disk before the folder is listed; the same holds below before the
  // file is read.
  kept_drawings::Finish();
  std::vector<std::filesystem::path> files(std::filesystem::directory_iterator(folder), {});
  ASSERT_EQ(files.size(), 1u);
  std::string kept = files::Read(files[0]).value();
  EXPECT_TRUE(kept_drawings::Find(files[0].filename()));
  EXPECT_EQ(At(*draw(), 5, 5), kBlue);
  // A damaged one is drawn anew.
  std::string damaged = kept;
  // A single flipped bit in the middle must be enough for the drawing to be refused.
  damaged[damaged.size() / 2] ^= 1;
  for (const std::string& content : {damaged, kept.substr(0, 99), std::string()}) {
    files::Write(files[0], content);
    EXPECT_FALSE(kept_drawings::Find(files[0].filename()));
    auto again = draw();
    EXPECT_TRUE(std::equal(first->Row(0), first->Row(0) + 64 * 64, again->Row(0)));
    kept_drawings::Finish();
    // The drawing made anew replaces the damaged file, byte for byte the same as before.
    EXPECT_EQ(files::Read(files[0]), kept);
  }
  kept_drawings::Open("");
}

TEST(PictureTest, RefusesWhatIsDamaged) {
  std::string png = *resources::Read("Config/levelling");  // not a picture at all
  EXPECT_FALSE(DecodeSprite(png));
  // A PNG that announces 100,000 x 100,000 pixels, and one that ends early.
  std::string huge("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\1\x86\xA0\0\1\x86\xA0\x8\6\0\0\0", 29);
  std::string cut("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\x10\0\0\0\x10\x8\6\0\0\0", 29);
  for (const std::string& bytes :
       {std::string(), std::string("<svg"), std::string("<svg/>"), std::string("\xFF\xD8\xFF"),
        std::string("<svg width='99999' height='1'/>"), huge, cut}) {
    EXPECT_FALSE(DecodeSprite(bytes)) << bytes;
  }
  EXPECT_FALSE(FindSprite("Sprites/ui/no_such_picture"));
}

// Pictures of other players can be anything.
TEST(PictureTest, TakesPhotosOnlyWhole) {
  Bitmap red(40, 30);
  std::fill_n(red.Row(0), 40 * 30, kRed);
  tests::TemporaryData data;
  std::string file = tests::TemporaryData::Folder() + "/photo.png";
  files::Write(file, "");
  ASSERT_TRUE(red.Save(file));
  std::string png = files::Read(file).value();
  std::string jpeg = SaveJpeg(red);
  for (const std::string& whole : {png, jpeg}) {
    Sprite photo = DecodePhoto(whole);
    ASSERT_TRUE(photo);
    EXPECT_EQ(photo.Size(), Vec2(40, 30));
    // Tries each beginning of the file, from nothing up to all but the last byte, so even a
    // missing end mark has to be noticed.
    for (size_t length = 0; length < whole.size(); ++length) {
      EXPECT_FALSE(DecodePhoto(whole.substr(0, length))) << length;
    }
  }
  // Filling bytes before a mark don't hide a size that is beyond measure.
  size_t frame = jpeg.find("\xFF\xC0");
  std::string filled = jpeg;
  // JPEG allows extra FF bytes before a marker, so this photo is still valid.
  filled.insert(frame, "\xFF\xFF");
  EXPECT_TRUE(DecodePhoto(filled));
  // The two added bytes move the marker to frame + 2. Its 2 bytes, 2 of length and 1 of precision
  // follow, so height and width begin at frame + 7; both become 65535.
  filled.replace(frame + 7, 4, "\xFF\xFF\xFF\xFF");
  EXPECT_FALSE(DecodePhoto(filled));
  // The same bytes are a good picture for DecodePicture(), but a photo may not be an SVG.
  EXPECT_FALSE(DecodePhoto(kFramed));
}

// ROUNDS=100000 build/engine_test --gtest_filter=*PhotosAtRandom damages that many.
TEST(PictureTest, BearsPhotosDamagedAtRandom) {
  const char* wanted = std::getenv("ROUNDS");
  const int rounds = wanted ? std::atoi(wanted) : 1000;
  // A fixed seed, so a failing round comes again in the next run.
  Random random(7);
  Bitmap noise(48, 40);
  for (int i = 0; i < 48 * 40; ++i) noise.Row(0)[i] = 0xFF000000u | random.Int(0, 1 << 24);
  tests::TemporaryData data;
  std::string file = tests::TemporaryData::Folder() + "/photo.png";
  files::Write(file, "");
  ASSERT_TRUE(noise.Save(file));
  const std::string photos[] = {files::Read(file).value(), SaveJpeg(noise)};
  int shown = 0;
  for (int round = 0; round < rounds; ++round) {
    std::string photo = photos[round % 2];
    for (int damages = random.Int(1, 6); damages > 0; --damages) {
      // Most of what a decoder relies on stands at the beginning.
      int most = static_cast<int>(random.Int(0, 2) == 0 ? photo.size() : photo.size() / 8);
      photo[random.Int(0, most)] = static_cast<char>(random.Int(0, 256));
    }
    Sprite sprite = DecodePhoto(photo);
    if (!sprite) continue;
    // Whatever was accepted must also bear being drawn; the result itself doesn't matter here.
    sprite.Get()->At({.width = 24, .height = 24});
    ++shown;
  }
  // If each damaged photo had been refused, the drawing above would never have been tried.
  EXPECT_GT(shown, 0);
}

TEST(PictureTest, EveryPictureOfTheGameCanBeDrawn) {
  std::string folder = resources::Folder() + "sprites";
  int count = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".svg") continue;
    // Turns a path such as ui/star.svg below the folder into ui/star, the form that FindSprite()
    // takes after "Sprites/".
    auto name = entry.path().lexically_relative(folder).replace_extension().string();
    Sprite sprite = FindSprite("Sprites/" + name);
    ASSERT_TRUE(sprite) << name;
    auto bitmap = sprite.Get()->At({.width = 24, .height = 24});
    ASSERT_TRUE(bitmap) << name;
    uint32_t ink = 0;
    // Gathers the bits of all 576 pixels; the sum is 0 only if each of them is fully transparent.
    for (int at = 0; at < 24 * 24; ++at) ink |= bitmap->Row(0)[at];
    EXPECT_NE(ink, 0u) << name << " shows nothing";
    ++count;
  }
  // Guards against a folder that is nearly empty, where the loop would pass without testing much.
  EXPECT_GT(count, 100);
}

}  // namespace
}  // namespace engine
