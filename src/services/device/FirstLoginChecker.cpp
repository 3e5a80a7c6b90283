#include "services/device/FirstLoginChecker.h"

#include "core/Analytic.h"
#include "core/IPlayer.h"
#include "core/market/CountryContainer.h"
#include "engine/base/Text.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/analytics/AnalyticsClients.h"

namespace services {
namespace {

const Component::Known<FirstLoginChecker> known;

constexpr char miniPackage = '7';  // its versions begin so: the full client in its place is a new installation

// What this phone has noted about its installation, such as which event was sent.
bool IsNoted(const char* key, PrefsDataType file = PrefsDataType::Common) {
  return CustomPrefsManager::Instance().GetPref(key, false, file);
}
void Note(const char* key, bool value = true, PrefsDataType file = PrefsDataType::Common) {
  CustomPrefsManager::Instance().SetPrefValue(key, value, file);
}
std::string ThisVersion() { return CountryContainer::Current().version.appVersion; }

enum class Launch { Usual, Installed, Updated };

Launch Classify(const std::string& stored) {
  if (IsNoted("attribution_install_sent", PrefsDataType::Demo)) return Launch::Updated;
  bool isNew = stored == "null";
  if (IsNoted("attribution_install_sent")) {
    if (stored.starts_with(miniPackage)) return Launch::Installed;
    if (isNew && !IsNoted("mq_update_sent")) return Launch::Updated;
  } else if (isNew && !IsNoted("mq_install_sent")) {
    return Launch::Installed;
  }
  bool older = !isNew && FirstLoginChecker::CompareVersions(stored, ThisVersion()) == FirstLoginChecker::Age::Older;
  return older ? Launch::Updated : Launch::Usual;
}

void SendAttribution(const char* event, const std::map<std::string, std::string>& values) {
  AnalyticsClients::Shared().attribution->SendEvent(event, values);
}

}  // namespace

void FirstLoginChecker::OnStart() {
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, &FirstLoginChecker::OnDemoUpdated);
  CustomPrefsManager::Instance().PrefSet.Subscribe(this, &FirstLoginChecker::OnPrefSet);
}

// A part that is no number counts as 0: the stored text may come from anywhere.
FirstLoginChecker::Age FirstLoginChecker::CompareVersions(std::string_view version1, std::string_view version2) {
  auto parts1 = Split(version1, "."), parts2 = Split(version2, ".");
  for (size_t i = 0; i < std::min(parts1.size(), parts2.size()); ++i) {
    long long a = ParseWhole(parts1[i]).value_or(0), b = ParseWhole(parts2[i]).value_or(0);
    if (a != b) return a < b ? Age::Older : Age::Newer;
  }
  if (parts1.size() == parts2.size()) return Age::Equal;
  return parts1.size() < parts2.size() ? Age::Older : Age::Newer;
}

void FirstLoginChecker::CheckAppInstallUpdate() {
  auto& prefs = CustomPrefsManager::Instance();
  Launch launch = Classify(prefs.GetPref("app_version", "null", PrefsDataType::Common));
  if (launch == Launch::Installed) Note("mq_just_installed");
  if (launch == Launch::Updated) Note("mq_just_updated");
  canSendInstallEvent = IsNoted("mq_just_installed");  // also of an earlier start that reached no server
  canSendUpdateEvent = IsNoted("mq_just_updated");
  Note("attribution_install_sent", false, PrefsDataType::Demo);
  prefs.SetPrefValue("app_version", ThisVersion(), PrefsDataType::Common);
  TrySendEvents();  // not earlier: what it notes would make every first start look like an update
}

void FirstLoginChecker::TrackAppInstallUpdate() {
  auto send = [](bool& wanted, const char* event, const char* sent) {
    if (!std::exchange(wanted, false)) return;
    Analytic::Send({event, {{{"app_version", ThisVersion()}}}});
    Note(sent);
  };
  send(canSendInstallEvent, "mq_install", "mq_install_sent");
  send(canSendUpdateEvent, "mq_update", "mq_update_sent");
}

std::string FirstLoginChecker::News() const {
  if (IsNoted("mq_just_installed")) return "installed_just_now";
  return IsNoted("mq_just_updated") ? "updated_just_now" : "";
}

void FirstLoginChecker::ForgetNews() {
  for (const char* key : {"mq_just_installed", "mq_just_updated"})
    if (IsNoted(key)) Note(key, false);
}

void FirstLoginChecker::TrySendEvents() {
  bool demo = IsDemo();
  if (demo && !IsNoted("attribution_install_sent")) {
    SendAttribution("attribution_install", {{"app_version", ThisVersion()}});
    Note("attribution_install_sent");
  }
  if (demo || !IsNoted("attribution_signup_sent", PrefsDataType::Custom)) return;
  if (IsNoted("attribution_login_sent", PrefsDataType::Custom)) return;
  SendAttribution("attribution_login", {});
  Note("attribution_login_sent", true, PrefsDataType::Custom);
}

void FirstLoginChecker::OnPrefSet(std::string key, PrefsDataType file) {
  if (file == PrefsDataType::Custom && key == "attribution_signup_sent") TrySendEvents();
}

}  // namespace services
