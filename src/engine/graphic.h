#pragma once

#include "engine/component.h"
#include "engine/geometry.h"

namespace engine {

class Painter;

// Something that is drawn on its object's rectangle and, unless told otherwise, stops touches.
class Graphic : public Component {
 public:
  const Color& GetColor() const { return color_; }
  void SetColor(const Color& color);
  void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }
  // Darkens it without touching its colour, as a finger on a button does.
  void SetShade(float shade);
  // What it is drawn with: colour and shade.
  Color ShadedColor() const { return Shaded(color_); }
  bool takesTouches = true;

  // The size that shows it whole.
  virtual Vec2 PreferredSize() { return {}; }
  virtual void Draw(Painter&) {}

 protected:
  Color Shaded(const Color& color) const {
    return {color.r * shade_, color.g * shade_, color.b * shade_, color.a};
  }

 private:
  Color color_;
  float shade_ = 1;
};

// Catches touches on an area without a picture.
class TouchArea : public Graphic {};

// Fades everything below it together, and can shut it off from touches.
class Group : public Component {
 public:
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha);
  bool CanBeTouched() const override { return interactable; }
  bool interactable = true;
  bool takesTouches = true;

 private:
  float alpha_ = 1;
};

// Hides what lies outside its rectangle.
class Mask : public Component {};

}  // namespace engine
