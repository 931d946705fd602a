#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"

namespace engine {

class InputField;

// One finger on the screen.
struct Touch {
  enum Phase { kBegan, kMoved, kStationary, kEnded, kCancelled };
  int finger = 0;
  Phase phase = kBegan;
  Vec2 pixels;  // y up
  Vec2 world;
  Vec2 startPixels;
  Vec2 movedPixels;  // since the last frame
};

// A component that hears touches on its object. A touch goes to the front-most graphic under the
// finger and from there to the nearest object above that takes it: each operation says whether it
// did. All touchables of an object hear it together. A drag begins after a few pixels; once taken,
// it ends the press and there is no tap. Nor does a quick second tap reach what has only come since
// the first: it is meant for what stood there then. Buttons that cost something take no late ones
// either (Button::costs).
class Touchable : public Component {
 public:
  virtual bool OnPress(const Touch&) { return false; }
  virtual void OnRelease(const Touch&) {}
  virtual bool OnTap(const Touch&) { return false; }
  virtual bool OnDragBegin(const Touch&) { return false; }
  virtual void OnDrag(const Touch&) {}
  virtual void OnDragEnd(const Touch&) {}
  // Positive steps go up.
  virtual bool OnWheel(float) { return false; }
};

// What the player's fingers and keys do. The window (or a test) reports raw events; the frame hands
// them on.
class Input {
 public:
  // --- For the game ---
  // Touches of this frame; one at most while multi-touch is off.
  const std::vector<Touch>& Touches() const { return touches_; }
  void SetMultiTouch(bool on) { multiTouch_ = on; }
  // The back key of the phone, Escape on a desktop, went down in this frame.
  bool BackPressed() const { return backPressed_; }
  // A key of a keyboard, by its lower-case letter, went down in this frame.
  bool KeyPressed(char key) const { return keys_.find(key) != std::string::npos; }
  // The front-most object that takes touches at this point.
  Object* At(Vec2 world) const;
  // The field that the player types into; the window opens the keyboard for it.
  InputField* Focus() const;
  // This goes, or shows something else: who has just touched it saw nothing of what is there now.
  void Outdate(const Object& seen);

  // --- For the window and for tests ---
  void Finger(int finger, Touch::Phase phase, Vec2 pixels);
  void Back() { nextBack_ = true; }
  void Key(char key) { nextKeys_ += key; }
  void Wheel(Vec2 pixels, float steps);
  // Goes to the input field that has the focus.
  void Type(std::string_view utf8);
  enum class EditKey { kBackspace, kDelete, kLeft, kRight, kHome, kEnd, kEnter };
  void Edit(EditKey key);

  // Begins a frame: hands the collected events on.
  void Advance();

 private:
  friend class InputField;
  // Who took the press and the drag of a finger.
  struct Held {
    int finger = 0;
    Ref<Object> under, pressed, dragged;
    bool dragRefused = false;
    bool isUnseen = false;
  };
  bool Merge(const Touch& event);
  void Hand(const Touch& touch);
  // Whether a tap there is still meant for what the last one was on.
  bool IsUnseen(const Object& touched, Vec2 place) const;
  void Press(Held& held, const Touch& touch);
  void Drag(Held& held, const Touch& touch);
  void Lift(const Held& held, const Touch& touch);

  std::vector<Touch> touches_, next_;
  std::vector<Held> held_;
  // The last touch. Its time is when the finger was lifted, or when what it was on went.
  struct {
    Ref<Object> on;
    bool isThere = false, isOutdated = false;
    Vec2 place;
    double time = -1;
  } last_;
  std::string keys_, nextKeys_;
  bool backPressed_ = false, nextBack_ = false, multiTouch_ = true;
  Ref<InputField> focus_;
};

}  // namespace engine
