#pragma once
#include <optional>

#include "engine/draw/Painter.h"
#include "engine/motion/Animated.h"
#include "engine/ui/Visual.h"

namespace engine {

template <> struct Reading<Effect> {
  static Effect Read(const Json& json);
};

// Something drawn in the rectangle of its object. Data: "color", "alpha" (on top of the colour's), "raycast" (takes
// touches), "maskable" (false: no mask above cuts it), "effect" ("grey", or {"kind": "dissolve", "amount": 0.3,
// "color": "#FFD25E", "radius": [0, 12]}).
class Graphic : public Visual, public IFading, public IColored {
 public:
  Graphic();

  Color GetColor() const override { return color; }
  void SetColor(Color value) override { Change(color, value); }
  float GetAlpha() const override { return color.a; }
  void SetAlpha(float alpha) override { Change(color.a, alpha); }
  Color GetTint() const { return tint; }
  void SetTint(Color value) { Change(tint, value); }  // on top of the colour: the states of buttons

  // Its own copy: changing it touches no other.
  const Effect& GetEffect() const { return effect; }
  void SetEffect(const Effect& value) { Change(effect, value); }

  bool TakesTouch() const { return raycast ? *raycast : TakesTouchUnasked(); }
  void SetRaycast(bool on) { raycast = on; }
  bool IsMaskable() const { return maskable; }

  virtual void Paint(Painter& painter, Area area) = 0;       // in the object's own space
  virtual bool Covers(Vec2 place) const { return true; }     // a touch inside the rectangle, in the object's own space
  virtual Color PaintColor() const { return color * tint; }  // what everything drawn is multiplied with

 protected:
  virtual bool TakesTouchUnasked() const { return true; }
  template <class V> void Change(V& value, const V& wanted) {
    if (value == wanted) return;
    value = wanted;
    Redraw();
  }

 private:
  Color color = field("color", Color{});
  Color tint;
  Effect effect = field("effect");
  std::optional<bool> raycast = maybe("raycast");
  bool maskable = field("maskable", true);
};

}  // namespace engine
