/*
 * Builds a disc of sectors and spins it to a chosen one. CoSpin swings back, turns, and then
 * centres the sector; meanwhile Follow keeps the speed that Skip reads and the peg that moves the
 * pointer. Skip sets a flag and may cut the running tween, and CoSpin then plans a shorter way.
 * SetCount stops a running spin.
 */
#include "shell/widgets/PrizeWheel.h"

#include "engine/base/Random.h"
#include "engine/ui/Text.h"

namespace shell {
namespace {
const Component::Known<PrizeWheel> known;
}

void PrizeWheel::OnCreate() { SetCount(count); }

void PrizeWheel::SetCount(int wanted) {
  for (Object* one : std::exchange(sectors, {}))
    if (one) one->Destroy();
  count = wanted;
  step = 360 / static_cast<float>(std::max(1, count));
  for (int i = 0; i < count && disc && sector; ++i) {
    Object* one = sector.Build(disc);
    one->SetRotation(-Angle(i));
    sectors.push_back(one);
  }
  Rest();
}

Object* PrizeWheel::Sector(int index) const { return index >= 0 && index < Count() ? sectors[index].Get() : nullptr; }

void PrizeWheel::SetTexts(const std::vector<std::string>& texts) {
  for (size_t i = 0; i < std::min(texts.size(), sectors.size()); ++i)
    if (auto* text = sectors[i] ? sectors[i]->GetBelow<Text>() : nullptr) text->SetText(texts[i]);
}

// A swing back first, as a hand does. It comes to rest somewhere within the sector, and then moves to its middle.
Routine PrizeWheel::CoSpin(int chosen, bool isQuick) {
  if (!disc || count < 1) co_return;
  Settle();
  isSkipping = false;
  speed = 0;
  float from = Turned() + step / 2, to = way * Angle(chosen % count);
  // Down to the sector's nearest place below `from`, then whole turns more. From rest with 12
  // sectors and 4 turns, sector 3: `from` is 15, and 90 less 360 * (1 + 4) is -1710.
  to -= 360 * (std::ceil((to - from) / 360) + static_cast<float>(isQuick ? 1 : turns));
  peg = static_cast<int>(std::floor(from / step));
  co_await RotateTo(disc, way * from, 0.3f).SetEase(Ease::OutSine);
  // Skipped during the swing: one whole turn is left, so 4 turns lose 3.
  if (std::exchange(isSkipping, false) && !std::exchange(isQuick, true)) to += 360 * static_cast<float>(turns - 1);
  // A sector ends half a step from its middle, so 0.36 stays inside it.
  float rest = to + Random::Shared().Range(-0.36f, 0.36f) * step;
  turned = from;
  co_await RotateTo(disc, way * rest, isQuick ? duration / 3 : duration).SetEase(ease).OnStep([this] { Follow(); });
  if (isSkipping) {
    float now = Turned();
    // Drops whole turns until less than 630 degrees are left, so 1510 becomes 430 and the goal is
    // still the same sector.
    for (; now - rest >= 630; rest += 360) to += 360;
    // OutQuad starts at twice its mean speed, so this time carries on at the present speed without
    // a jolt, unless the cap is shorter.
    co_await RotateTo(disc, way * rest, std::min(2 * (now - rest) / speed, duration / 2))
        .SetEase(Ease::OutQuad)
        .OnStep([this] { Follow(); });
  }
  co_await RotateTo(disc, way * to, 0.35f).SetEase(Ease::InOutSine);
  disc->SetRotation(Angle(chosen % count));
  Landed.Raise();
  // An odd number of loops ends lit.
  if (light) FadeTo(light, 1, 0.2f).SetLoops(5, Loops::Yoyo).SetEase(Ease::InOutSine);
  co_await Seconds(shown);
}

// What is slow already needs no hurry.
void PrizeWheel::Skip() {
  if (isSkipping || (speed > 0 && speed < 180)) return;
  isSkipping = true;
  if (speed > 0) KillTweens(disc);
}

void PrizeWheel::Follow() {
  // At least 1: Skip takes 0 for a spin that has not begun, and CoSpin divides by the speed.
  if (float before = std::exchange(turned, Turned()); Time().delta > 0)
    speed = std::max(1.0f, (before - turned) / Time().delta);
  int now = static_cast<int>(std::floor((Turned() + step / 2) / step));
  if (std::exchange(peg, now) == now) return;
  Passed.Raise();
  if (!pointer) return;
  KillTweens(pointer);
  pointer->SetRotation(bend);
  RotateTo(pointer, 0, 0.18f).SetEase(Ease::OutBack);
}

void PrizeWheel::Stop() {
  StopRoutines();
  Settle();
}

void PrizeWheel::Rest() {
  Stop();
  if (disc) disc->SetRotation(0);
}

void PrizeWheel::Settle() {
  for (Object* one : {disc.Get(), pointer.Get()})
    if (one) KillTweens(one);
  if (pointer) pointer->SetRotation(0);
  if (!light) return;
  KillTweens(light);
  // The light must be an IFading, or the cast throws.
  dynamic_cast<IFading&>(*light).SetAlpha(0);
}

}  // namespace shell
