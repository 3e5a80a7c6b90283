/*
 * Keeps the mode for showing the highest wins in step with the remote config: it is read once at
 * creation and again each time values arrive.
 */
#include "lobby/games/MaxWinController.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"

namespace lobby {
namespace {
const Component::Known<MaxWinController> known;
}

void MaxWinController::OnCreate() {
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &MaxWinController::ReadMode);
  ReadMode();
}

void MaxWinController::ReadMode() {
  auto* remote = GetController<RemoteConfig>();
  if (!remote) return;
  std::string text = remote->GetStringValue(RemoteConfigParam::MaxWinShow);
  auto mode = ParseEnum<lobby::ShowMaxWinContainer>(text);
  // Text that names no mode leaves the former one in force and raises no event.
  if (!mode) return MQLogger::Log("Can't parse MaxWinShowType, value - " + text);
  MaxWinTypeChanged.Raise(*mode);
  ShowMaxWinContainer = *mode;
}

}  // namespace lobby
