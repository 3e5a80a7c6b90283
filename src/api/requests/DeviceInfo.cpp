/*
 * Describes the device and client as one flat JSON object, to be sent alone or filled further by
 * the caller.
 */
#include "api/requests/DeviceInfo.h"

#include "core/market/CountryContainer.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Display.h"

namespace api {

std::string AppVersion() { return CountryContainer::Current().version.appVersion; }

Json DeviceInfo(const std::string& fingerPrint) {
  const DeviceFacts& device = DeviceFacts::Instance();
  // Sizes are floating point, so each side is rounded to the nearest whole: 1079.6 by 2340 becomes
  // "1080x2340".
  Vec2 screen = Display::Shared().Size();
  Json info = Json::Object(
      {{"deviceIdentifier", device.id},
       {"browser", "none"},
       {"screenResolution", std::to_string(std::lround(screen.x)) + "x" + std::to_string(std::lround(screen.y))},
       {"platform", device.platform},
       {"appVersion", AppVersion()},
       {"deviceOs", device.system},
       {"deviceType", device.model},
       {"architecture", device.architecture}});
  // An empty fingerprint leaves the key out altogether.
  if (!fingerPrint.empty()) info.Set("fingerPrint", fingerPrint);
  return info;
}

}  // namespace api
