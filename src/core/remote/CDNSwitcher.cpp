/*
 * Sets the server and version of the shared Content: at creation from a forced address or else
 * from the market, later from the remote values. The forced address lives in file-level variables,
 * so a newly created switcher picks it up again, and while it is set the remote address is
 * ignored.
 */
#include "core/remote/CDNSwitcher.h"

#include "core/ControllersManager.h"
#include "core/FocusManager.h"
#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/files/Content.h"

namespace core {
namespace {

const Component::Known<CDNSwitcher> known;
std::string forcedPath;  // outlives the restart that follows a switch
double forcedAt = 0;
constexpr double forcedFor = 3600;  // seconds

}  // namespace

const std::string& CDNSwitcher::CurrentCdnPath() const { return Content::Shared().Server(); }

// Lapses once 3600 seconds have passed, but forcedPath stays set and goes on blocking the remote
// address.
bool CDNSwitcher::IsForced() { return !forcedPath.empty() && FocusManager::Clock() - forcedAt < forcedFor; }

void CDNSwitcher::ForceSwitchCDN(const std::string& address) {
  forcedAt = FocusManager::Clock();
  Content::Shared().SetServer(forcedPath = address);
}

void CDNSwitcher::OnCreate() {
  const std::string& build = InfoMQContainer::Instance().buildNumber;
  Content::Shared().SetVersion(CountryContainer::Current().version.appVersion + " " + build);
  Content::Shared().SetServer(forcedPath.empty() ? CountryContainer::Current().ContentUrl() : forcedPath);
}

void CDNSwitcher::OnStart() {
  remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig) return;
  remoteConfig->RemoteValuesReceived.Subscribe(this, &CDNSwitcher::OnConfigChanged);
  // The values may have come before this subscription, and then no event would follow for them.
  if (remoteConfig->IsRemoteValuesReceivedOrError()) OnConfigChanged();
}

void CDNSwitcher::OnConfigChanged() {
  bool demo = IsDemo();
  // isDemo starts empty and so equals neither true nor false: the first call passes, and later
  // ones only when the kind of player has changed.
  if (!forcedPath.empty() || demo == isDemo) return;
  isDemo = demo;
  std::string named = remoteConfig->GetStringValue(RemoteConfigParam::CDN);
  if (named.empty()) named = CountryContainer::Current().ContentUrl();  // without any, no game could be loaded
  std::string previous = CurrentCdnPath();
  if (named != previous) Content::Shared().SetServer(named);
  MQLogger::Log("CdnSwitcher.OnConfigChanged: currentCdnPath = " + CurrentCdnPath() +
                ";  previousCdnPath = " + previous);
}

}  // namespace core
