#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "engine/base/Log.h"
#include "engine/ui/Action.h"
#include "engine/ui/Selectable.h"

namespace shell {

// A place that the casino can make more conspicuous ("sensory_triggers": {"deposit": [1, 3]}). Data: "baseName",
// "scenarios": lists of actions, the first has the number 1: [["Shine.SetActive"], [{"call": "Old.SetActive", "with": false}]]
class SensoryTriggerBase : public Component {
 public:
  void OnStart() override {
    isStarted = true;
    if (auto* remote = GetController<RemoteConfig>())
      remote->RemoteValuesReceived.Subscribe(this, &SensoryTriggerBase::ReStart);
    ReStart();
  }
  void OnEnable() override {
    if (isStarted) ReStart();
  }
  void ReStart() {
    auto* remote = GetController<RemoteConfig>();
    if (!remote || !remote->IsRemoteValuesReceivedOrError()) return;
    Json wanted = remote->GetJsonValue(RemoteConfigParam::SensoryTriggers)[baseName];
    if (wanted.IsNumber()) wanted = Json::List({wanted});
    for (const Json& number : wanted.Items()) {
      auto index = number.Int() - 1;
      if (index >= 0 && index < std::ssize(scenarios)) scenarios[static_cast<size_t>(index)].Run(true);
      else
        MQLogger::LogWarning(
            fmt::format("Sensory trigger setup: No such scenario {0} for {1}, check GateKeeper.", index, baseName));
    }
  }

 private:
  std::string baseName = field("baseName");
  std::vector<Actions> scenarios = field("scenarios");
  bool isStarted = false;
};

// For such a scenario: gives a button other colours.
class SensoryTriggerButtonColorChange : public Component {
 public:
  void ActivateSequence() {
    if (auto* one = button ? button.Get() : Get<Selectable>()) one->SetColors(colors);
  }

 private:
  Ref<Selectable> button = field("button");
  ColorBlock colors = field("colors");
};

namespace {
const Component::Known<SensoryTriggerBase> trigger("SensoryTriggerBase");
const Component::Known<SensoryTriggerButtonColorChange> colorChange("SensoryTriggerButtonColorChange");
const Action::Known activate("ActivateSequence", &SensoryTriggerButtonColorChange::ActivateSequence);
}  // namespace

}  // namespace shell
