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

static Text* Flying(const std::string& amount, Object* sky) {
  auto* text = Template("slots/FlyingAmount").Build<Text>(sky);
  text->SetText(amount);
  return text;
}

// It shrinks and fades as it arrives: what counts it stays readable.
Tween FlyAmount(const std::string& amount, Vec2 from, Object* to, float seconds) {
  if (!to) return {};
  Text* text = Flying(amount, to);
  FadeTo(text, 0, seconds * 0.15f).SetDelay(seconds * 0.85f);
  return Flights::Below(to).Send(text->Host(), from, to->WorldCenter(), seconds, 60, 0.5f);
}

Tween FlyAmount(const std::string& amount, Object* sky, Vec2 from, Vec2 to, float seconds) {
  return Flights::Below(sky).Send(Flying(amount, sky)->Host(), from, to, seconds, 60);
}

}  // namespace slots
