#include "core/time/FpsCounter.h"

#include "core/ControllersManager.h"
#include "core/UpdateManager.h"
#include "engine/scene/World.h"

namespace core {

void FpsCounter::Start() {
  if (auto* frames = GetController<UpdateManager>()) frames->OnUpdate.Subscribe(this, &FpsCounter::OnUpdate);
}

void FpsCounter::Stop() {
  if (auto* frames = GetController<UpdateManager>()) frames->OnUpdate.Unsubscribe(this, &FpsCounter::OnUpdate);
}

void FpsCounter::Reset() {
  Stop();
  FpsAvarage = 0;
  qty = 0;
}

void FpsCounter::OnUpdate() {
  if (!World::Current().IsLively()) return;  // at rest frames are few on purpose
  float seconds = Time().realDelta;
  if (seconds > 0) FpsAvarage += (1 / seconds - FpsAvarage) / static_cast<float>(++qty);
}

}  // namespace core
