#include "features/developer/OfflineMode.h"

#include "core/names/RequestKey.h"

#include <fmt/format.h>

namespace features::developer {
namespace {
const Component::Known<OfflineModeManager> known;
}

std::string OfflineModeResponsesConfig::GetOfflineModeResponse(core::RequestKey requestKey,
                                                               const std::string& subUrl) const {
  auto found = std::ranges::find_if(offlineModeResponseData, [&](const OfflineModeResponse& one) {
    return requestKey == core::RequestKey::None ? one.SubUrl == subUrl : one.RequestKey == requestKey;
  });
  if (found != offlineModeResponseData.end() && found->Content) return *found->Content;
  MQLogger::LogError(
      fmt::format("Response to the request: {0}, subUrl: {1} was not found in the OfflineModeResponsesConfig ",
                  NameOf(requestKey), subUrl));
  return {};
}

void OfflineModeManager::EnableCustomResponses(bool isEnabled,
                                               std::optional<std::map<std::string, std::string>> responses) {
  if (isEnabled && responses) customResponses = std::move(*responses);
  useCustomResponses = isEnabled;
}

}  // namespace features::developer
