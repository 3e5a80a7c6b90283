/*
 * Keeps a running mean of the frame rate, fed by UpdateManager's event between Start and Stop.
 */
#include "core/time/FpsCounter.h"

#include "core/ControllersManager.h"
#include "core/UpdateManager.h"
#include "engine/scene/World.h"

namespace core {

void FpsCounter::Start() {
  if (auto* frames = GetController<UpdateManager>()) frames->Updated.Subscribe(this, &FpsCounter::OnUpdate);
}

void FpsCounter::Stop() {
  if (auto* frames = GetController<UpdateManager>()) frames->Updated.Unsubscribe(this, &FpsCounter::OnUpdate);
}

void FpsCounter::Reset() {
  Stop();
  FpsAverage = 0;
  qty = 0;
}

void FpsCounter::OnUpdate() {
  if (!World::Current().IsLively()) return;  // at rest frames are few on purpose
  float seconds = Time().realDelta;
  // Updates the mean without keeping a sum: after frames at 60 and 30 per second it is 60 + (30 -
  // 60) / 2 = 45. A delta of zero has no rate and isn't counted.
  if (seconds > 0) FpsAverage += (1 / seconds - FpsAverage) / static_cast<float>(++qty);
}

}  // namespace core
