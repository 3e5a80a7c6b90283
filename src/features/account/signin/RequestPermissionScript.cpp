/*
 * Walks through a list of permissions from the start of the component, one request at a time, and
 * then reports whether notifications are enabled. The answer to one request starts the next,
 * whatever the answer was. Without Play services it neither asks nor reports.
 */
#include "core/Analytic.h"
#include "core/IPlayer.h"
#include "core/phone/Phone.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/scene/Component.h"
#include "features/account/Account.h"

namespace features::account {

// Asks once for what the phone's owner must allow: to read the code that the casino sends, and to show notifications.
class RequestPermissionScript : public Component {
 public:
  void OnStart() override { Ask(0); }

 private:
  static constexpr const char* notifications = "android.permission.POST_NOTIFICATIONS";
  // Notifications have to stay last: where the phone doesn't ask for them, Ask ends there and
  // would skip whatever followed.
  static constexpr const char* permissions[] = {"android.permission.RECEIVE_SMS", "android.permission.READ_SMS",
                                                notifications};

  void Ask(size_t index) {
    Phone& phone = Phone::Current();
    if (!phone.IsPlayServicesAvailable()) return;
    if (index == std::size(permissions)) return void(TrackAnalytics());
    bool isLast = permissions[index] == notifications, force = false;
    if (isLast) {
      if (!phone.AsksForNotifications()) return void(TrackAnalytics());
      auto& prefs = CustomPrefsManager::Instance();
      // True until it is first stored, so the first run asks even if the permission is there;
      // later runs ask only if it is missing.
      force = prefs.GetPref("ForceNotification", true, PrefsDataType::Common);
      prefs.SetPrefValue("ForceNotification", false, PrefsDataType::Common);
    }
    auto next = WhileAlive(this, [this, index] { Ask(index + 1); });
    if (phone.HasPermission(permissions[index]) && !force) return next();
    phone.AskPermission(permissions[index], next);
  }

  Routine TrackAnalytics() {
    // Waits for both tokens, so the availability below is read only then and not at the time of
    // the asking.
    co_await Until(
        [] { return !IPlayer::Current->AccessToken().empty() && !IPlayer::Current->RefreshToken().empty(); });
    bool isAvailable = Phone::Current().AreNotificationsEnabled();
    Analytic::Send({"mq_push_notification_availability", {{"available", isAvailable}, {"platform", "android"}}});
  }
};

namespace {
const Component::Known<RequestPermissionScript> known;
}

}  // namespace features::account
