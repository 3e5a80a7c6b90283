#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "api/RequestInfo.h"
#include "engine/scene/Component.h"
#include "features/developer/Developer.h"

namespace features::developer {

// An answer for a client without a casino.
struct OfflineModeResponse {
  std::string RouteName = field("requestKey");  // the name of its route
  std::string SubUrl = field("subUrl");         // counts for requests without a name
  std::optional<std::string> Content = maybe("content");

  bool IsSubUrlVisible() const { return RouteName.empty(); }
};

struct OfflineModeResponsesConfig {
  std::vector<OfflineModeResponse> offlineModeResponseData = field("offlineModeResponseData");

  // The first that fits. Nothing is written to the log, and comes back empty.
  std::string GetOfflineModeResponse(const std::string& routeName, const std::string& subUrl) const;
};

// Keeps the choice and the answers. Requests go to the casino all the same: nobody asks here yet.
class OfflineModeManager : public Component {
 public:
  bool OfflineModeEnabled() const { return offlineModeEnabled; }
  void EnableOfflineMode(bool isEnabled) { offlineModeEnabled = isEnabled; }
  // Without answers the earlier ones stay, also when they are switched off.
  void EnableCustomResponses(bool isEnabled, std::optional<std::map<std::string, std::string>> responses = {});
  bool UsesCustomResponses() const { return useCustomResponses; }
  const std::map<std::string, std::string>& CustomResponses() const { return customResponses; }
  std::string GetFakeRequest(const RequestInfo&) const { return {}; }

 private:
  bool offlineModeEnabled = field("offlineModeEnabled");
  Asset<OfflineModeResponsesConfig> responsesConfig = field("responsesConfig");
  bool useCustomResponses = false;
  std::map<std::string, std::string> customResponses;
};

}  // namespace features::developer
