#pragma once
#include <span>
#include <vector>

#include "engine/data/Field.h"

namespace engine {

enum class Ease {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce,
};
std::span<const EnumName<Ease>> NamesOf(Ease);

float Eased(Ease ease, float part);  // 0 to 1 in; what overshoots comes out above 1

// How a value travels over 0 to 1: an easing by its name, or key points joined smoothly.
//   "OutBack"     [[0, 0], [0.8, 1.03], [1, 1]]     [[0, 0, slopeIn, slopeOut], ...]     {"linear": [[0, 0], [1, 1]]}
class Curve {
 public:
  struct Key {
    float time, value, in, out;
  };
  Curve(Ease ease = Ease::Linear) : ease(ease) {}
  explicit Curve(std::vector<Key> keys) : keys(std::move(keys)) {}
  static Curve Through(const std::vector<Vec2>& points, bool linear = false);
  float operator()(float time) const;
  const std::vector<Key>& Keys() const { return keys; }

 private:
  Ease ease = Ease::Linear;
  std::vector<Key> keys;
};

template <> struct Reading<Curve> {
  static Curve Read(const Json& json);
};

}  // namespace engine
