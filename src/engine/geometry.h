#pragma once

#include <cstdint>

namespace engine {

// A point, size or direction. y grows upwards everywhere but in pictures.
struct Vec2 {
  float x = 0;
  float y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
  constexpr Vec2 operator/(float k) const { return {x / k, y / k}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr bool operator==(const Vec2&) const = default;
  float Length() const;
};

constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }

// What layouts are made for. Longer and wider screens show more.
inline constexpr Vec2 kDesignSize{800, 1280};

// A rectangle by its lower left corner and its size.
struct Rect {
  Vec2 min;
  Vec2 size;

  constexpr Vec2 Max() const { return min + size; }
  constexpr Vec2 Centre() const { return min + size * 0.5f; }
  constexpr bool Contains(Vec2 p) const {
    return p.x >= min.x && p.y >= min.y && p.x < min.x + size.x && p.y < min.y + size.y;
  }
  constexpr bool operator==(const Rect&) const = default;
};

// Distances from the edges of a rectangle.
struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;

  constexpr bool operator==(const Edges&) const = default;
};

// A colour of four components from 0 to 1, not premultiplied.
struct Color {
  float r = 1;
  float g = 1;
  float b = 1;
  float a = 1;

  constexpr bool operator==(const Color&) const = default;
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
};

constexpr Color Lerp(Color a, Color b, float t) {
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t,
          a.a + (b.a - a.a) * t};
}

// A plane transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  constexpr bool operator==(const Affine&) const = default;
  static Affine From(Vec2 position, float degrees, Vec2 scale);
  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  Affine operator*(const Affine& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b,        a * o.c + c * o.d,
            b * o.c + d * o.d, a * o.tx + c * o.ty + tx, b * o.tx + d * o.ty + ty};
  }
  bool IsFlat() const { return a * d == b * c; }
  // The way back; a flattened transform (scale 0) gives the origin for every point.
  Affine Inverse() const {
    float det = a * d - b * c;
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    Affine inverse{d / det, -b / det, -c / det, a / det, 0, 0};
    inverse.tx = -(inverse.a * tx + inverse.c * ty);
    inverse.ty = -(inverse.b * tx + inverse.d * ty);
    return inverse;
  }
};

}  // namespace engine
