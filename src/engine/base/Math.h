/*
 * Small value types for drawing and layout: points, colours, rectangles, margins and affine
 * matrices. They own nothing and are passed by value, and operations give a new value except for
 * the two assigning operators of Vec2. Area and Matrix are built on Vec2. Comparisons are exact,
 * float by float, so results that differ by rounding are unequal.
 */
#pragma once
#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "engine/Layers.h"

namespace engine {

// Canvas units, y upwards, unless a name says pixels.
struct Vec2 {
  float x = 0, y = 0;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
  // Part by part, not a dot product: (2, 3) * (4, 5) is (8, 15).
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float f) { return {a.x * f, a.y * f}; }
  friend Vec2 operator*(float f, Vec2 a) { return a * f; }
  friend Vec2 operator/(Vec2 a, float f) { return {a.x / f, a.y / f}; }
  friend Vec2 operator/(Vec2 a, Vec2 b) { return {a.x / b.x, a.y / b.y}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  friend bool operator==(const Vec2&, const Vec2&) = default;
  float Length() const { return std::hypot(x, y); }
};

// `t` isn't clamped: Lerp(0, 10, 1.5) gives 15. Callers that must stay between the ends pass it
// through Clamp01.
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline float Clamp01(float t) { return std::clamp(t, 0.0f, 1.0f); }

// Colour parts from 0 to 1, not premultiplied.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  // Works as a tint: the default white leaves the other colour as it is, and alphas multiply too.
  friend Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
  friend bool operator==(const Color&, const Color&) = default;
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  static Color Parse(std::string_view text, Color fallback);       // "#RRGGBB", "#RRGGBBAA" or "#RGB"
  static Color Parse(std::string_view text);                       // white when it is no colour
  static Color FromHsv(float hue, float saturation, float value);  // each 0 to 1
  std::string Text() const;                                        // "#RRGGBBAA"
};

inline Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// A rectangle by its lower left corner and its size.
struct Area {
  Vec2 min, size;
  Vec2 Max() const { return min + size; }
  Vec2 Center() const { return min + size * 0.5f; }
  float Left() const { return min.x; }
  float Right() const { return min.x + size.x; }
  float Bottom() const { return min.y; }
  float Top() const { return min.y + size.y; }
  // The left and bottom edges belong to the area, the right and top ones don't, so a point on the
  // border between two neighbours is in one of them only.
  bool Contains(Vec2 p) const { return p.x >= min.x && p.y >= min.y && p.x < Right() && p.y < Top(); }
  bool Overlaps(const Area& o) const {
    // Strict comparisons: areas that merely touch at an edge don't overlap.
    return min.x < o.Right() && o.min.x < Right() && min.y < o.Top() && o.min.y < Top();
  }
  Area Intersection(const Area& o) const {
    Vec2 low{std::max(min.x, o.min.x), std::max(min.y, o.min.y)};
    Vec2 high{std::min(Right(), o.Right()), std::min(Top(), o.Top())};
    // Where the two don't meet, the size is held at 0 instead of going negative: 0 to 10 and 15 to
    // 20 give a width of 0 at 15.
    return {low, {std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)}};
  }
  friend bool operator==(const Area&, const Area&) = default;
};

// Left, right, top and bottom margins.
struct Insets {
  float left = 0, right = 0, top = 0, bottom = 0;
  friend bool operator==(const Insets&, const Insets&) = default;
};

// A two-dimensional affine transformation: p -> (a x + c y + tx, b x + d y + ty).
struct Matrix {
  // The defaults are the identity. (a, b) is where the x axis goes, (c, d) where the y axis goes.
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  static Matrix Move(Vec2 by) { return {1, 0, 0, 1, by.x, by.y}; }
  static Matrix Scale(Vec2 by) { return {by.x, 0, 0, by.y, 0, 0}; }
  // Counterclockwise, as y points upwards: 90 degrees take (1, 0) to (0, 1).
  static Matrix Rotate(float degrees) {
    float r = degrees * std::numbers::pi_v<float> / 180, s = std::sin(r), k = std::cos(r);
    return {k, s, -s, k, 0, 0};
  }
  Vec2 operator()(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // For distances and directions, which moving the origin must not change: tx and ty are left out.
  Vec2 Direction(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }
  // (m * n)(p) is m(n(p)).
  friend Matrix operator*(const Matrix& m, const Matrix& n) {
    return {m.a * n.a + m.c * n.b, m.b * n.a + m.d * n.b,          m.a * n.c + m.c * n.d,
            m.b * n.c + m.d * n.d, m.a * n.tx + m.c * n.ty + m.tx, m.b * n.tx + m.d * n.ty + m.ty};
  }
  // The factor by which areas grow; negative when the matrix mirrors.
  float Determinant() const { return a * d - b * c; }
  Matrix Inverse() const {  // a matrix that scales to 0 has none: all zeros
    float det = Determinant();
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    Matrix m{d / det, -b / det, -c / det, a / det, 0, 0};
    // Undoing q = L(p) + t gives p = L⁻¹(q) - L⁻¹(t), so the offset must pass through the inverted
    // part before its sign turns. Scaling by 2 and then moving by 5 is undone by scaling by 0.5
    // and moving by -2.5: 9 goes back to 2.
    Vec2 t = m.Direction({tx, ty});
    m.tx = -t.x;
    m.ty = -t.y;
    return m;
  }
  friend bool operator==(const Matrix&, const Matrix&) = default;
};

}  // namespace engine
