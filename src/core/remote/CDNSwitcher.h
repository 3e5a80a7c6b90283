#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/RemoteConfig.h"

namespace core {

// The servers that downloads fall back to, in their order ("fallback_cdn").
struct FallbackCdnData {
  std::vector<std::string> cdns = field("CDNs");
  double exceptionsAmount = field("ExceptionsAmount");  // failed downloads before the next server is tried
  double timeToReload = field("TimeToReload");          // seconds
};

// Decides which content server downloads come from: the market's own, then the one that the remote values name. It
// changes only with the player, so that one session's files come from one place.
class CDNSwitcher : public Manager {
 public:
  const std::string& CurrentCdnPath() const;
  static bool IsForced();  // within the last hour: when the next server fails too, the client goes on with what it has
  void ForceSwitchCDN(const std::string& address);  // counts more than what is remote, until the client is closed

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnConfigChanged();

  std::optional<bool> isDemo;  // of the player for whom the server was chosen
  Ref<RemoteConfig> remoteConfig;
};

}  // namespace core
