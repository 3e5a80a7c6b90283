#include "slots/kit/cells/Flight.h"

namespace slots {

Tween Fly(const Template& what, Object* sky, Vec2 from, Vec2 to, float seconds, float arc) {
  Object* flying = what.Build(sky);
  flying->SetWorldPosition(from);
  Tween flight = FollowPath(flying, {from, (from + to) * 0.5f + Vec2{0, arc}, to}, PathKind::CatmullRom, seconds);
  flight.SetEase(Ease::InQuad).OnComplete([flying = Ref(flying)] {
    if (flying) flying->Destroy();
  });
  return flight;
}

}  // namespace slots
