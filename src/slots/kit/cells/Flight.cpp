#include "slots/kit/cells/Flight.h"

#include "engine/ui/Text.h"

namespace slots {

Flights& Flights::Below(Object* sky) {
  auto* flights = sky->Get<Flights>();
  return flights ? *flights : *sky->Add<Flights>();
}

Tween Flights::Send(Object* one, Vec2 from, Vec2 to, float seconds, float arc, float sizeThere) {
  std::erase_if(flying, [](const Ref<Object>& gone) { return !gone; });
  flying.emplace_back(one);
  one->SetWorldPosition(from);
  if (sizeThere != 1) ScaleTo(one, one->Rect().scale * sizeThere, seconds).SetEase(Ease::InQuad);
  Tween flight = FollowPath(one, {from, (from + to) * 0.5f + Vec2{0, arc}, to}, PathKind::CatmullRom, seconds);
  flight.SetEase(Ease::InQuad).OnComplete([one = Ref(one)] {
    if (one) one->Destroy();
  });
  return flight;
}

Routine Flights::CoArrive() {
  while (std::ranges::any_of(flying, [](const Ref<Object>& one) { return bool(one); })) co_await NextFrame();
}

void Flights::Clear() {
  for (const Ref<Object>& one : std::exchange(flying, {}))
    if (one) one->Destroy();
}

Tween FlyAmount(const std::string& amount, Vec2 from, Object* to, float seconds) {
  if (!to) return {};
  auto* text = Template("slots/FlyingAmount").Build<Text>(to);
  text->SetText(amount);
  return Flights::Below(to).Send(text->Host(), from, to->WorldCenter(), seconds, 60);
}

}  // namespace slots
