/*
 * Chooses the icon by the remote flag for sparks, once at the start and again whenever remote
 * values arrive.
 */
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/ui/Image.h"
#include "features/wallet/Wallet.h"

namespace features::wallet {
namespace {

// The picture of the balance: another one where there are sparks too.
class TopPanelImageChanger : public Component {
 public:
  void OnStart() override {
    remoteConfig = GetController<RemoteConfig>();
    if (remoteConfig) remoteConfig->RemoteValuesReceived.Subscribe(this, &TopPanelImageChanger::Apply);
    // Applied at once too, since the event may come late or, without a config, not at all.
    Apply();
  }

 private:
  void Apply() {
    // Without a remote config the default picture stands, just as when the flag is off.
    icon->SetPictureName(remoteConfig && remoteConfig->GetBoolValue(RemoteConfigParam::Sparks) ? sparksIcon
                                                                                               : defaultIcon);
  }
  Ref<Image> icon = field("icon");
  std::string defaultIcon = field("defaultIcon"), sparksIcon = field("sparksIcon");
  Ref<RemoteConfig> remoteConfig;
};
const Component::Known<TopPanelImageChanger> known;

}  // namespace
}  // namespace features::wallet
