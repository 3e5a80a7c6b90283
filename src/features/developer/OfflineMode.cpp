/*
 * Finds a stored answer by route name or address, and keeps the tester's own answers with their
 * switch.
 */
#include "features/developer/OfflineMode.h"

#include <fmt/format.h>

namespace features::developer {
namespace {
const Component::Known<OfflineModeManager> known;
}

std::string OfflineModeResponsesConfig::GetOfflineModeResponse(const std::string& routeName,
                                                               const std::string& subUrl) const {
  auto found = std::ranges::find_if(offlineModeResponseData, [&](const OfflineModeResponse& one) {
    return routeName.empty() ? one.SubUrl == subUrl : one.RouteName == routeName;
  });
  // The first match decides. If it has no content, a later one that has is not tried, and the
  // error is logged.
  if (found != offlineModeResponseData.end() && found->Content) return *found->Content;
  MQLogger::LogError(fmt::format(
      "Response to the request: {0}, subUrl: {1} was not found in the OfflineModeResponsesConfig ", routeName, subUrl));
  return {};
}

void OfflineModeManager::EnableCustomResponses(bool isEnabled,
                                               std::optional<std::map<std::string, std::string>> responses) {
  // New answers replace the old map as a whole, without merging. Those passed while switching off
  // are ignored.
  if (isEnabled && responses) customResponses = std::move(*responses);
  useCustomResponses = isEnabled;
}

}  // namespace features::developer
