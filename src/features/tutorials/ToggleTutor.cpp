#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "engine/ui/Toggle.h"
#include "features/tutorials/TutorialManager.h"

namespace features::tutorials {
namespace {

// Switches the hints on and off. Gone in a market without them. Data: "toggle".
class ToggleTutor : public Component {
 public:
  void OnStart() override {
    manager = GetController<TutorialManager>();
    if (!manager || !CountryContainer::Current().isTutorialAvailable) return Host()->SetActive(false);
    Show(manager->IsActiveTutorial());
    manager->Switched.Subscribe(this, &ToggleTutor::Show);  // also in the profile
    toggle->Changed.Subscribe(this, &ToggleTutor::OnTutorialToggle);
  }

 private:
  void Show(bool isOn) { toggle->SetOnSilently(isOn); }
  void OnTutorialToggle(bool isOn) {
    manager->SetActiveTutor(isOn);
    Analytic::Send({"mq_tutorial_manual_toggle", {{"mq_on", isOn}}});
  }
  Ref<Toggle> toggle = field("toggle");
  Ref<TutorialManager> manager;
};

const Component::Known<ToggleTutor> known;

}  // namespace
}  // namespace features::tutorials
