#pragma once
#include <span>

#include "engine/base/Enum.h"
#include "engine/draw/Picture.h"

namespace engine {

// How a picture is drawn. Rounded corners are a shape, not an effect (Painter::DrawRounded), so they go with any of
// these.
struct Effect {
  enum class Kind {
    Plain,
    Additive,  // adds light to what is below
    Grey,      // amount 0 to 1
    Dissolve,  // amount 0 (whole) to 1 (gone); color glows along the edge
    Blur,     // radius in canvas units: across and up; (0, 12) for spinning symbols; without a picture: what lies below
    Outline,  // radius.x wide, in color, around the shape of the picture
    Highlight,  // amount 0 to 1 towards color
    Screen,     // lightens what is below, and never beyond white
    Multiply,   // darkens what is below, as coloured glass does
  };
  Kind kind = Kind::Plain;
  float amount = 1;
  Vec2 radius;
  Color color;
  PicturePtr noise;  // for Dissolve: brightness says when a place goes; none is the built-in noise

  static Effect Additive() { return {Kind::Additive}; }
  static Effect Grey(float amount = 1) { return {Kind::Grey, amount}; }
  static Effect Dissolve(float amount, Color edge = {1, 1, 1, 0}) { return {Kind::Dissolve, amount, {}, edge}; }
  static Effect Blur(Vec2 radius) { return {Kind::Blur, 1, radius}; }
  static Effect Outline(float width, Color color) { return {Kind::Outline, 1, {width, width}, color}; }
  static Effect Highlight(float amount, Color color = {}) { return {Kind::Highlight, amount, {}, color}; }
  friend bool operator==(const Effect&, const Effect&) = default;
};

constexpr EnumName<Effect::Kind> effectNames[] = {
    {Effect::Kind::Plain, "plain"},         {Effect::Kind::Additive, "additive"}, {Effect::Kind::Grey, "grey"},
    {Effect::Kind::Dissolve, "dissolve"},   {Effect::Kind::Blur, "blur"},         {Effect::Kind::Outline, "outline"},
    {Effect::Kind::Highlight, "highlight"}, {Effect::Kind::Screen, "screen"},     {Effect::Kind::Multiply, "multiply"}};
constexpr std::span<const EnumName<Effect::Kind>> NamesOf(Effect::Kind) { return effectNames; }

}  // namespace engine
