#include "services/overrides/OverrideAutoSpinPopupManager.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace services {
namespace {
const Component::Known<OverrideAutoSpinPopupManager> known;
}

void OverrideAutoSpinPopupManager::RegisterDefaultValue(const std::string& name, bool autoHide) {
  if (!defaultValuesAutoHide.emplace(name, autoHide).second) MQLogger::Log("Same Key " + name);
}

OverrideAutoSpinPopupManager::AutoHide OverrideAutoSpinPopupManager::GetValueAutoHide(const std::string& name,
                                                                                      float duration) const {
  float after = duration == 0 ? defaultValueDuration : duration;
  if (valueOverride) return {*valueOverride, after};
  if (auto known = defaultValuesAutoHide.find(name); known != defaultValuesAutoHide.end())
    return {known->second, after};
  MQLogger::Log("Can't find defaultValuesAutoHide by name " + name);
  return {false, after};
}

void OverrideAutoSpinPopupManager::RegisterOverride(bool value) {
  valueOverride = value;
  MQLogger::Log(Format("RegisterOverride  NeedOverride {0} , ValueOverride {1}", true, value));
}

void OverrideAutoSpinPopupManager::StopOverride() {
  valueOverride.reset();
  MQLogger::Log("StopOverride");
}

}  // namespace services
