#include "play/hud/PrizeController.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "core/prizes/PrizeValuesConfig.h"

namespace play {
namespace {
const Component::Known<PrizeController> known;
}

void PrizeController::OnStart() {
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &PrizeController::OnRemoteValues);
  OnRemoteValues();
}

void PrizeController::OnRemoteValues() {
  auto* remote = GetController<RemoteConfig>();
  if (!remote || !prizeConfig) return;
  auto values =
      remote->GetDeserializableJsonValue<PrizeValuesConfig>(RemoteConfigParam::PrizeValueConfig).ConfigValues();
  if (!values.empty()) prizeConfig->SetValues(values);
}

}  // namespace play
