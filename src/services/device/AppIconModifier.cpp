#include "services/device/AppIconModifier.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "core/phone/Phone.h"
#include "core/prefs/CustomPrefsManager.h"
#include "services/popups/ShowPopup.h"

namespace services {
namespace {

const Component::Known<AppIconModifier> known;

constexpr const char* mainIcon = "main_icon";
constexpr const char* iconKey = "app_icon";
constexpr const char* declinedKey = "declined_app_icon";
constexpr const char* pendingKey = "pending_app_icon";  // accepted; the phone hasn't managed it yet

std::string Stored(const char* key, const char* fallback = "") {
  return CustomPrefsManager::Instance().GetPref(key, fallback, PrefsDataType::Common);
}
void Store(const char* key, const std::string& value) {
  CustomPrefsManager::Instance().SetPrefValue(key, value, PrefsDataType::Common);
}

}  // namespace

void AppIconModifier::OnStart() {
  if (std::string pending = Stored(pendingKey); !pending.empty()) {
    Change(pending);
    Store(pendingKey, "");
  }
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig) return GiveUp();
  remoteConfig->RemoteValuesReceived.Subscribe(this, &AppIconModifier::OnReceived);
  remoteConfig->RemoteValuesErrorReceived.Subscribe(this, &AppIconModifier::GiveUp);
  if (!remoteConfig->IsRemoteValuesReceivedOrError()) return;
  if (remoteConfig->GetStringValue(RemoteConfigParam::AppIconName).empty()) GiveUp();
  else OnReceived();
}

void AppIconModifier::OnReceived() {
  std::string wanted = NeedController<RemoteConfig>()->GetStringValue(RemoteConfigParam::AppIconName);
  if (wanted.empty()) wanted = mainIcon;
  if (isCompleted || !Phone::Current().ChangesIcon() || wanted == Stored(iconKey, mainIcon) ||
      wanted == Stored(declinedKey))
    return GiveUp();
  Ask(wanted);
}

void AppIconModifier::Ask(const std::string& wanted) {
  NeedController<RemoteConfig>()->RemoteValuesReceived.Unsubscribe(this, &AppIconModifier::OnReceived);  // once a start
  auto accept = [wanted] {
    Store(pendingKey, wanted);
    if (Change(wanted)) Store(pendingKey, "");
    Store(declinedKey, "");
  };
  auto decline = [wanted] { Store(declinedKey, wanted); };
  IPopup* popup = ShowPopupAnyway(PopupData::IconChange, "Popup_ChangeIcon_Question", "Popup_ChangeIcon_Instructions",
                                  {"Popup_Button_Yes", accept}, PopupButton{"Popup_Button_No", decline});
  if (popup) popup->UpdateData(wanted);  // its picture
  WhenPopupGone(popup, WhileAlive(this, [this] { GiveUp(); }));
}

bool AppIconModifier::Change(const std::string& icon) {
  return Guarded("the app's icon", [&] {
    Phone::Current().EnableIcon(icon);
    Store(iconKey, icon);
  });
}

}  // namespace services
