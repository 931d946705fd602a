/*
 * Runs the game in a desktop or phone window through SDL. The constructor opens the display and
 * the window, tells the world its size and starts listening for new scenes. Run then repeats one
 * round: pass events to the world's input, advance the world by a frame, copy what changed to the
 * window and sleep until the next frame is due. While the window is hidden the round stops after
 * the events. Two flags reach from one step to another: `showAll_` asks for a full copy, and
 * `isSceneNew_` holds back one picture.
 */
#include "engine/window.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <thread>
#include <utility>

#include "engine/files.h"
#include "engine/input.h"
#include "engine/kept_drawings.h"
#include "engine/picture.h"
#include "engine/resources.h"
#include "engine/world.h"

namespace engine {
namespace {

// After a pause the game does not try to catch up.
constexpr float kLongestFrame = 0.34f;

// As large as the desktop comfortably shows.
Vec2 DesktopSize() {
  // Needs the video system to be open. The result is never larger than the design size: if the
  // usable height equals the design height and the width suffices, the factor is 0.92.
  SDL_Rect usable;
  if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return kDesignSize;
  return kDesignSize *
         std::min({1.0f, float(usable.h) * 0.92f / kDesignSize.y, float(usable.w) / kDesignSize.x});
}

// The surface borrows the pixels, so the bitmap has to outlive it, and freeing the surface leaves
// them alone. The cast is needed because SDL takes no const pixels; callers use the surface as a
// source. Rows have to follow each other without gaps.
SDL_Surface* ToSurface(const Bitmap& bitmap, uint32_t format) {
  return SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(bitmap.Row(0)), bitmap.Width(),
                                            bitmap.Height(), 32, bitmap.Width() * 4, format);
}

void SetIcon(SDL_Window* window) {
  Sprite logo = FindSprite("Sprites/brand/logo_maker");
  auto bitmap = logo ? logo.Get()->At({.width = 64, .height = 64}) : nullptr;
  if (!bitmap) return;
  SDL_Surface* icon = ToSurface(*bitmap, SDL_PIXELFORMAT_ARGB8888);
  // SDL makes its own copy of the icon, so the surface can be freed at once.
  SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

void OpenDisplay() {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    throw std::runtime_error(std::string("can't open a window: ") + SDL_GetError());
  }
  // The driver without a screen is accepted when the environment names a driver itself.
  std::string driver = SDL_GetCurrentVideoDriver();
  // Without a display, the game would run unseen.
  if (driver == "offscreen" && !SDL_getenv("SDL_VIDEODRIVER")) {
    // Undone here because the destructor does not run when the constructor throws.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw std::runtime_error("can't open a window: there is no display");
  }
  // Our pixels would take a way through OpenGL there, which costs 100 MB and a second window.
  if (driver == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
}

// Comes before the window opens, so a wrong folder ends in a message that names the file.
void WantAssets() {
  std::string theme = resources::Folder() + "theme.xml";
  if (!files::Read(theme)) throw std::runtime_error("can't read the game's files: " + theme);
}

}  // namespace

Window::Window(World& world, const char* title, Vec2 size) : world_(world) {
  WantAssets();
  // Otherwise SDL would also report a touch as a mouse click, and the game would get it twice.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  OpenDisplay();
  // Has to follow OpenDisplay, as the size of the desktop is asked from SDL.
  if (size == Vec2()) size = DesktopSize();
  window_ = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.x),
                             int(size.y), SDL_WINDOW_RESIZABLE);
  if (!window_) throw std::runtime_error(SDL_GetError());
  SDL_SetWindowMinimumSize(window_, int(kDesignSize.x / 3), int(kDesignSize.y / 3));
  SetIcon(window_);
  // SDL can begin with text input switched on; from here on FollowFocus decides.
  SDL_StopTextInput();
  // Tells the world its size before the first frame, without waiting for an event, and asks for a
  // full first picture.
  HandleWindow(SDL_WINDOWEVENT_SIZE_CHANGED);
  kept_drawings::Open(files::DataFolder() + "/drawings");
  renderer_.AllowLatePictures();
  world_.activeSceneChanged.Listen(*this, [this] { isSceneNew_ = true; });
}

Window::~Window() {
  SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Run() {
  using Clock = std::chrono::steady_clock;
  Clock::time_point last = Clock::now(), next = last;
  while (!closed_ && !world_.QuitAsked()) {
    // While hidden, one event is waited for without using the processor, and then the rest are
    // taken. Any of them may bring the window back, so `hidden_` is tested again afterwards.
    SDL_Event event;
    // In the background the game rests.
    if (hidden_ && SDL_WaitEvent(&event)) Handle(event);
    while (SDL_PollEvent(&event)) Handle(event);
    if (hidden_) continue;
    Clock::time_point now = Clock::now();
    std::chrono::duration<float> passed = now - last;
    last = now;
    // `last` stands still while the window is hidden, so the first frame afterwards sees the whole
    // pause. The limit cuts it to 0.34 seconds.
    world_.Frame(std::min(passed.count(), kLongestFrame));
    FollowFocus();
    // Much of a new scene gets its texts and pictures with its first updates.
    if (!std::exchange(isSceneNew_, false)) Show();
    // Counted from the planned time, so small delays of the sleep don't add up; 60 frames a second
    // give steps of 16666 microseconds. After a slow frame the current time wins, and lost frames
    // are not made up. A rate of 0 counts as 1.
    next = std::max(next + std::chrono::microseconds(1000000 / std::max(1, world_.TargetFps())),
                    Clock::now());
    std::this_thread::sleep_until(next);
  }
  // As on a phone, where a game goes to the background before it ends.
  if (!hidden_) world_.Guard("pause", [this] { world_.paused.Raise(true); });
}

void Window::Handle(const SDL_Event& event) {
  Vec2 size = world_.ScreenPixels();
  // SDL counts y from the top, the game from the bottom: at a height of 100, y 0 becomes 99 and y
  // 99 becomes 0.
  auto place = [&](int x, int y) { return Vec2{float(x), size.y - 1 - float(y)}; };
  switch (event.type) {
    case SDL_QUIT:
      closed_ = true;
      break;
    case SDL_APP_DIDENTERBACKGROUND:
      // Phones report this in events of their own; they take the same way as a minimised window.
      HandleWindow(SDL_WINDOWEVENT_MINIMIZED);
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      HandleWindow(SDL_WINDOWEVENT_RESTORED);
      break;
    case SDL_WINDOWEVENT:
      HandleWindow(event.window.event);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) break;
      // Outside the window too, so that a drag ends.
      SDL_CaptureMouse(event.type == SDL_MOUSEBUTTONDOWN ? SDL_TRUE : SDL_FALSE);
      // The mouse acts as finger 0.
      world_.input->Finger(0, event.type == SDL_MOUSEBUTTONDOWN ? Touch::kBegan : Touch::kEnded,
                           place(event.button.x, event.button.y));
      break;
    case SDL_MOUSEMOTION:
      // Moving without the left button pressed is not passed on.
      if (event.motion.state & SDL_BUTTON_LMASK) {
        world_.input->Finger(0, Touch::kMoved, place(event.motion.x, event.motion.y));
      }
      break;
    case SDL_MOUSEWHEEL: {
      int x, y;
      SDL_GetMouseState(&x, &y);
      world_.input->Wheel(place(x, y), event.wheel.preciseY);
      break;
    }
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      int phase = event.type == SDL_FINGERDOWN     ? Touch::kBegan
                  : event.type == SDL_FINGERMOTION ? Touch::kMoved
                                                   : Touch::kEnded;
      // SDL gives touches as parts of the window from 0 to 1. At a height of 800, y 0.25 becomes
      // 600 from the bottom.
      Finger(event.tfinger.fingerId, phase,
             {event.tfinger.x * size.x, (1 - event.tfinger.y) * size.y});
      break;
    }
    case SDL_TEXTINPUT:
      world_.input->Type(event.text.text);
      break;
    case SDL_KEYDOWN:
      HandleKey(event.key.keysym.sym, event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI));
      break;
    default:
      break;
  }
}

void Window::HandleWindow(int event) {
  if (event == SDL_WINDOWEVENT_SIZE_CHANGED) {
    int width, height;
    SDL_GetWindowSize(window_, &width, &height);
    world_.SetScreenPixels({float(width), float(height)});
  }
  // What the window showed may be lost after these events, so the next Show copies everything.
  if (event == SDL_WINDOWEVENT_EXPOSED || event == SDL_WINDOWEVENT_SIZE_CHANGED) showAll_ = true;
  bool hides = event == SDL_WINDOWEVENT_MINIMIZED;
  // Leaves when nothing changes, so listeners hear of each pause and return once. A hidden window
  // comes back through the restored event alone, not through others such as a new size.
  if (hides == hidden_ || (!hides && event != SDL_WINDOWEVENT_RESTORED)) return;
  hidden_ = hides;
  world_.Guard("pause", [&] { world_.paused.Raise(hides); });
}

void Window::HandleKey(int key, bool withControl) {
  struct EditKey {
    int key;
    Input::EditKey edit;
  };
  constexpr EditKey kEditKeys[] = {
      {SDLK_BACKSPACE, Input::EditKey::kBackspace}, {SDLK_DELETE, Input::EditKey::kDelete},
      {SDLK_LEFT, Input::EditKey::kLeft},           {SDLK_RIGHT, Input::EditKey::kRight},
      {SDLK_HOME, Input::EditKey::kHome},           {SDLK_END, Input::EditKey::kEnd},
      {SDLK_RETURN, Input::EditKey::kEnter},        {SDLK_KP_ENTER, Input::EditKey::kEnter}};
  // Tested before the focus, so going back works while a field is being edited too.
  if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) return world_.input->Back();
  // With a focus, letters arrive as text events, and passing them here as well would give them
  // twice.
  if (!world_.input->Focus()) {
    if (key >= 'a' && key <= 'z') world_.input->Key(char(key));
    return;
  }
  for (const EditKey& candidate : kEditKeys) {
    if (candidate.key == key) return world_.input->Edit(candidate.edit);
  }
  if (withControl && key == SDLK_v) {
    // The text belongs to the caller and has to be released with SDL_free, which accepts null.
    char* text = SDL_GetClipboardText();
    if (text) world_.input->Type(text);
    SDL_free(text);
  }
}

void Window::Finger(int64_t id, int phase, Vec2 place) {
  // The game counts fingers from 0; the system's numbers can be anything.
  auto known = std::find(fingers_.begin(), fingers_.end(), id);
  if (known == fingers_.end()) {
    // A finger whose beginning was not seen is ignored.
    if (phase != Touch::kBegan) return;
    // Takes the lowest free place: ids 77 and 12 become fingers 0 and 1, and after 77 lifts, the
    // next new one is 0.
    known = std::find(fingers_.begin(), fingers_.end(), kNoFinger);
    if (known == fingers_.end()) known = fingers_.insert(known, id);
    *known = id;
  }
  world_.input->Finger(int(known - fingers_.begin()), static_cast<Touch::Phase>(phase), place);
  // Freed after the end was passed on. The place itself stays, so the numbers of the other fingers
  // don't shift.
  if (phase == Touch::kEnded) *known = kNoFinger;
}

// The keyboard is open while a field has the focus.
void Window::FollowFocus() {
  // Compared with SDL's own state, so input is started or stopped just when that differs.
  bool wanted = world_.input->Focus() != nullptr;
  if (wanted == (SDL_IsTextInputActive() == SDL_TRUE)) return;
  wanted ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Window::Show() {
  // Draw stands first so that it runs even when a full copy is already wanted.
  if (!renderer_.Draw(world_) && !showAll_) return;
  SDL_Surface* target = SDL_GetWindowSurface(window_);
  const Bitmap& screen = renderer_.Screen();
  // Picture and window can differ in size for a moment. `showAll_` is left as it is, so a full
  // copy still wanted is made later.
  if (!target || target->w != screen.Width() || target->h != screen.Height()) return;
  // A format without alpha, so that the pixels are copied and not blended with the old ones.
  SDL_Surface* source = ToSurface(screen, SDL_PIXELFORMAT_RGB888);
  std::vector<SDL_Rect> parts;
  for (const PixelBox& box : renderer_.Changed()) {
    parts.push_back({box.left, box.top, box.Width(), box.Height()});
  }
  if (showAll_) parts = {{0, 0, screen.Width(), screen.Height()}};
  // Each part is a copy, because the blit writes the clipped rectangle back and the list is still
  // needed for the update.
  for (SDL_Rect part : parts) SDL_BlitSurface(source, &part, target, &part);
  SDL_FreeSurface(source);
  if (!parts.empty()) SDL_UpdateWindowSurfaceRects(window_, parts.data(), int(parts.size()));
  showAll_ = false;
}

}  // namespace engine
