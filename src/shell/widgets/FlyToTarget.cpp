/*
 * Sends pooled pictures from a place to a target, one after another. Fly makes one Journey that
 * all its pieces share, Launch moves a single piece, and Arrive pulses the target, reports the
 * piece and counts down to `done`.
 */
#include "shell/widgets/FlyToTarget.h"

#include "engine/base/Random.h"
#include "engine/ui/Image.h"

namespace shell {
namespace {
const Component::Known<FlyToTarget> known;
constexpr float burstPart = 0.3f;  // of the way's time, in which a piece leaves its place
}  // namespace

void FlyToTarget::Fly(Flight flight) {
  auto journey = std::make_shared<Journey>();
  journey->target = flight.to;
  // A count of 0 or less still sends one piece, so that `done` is reached.
  journey->left = std::max(1, flight.count);
  journey->end = flight.to ? flight.to->WorldCenter() : flight.from;
  journey->flight = std::move(flight);
  // With an interval of 0.06, piece 3 leaves 0.18 s after the first.
  for (int i = 0; i < journey->left; ++i)
    CallLater(this, journey->flight.delay + interval * static_cast<float>(i), [=, this] { Launch(journey, i); });
}

void FlyToTarget::Launch(const std::shared_ptr<Journey>& journey, int number) {
  if (!pool) pool = std::make_unique<ObjectPool>(piece, Host());
  Ref<Object> one = pool->Take(Host());
  if (auto* image = one->GetBelow<Image>()) image->SetPictureName(journey->flight.picture);
  one->SetSize({journey->flight.size, journey->flight.size});
  one->SetWorldPosition(journey->flight.from);

  // Out to a side first, then in a bow to the target, wherever that stands by then.
  float angle = Random::Shared().Next(0, 360) * std::numbers::pi_v<float> / 180;
  Vec2 aside = journey->flight.from + Vec2{std::cos(angle), std::sin(angle)} * burst;
  auto way = TweenValue(one, 0, 1, duration, [=](float part) {
    // Keeps the last known place: if the target is destroyed, the pieces still fly there and
    // arrive.
    if (journey->target) journey->end = journey->target->WorldCenter();
    // `out` runs in the first 0.3 of the time and `in` in the rest. At part 0.15, out is 0.5 and
    // the piece is 0.75 of the way aside; at 0.65, in is 0.5 and it has gone a quarter of the way
    // to the target. The scale goes from 0.5 to 1 and ends at 0.65.
    float out = std::min(part / burstPart, 1.0f), in = Clamp01((part - burstPart) / (1 - burstPart));
    Vec2 start = journey->flight.from + (aside - journey->flight.from) * (1 - (1 - out) * (1 - out));
    one->SetWorldPosition(start + (journey->end - start) * (in * in));
    one->SetScale(0.5f + 0.5f * out - 0.35f * in * in);
  });
  // Linear, because the formulas above already do the easing.
  way.SetEase(Ease::Linear).OnComplete([=, this] {
    ObjectPool::Recycle(one);
    Arrive(journey, number);
  });
}

void FlyToTarget::Arrive(const std::shared_ptr<Journey>& journey, int number) {
  if (Object* target = journey->target) {
    // Finishes the pulse of the piece before, so that the new one starts from the target's normal
    // scale.
    journey->pulse.Complete();
    journey->pulse = PunchScale(target, {0.1f, 0.1f}, 0.2f, 1, 0);
  }
  if (journey->flight.arrived) journey->flight.arrived(number);
  if (--journey->left == 0 && journey->flight.done) journey->flight.done();
}

}  // namespace shell
