#include "slots/kit/cells/Flight.h"

#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"

namespace slots {
namespace {

// Add it to the particles of an object that flies. The sparks stay where they appeared, as a trail, and go on burning
// after the object has arrived.
class Trail : public Component {
 public:
  void OnCreate() override { before = Host()->World(); }
  void OnFrame() override {
    auto* sparks = Need<Particles>();
    const Matrix& now = Host()->World();
    Matrix moved = now.Inverse() * std::exchange(before, now);
    for (auto& one : sparks->Flying()) one.place = moved(one.place);
    if (isLeft && !sparks->IsAlive()) Host()->Destroy();
  }
  void StayBehind(Object* trailParent) {
    isLeft = true;
    Need<Particles>()->Stop();
    Host()->SetParent(trailParent, true);
  }

 private:
  Matrix before;
  bool isLeft = false;
};

}  // namespace

Flights& Flights::Below(Object* trailParent) {
  auto* flights = trailParent->Get<Flights>();
  return flights ? *flights : *trailParent->Add<Flights>();
}

Tween Flights::Send(Object* one, Vec2 from, Vec2 to, float seconds, float arc, float sizeThere) {
  std::erase_if(flying, [](const Ref<Object>& gone) { return !gone; });
  flying.emplace_back(one);
  one->SetWorldPosition(from);
  for (Particles* sparks : one->GetAllBelow<Particles>())
    if (sparks->Host() != one) sparks->Host()->Add<Trail>();
  if (sizeThere != 1) ScaleTo(one, one->Rect().scale * sizeThere, seconds).SetEase(Ease::InQuad);
  Tween flight = FollowPath(one, {from, (from + to) * 0.5f + Vec2{0, arc}, to}, PathKind::CatmullRom, seconds);
  flight.SetEase(Ease::InQuad).OnComplete([this, one = Ref(one)] {
    if (!one) return;
    for (Trail* wake : one->GetAllBelow<Trail>()) wake->StayBehind(Host());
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
  for (Trail* wake : Host()->GetAllBelow<Trail>(Inactive::Include)) wake->Host()->Destroy();
}

static Text* Flying(const std::string& amount, Object* trailParent) {
  auto* text = Template("slots/FlyingAmount").Build<Text>(trailParent);
  text->SetText(amount);
  return text;
}

// The text shrinks and fades when it arrives, so that it doesn't cover the object that counts it.
Tween FlyAmount(const std::string& amount, Vec2 from, Object* to, float seconds) {
  if (!to) return {};
  Text* text = Flying(amount, to);
  FadeTo(text, 0, seconds * 0.15f).SetDelay(seconds * 0.85f);
  return Flights::Below(to).Send(text->Host(), from, to->WorldCenter(), seconds, 60, 0.5f);
}

Tween FlyAmount(const std::string& amount, Object* trailParent, Vec2 from, Vec2 to, float seconds) {
  return Flights::Below(trailParent).Send(Flying(amount, trailParent)->Host(), from, to, seconds, 60);
}

}  // namespace slots
