#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/market/CountryContainer.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/scene/Component.h"

namespace shell {
namespace {

// Stands there only where hints can be had, and while the casino gives them.
struct TutorialObjectSetter : Component {
  void OnStart() override {
    remote = GetController<RemoteConfig>();
    bool isOffered = remote && CountryContainer::Current().isTutorialAvailable;
    if (isOffered) remote->RemoteValuesReceived.Subscribe(this, &TutorialObjectSetter::Decide);
    if (isOffered) Decide();
    else Host()->SetActive(false);
  }
  void Decide() { Host()->SetActive(remote->GetBoolValue(RemoteConfigParam::TutorialEnabled)); }
  Ref<RemoteConfig> remote;
};

const Component::Known<TutorialObjectSetter> tutorial;

}  // namespace
}  // namespace shell
