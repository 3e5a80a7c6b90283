#include "slots/kit/cells/Flight.h"

#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"

namespace slots {
namespace {

// Sparks of what flies stay where they came out, as a trail, and burn down after it has arrived.
class Wake : public Component {
 public:
  void OnCreate() override { before = Host()->World(); }
  void OnFrame() override {
    auto* sparks = Get<Particles>();
    const Matrix& now = Host()->World();
    Matrix moved = now.Inverse() * std::exchange(before, now);
    for (auto& one : sparks->Flying()) one.place = moved(one.place);
    if (isLeft && !sparks->IsAlive()) Host()->Destroy();
  }
  void StayBehind(Object* sky) {
    isLeft = true;
    Get<Particles>()->Stop();
    Host()->SetParent(sky, true);
  }

 private:
  Matrix before;
  bool isLeft = false;
};

}  // namespace

Flights& Flights::Below(Object* sky) {
  auto* flights = sky->Get<Flights>();
  return flights ? *flights : *sky->Add<Flights>();
}

Tween Flights::Send(Object* one, Vec2 from, Vec2 to, float seconds, float arc, float sizeThere) {
  std::erase_if(flying, [](const Ref<Object>& gone) { return !gone; });
  flying.emplace_back(one);
  one->SetWorldPosition(from);
  for (Particles* sparks : one->GetAllBelow<Particles>())
    if (sparks->Host() != one) sparks->Host()->Add<Wake>();
  if (sizeThere != 1) ScaleTo(one, one->Rect().scale * sizeThere, seconds).SetEase(Ease::InQuad);
  Tween flight = FollowPath(one, {from, (from + to) * 0.5f + Vec2{0, arc}, to}, PathKind::CatmullRom, seconds);
  flight.SetEase(Ease::InQuad).OnComplete([this, one = Ref(one)] {
    if (!one) return;
    for (Wake* wake : one->GetAllBelow<Wake>()) wake->StayBehind(Host());
    one->Destroy();
  });
  return flight;
}

Routine Flights::CoArrive() {
  while (std::ranges::any_of(flying, [](const Ref<Object>& one) { return bool(one); })) co_await NextFrame();
}

void Flights::Clear() {
  for (const Ref<Object>& one : std::exchange(flying, {}))
    if (one) one->Destroy();
  for (Wake* wake : Host()->GetAllBelow<Wake>(Inactive::Include)) wake->Host()->Destroy();
}

Tween FlyAmount(const std::string& amount, Vec2 from, Object* to, float seconds) {
  return to ? FlyAmount(amount, to, from, to->WorldCenter(), seconds) : Tween();
}

Tween FlyAmount(const std::string& amount, Object* sky, Vec2 from, Vec2 to, float seconds) {
  auto* text = Template("slots/FlyingAmount").Build<Text>(sky);
  text->SetText(amount);
  return Flights::Below(sky).Send(text->Host(), from, to, seconds, 60);
}

}  // namespace slots
