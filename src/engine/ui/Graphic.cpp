/*
 * Reads a graphic's look from data. An effect may be a bare word for its kind or an object with
 * details.
 */
#include "engine/ui/Graphic.h"

namespace engine {

Graphic::Graphic() : Visual(Role::Graphic) {
  std::optional<float> alpha = maybe("alpha");
  // Multiplied, not replaced: a colour with alpha 0.5 and an "alpha" of 0.5 give 0.25.
  if (alpha) color.a *= *alpha;
}

Effect Reading<Effect>::Read(const Json& json) {
  Effect effect;
  const Json& kind = json.IsText() ? json : json["kind"];
  effect.kind = Reading<Effect::Kind>::Read(kind, Effect::Kind::Plain);
  effect.amount = static_cast<float>(json["amount"].Double(1));
  effect.color = Reading<Color>::Read(json["color"], effect.color);
  effect.radius = Reading<Vec2>::Read(json["radius"], effect.radius);
  if (const Json* noise = json.Find("noise")) effect.noise = Picture::Find(noise->Text());
  return effect;
}

}  // namespace engine
