#include "play/AutoSpinsController.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"

namespace play {
namespace {
const Component::Known<AutoSpinsController> known;
}

bool AutoSpinsController::GetAutoSpinsContinueParam(const std::string& game) const {
  auto* remote = GetController<RemoteConfig>();
  return remote && (remote->GetBoolValue(RemoteConfigParam::AutoSpinsContinue, "AllGames") ||
                    remote->GetBoolValue(RemoteConfigParam::AutoSpinsContinue, game));
}

bool AutoSpinsController::ShowTooltip() const { return Remote<bool>(RemoteConfigParam::AutoSpinsContinueShowTooltip); }

float AutoSpinsController::GetContinueDelay() const { return Remote<float>(RemoteConfigParam::AutoSpinsContinueDelay); }

}  // namespace play
