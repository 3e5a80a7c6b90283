/*
 * Maps a part from 0 to 1 to a value, by a named easing or by cubic pieces between key points.
 * Eased finds the family and direction from the enum's number and mirrors In for the ways out and
 * through. Read makes a curve from JSON, with Through working out the slopes where they are not
 * given. Once a curve has keys, its easing is not used.
 */
#include "engine/motion/Curve.h"

namespace engine {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

constexpr EnumName<Ease> names[] = {
    {Ease::Linear, "Linear"},           {Ease::InSine, "InSine"},
    {Ease::OutSine, "OutSine"},         {Ease::InOutSine, "InOutSine"},
    {Ease::InQuad, "InQuad"},           {Ease::OutQuad, "OutQuad"},
    {Ease::InOutQuad, "InOutQuad"},     {Ease::InCubic, "InCubic"},
    {Ease::OutCubic, "OutCubic"},       {Ease::InOutCubic, "InOutCubic"},
    {Ease::InQuart, "InQuart"},         {Ease::OutQuart, "OutQuart"},
    {Ease::InOutQuart, "InOutQuart"},   {Ease::InQuint, "InQuint"},
    {Ease::OutQuint, "OutQuint"},       {Ease::InOutQuint, "InOutQuint"},
    {Ease::InExpo, "InExpo"},           {Ease::OutExpo, "OutExpo"},
    {Ease::InOutExpo, "InOutExpo"},     {Ease::InCirc, "InCirc"},
    {Ease::OutCirc, "OutCirc"},         {Ease::InOutCirc, "InOutCirc"},
    {Ease::InBack, "InBack"},           {Ease::OutBack, "OutBack"},
    {Ease::InOutBack, "InOutBack"},     {Ease::InElastic, "InElastic"},
    {Ease::OutElastic, "OutElastic"},   {Ease::InOutElastic, "InOutElastic"},
    {Ease::InBounce, "InBounce"},       {Ease::OutBounce, "OutBounce"},
    {Ease::InOutBounce, "InOutBounce"},
};

// The ways in, by family; the ways out and through are mirrored from them.
float In(int family, float t) {
  // The families stand in the enum's order, from sine as 0 to bounce as 9.
  switch (family) {
    case 0:
      return 1 - std::cos(t * pi / 2);
    case 1:
      return t * t;
    case 2:
      return t * t * t;
    case 3:
      return t * t * t * t;
    case 4:
      return t * t * t * t * t;
    case 5:
      // The power still gives about 0.001 at 0, so the start is set to 0 outright.
      return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
    case 6:
      return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    case 7:
      // Below about 0.63 the bracket is negative: the value first goes back under 0. At 1 it is
      // 2.70158 - 1.70158 = 1.
      return t * t * (2.70158f * t - 1.70158f);
    case 8:
      // Both ends are given exactly, since the power is not yet 0 at the start.
      return t <= 0 || t >= 1 ? t : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f);
    default: {
      // The bounce is written as its way out, so time and value are both turned round. The
      // parabolas meet at 1 and dip to 0.75, 0.9375 and 0.984375 in turn.
      t = 1 - t;
      constexpr float k = 7.5625f;
      float out = t < 1 / 2.75f    ? k * t * t
                  : t < 2 / 2.75f  ? k * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f
                  : t < 2.5 / 2.75 ? k * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f
                                   : k * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f;
      return 1 - out;
    }
  }
}

}  // namespace

std::span<const EnumName<Ease>> NamesOf(Ease) { return names; }

float Eased(Ease ease, float t) {
  if (ease == Ease::Linear) return t;
  // InOutCubic is 9 in the enum: number 8, family 2, remainder 2. So Linear must stay first, and
  // the rest in threes of in, out and through.
  int number = static_cast<int>(ease) - 1, family = number / 3;
  switch (number % 3) {
    case 0:
      return In(family, t);
    case 1:
      return 1 - In(family, 1 - t);
    default:
      // Each half is the way in at double speed and half height; they meet at 0.5.
      return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
  }
}

Curve Curve::Through(const std::vector<Vec2>& points, bool linear) {
  std::vector<Key> keys;
  auto slope = [&](size_t a, size_t b) {
    float span = points[b].x - points[a].x;
    return span > 0 ? (points[b].y - points[a].y) / span : 0;
  };
  for (size_t i = 0; i < points.size(); ++i) {
    size_t before = i ? i - 1 : i, after = i + 1 < points.size() ? i + 1 : i;
    // A smooth point takes the slope between its neighbours, the same on both sides: (0, 0), (0.5,
    // 1), (1, 1) give 1 in the middle. Linear takes each side by itself, here 2 in and 0 out.
    float in = slope(before, linear ? i : after), out = slope(linear ? i : before, after);
    keys.push_back({points[i].x, points[i].y, in, out});
  }
  return Curve(std::move(keys));
}

float Curve::operator()(float time) const {
  if (keys.empty()) return Eased(ease, time);
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  // Keys must be sorted by time. The two returns above leave only times between keys, so both
  // neighbours exist and the span is above 0.
  auto b = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  auto a = b - 1;
  float span = b->time - a->time, t = (time - a->time) / span, t2 = t * t, t3 = t2 * t;
  // The slopes are per unit of time while t runs from 0 to 1 within the piece, hence the factor
  // `span`.
  return (2 * t3 - 3 * t2 + 1) * a->value + (t3 - 2 * t2 + t) * span * a->out + (3 * t2 - 2 * t3) * b->value +
         (t3 - t2) * span * b->in;
}

Curve Reading<Curve>::Read(const Json& json) {
  // An unknown name gives Linear.
  if (json.IsText()) return ParseEnum<Ease>(json.Text()).value_or(Ease::Linear);
  bool linear = json.Has("linear");
  const Json& list = linear ? json["linear"] : json;
  std::vector<Vec2> points;
  std::vector<Curve::Key> keys;
  for (const Json& key : list.Items()) {
    auto part = [&](int i) { return static_cast<float>(key[i].Double()); };
    points.push_back({part(0), part(1)});
    if (key.Size() >= 4) keys.push_back({part(0), part(1), part(2), part(3)});
  }
  if (points.empty()) return {};
  // Given slopes count only if each point has them; a single point without them has all slopes
  // worked out anew.
  return keys.size() == points.size() ? Curve(std::move(keys)) : Curve::Through(points, linear);
}

}  // namespace engine
