/*
 * Runs the lists of actions that the remote config picks by number for a base name, and provides
 * an action that ties particles to the popup around them. The trigger reads the config at its
 * start, on later enablings and whenever values arrive, and does nothing until they have been
 * received or have failed. The particles stay invisible until a scenario activates them; from then
 * on the popup's events start and stop them.
 */
#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/ui/Action.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"
#include "services/popups/PopupUniversal.h"

namespace shell {

// A place that the casino can make more conspicuous ("sensory_triggers": {"deposit": [1, 3]}). Data: "baseName",
// "scenarios": lists of actions, the first has the number 1: [["Shine.SetActive"], [{"call": "Old.SetActive", "with":
// false}]]
class SensoryTriggerBase : public Component {
 public:
  void OnStart() override {
    isStarted = true;
    // Subscribes before the direct call: if the values aren't there yet, ReStart returns at once
    // and the event repeats it later.
    if (auto* remote = GetController<RemoteConfig>())
      remote->RemoteValuesReceived.Subscribe(this, &SensoryTriggerBase::ReStart);
    ReStart();
  }
  void OnEnable() override {
    // An enabling before OnStart is ignored. Later ones run the scenarios again, so their actions
    // must bear repetition.
    if (isStarted) ReStart();
  }
  void ReStart() {
    auto* remote = GetController<RemoteConfig>();
    if (!remote || !remote->IsRemoteValuesReceivedOrError()) return;
    Json wanted = remote->GetJsonValue(RemoteConfigParam::SensoryTriggers)[baseName];
    // A bare number counts as a list of one: 2 is read as [2].
    if (wanted.IsNumber()) wanted = Json::List({wanted});
    if (wanted.Size())
      MQLogger::Log(fmt::format("Sensory trigger setup: {0} use {1} base name with value - {2}", Host()->Name(),
                                baseName, wanted.Write()));
    for (const Json& number : wanted.Items()) {
      // The config counts from 1: [1, 3] runs scenarios[0] and scenarios[2]. A number out of range
      // is only logged, and the rest still run.
      auto index = number.Int() - 1;
      if (index >= 0 && index < std::ssize(scenarios)) scenarios[index].Run(true);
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

// For such a scenario: particles as long as the popup around it shows.
class SensoryTriggerParticlSystemSetUp : public Component {
 public:
  void OnStart() override { canvasGroup->SetAlpha(0); }
  void ActivateSequence() {
    auto* popup = GetInParents<PopupUniversal>();
    // The flag is set only once a popup is found, so a call without one can be repeated, while a
    // second successful call doesn't subscribe twice.
    if (!popup || std::exchange(isActivated, true)) return;
    popup->Arrived.Subscribe(this, [this] { Play(true); });
    popup->Leaving.Subscribe(this, [this] { Play(false); });
  }

 private:
  void Play(bool on) {
    if (on) particleSystem->Play();
    else particleSystem->Stop();
    FadeTo(canvasGroup.Get(), on ? 1 : 0, on ? 0.3f : 0.5f);
  }
  Ref<Particles> particleSystem = field("particleSystem");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  bool isActivated = false;
};

namespace {
const Component::Known<SensoryTriggerParticlSystemSetUp> particles;
const Action::Known sparkle("ActivateSequence", &SensoryTriggerParticlSystemSetUp::ActivateSequence);
const Component::Known<SensoryTriggerBase> trigger;
}  // namespace

}  // namespace shell
