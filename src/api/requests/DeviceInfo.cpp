#include "api/requests/DeviceInfo.h"

#include <sys/utsname.h>

#include "core/CountryContainer.h"
#include "engine/files/Files.h"

namespace api {
namespace {

const utsname& System() {
  static const utsname system = [] {
    utsname found{};
    uname(&found);
    return found;
  }();
  return system;
}

}  // namespace

std::string DeviceId() {
  static const std::string id = HashText("marquell " + ReadFile("/etc/machine-id").value_or(System().nodename));
  return id;
}

std::string AppVersion() { return CountryContainer::Current().version.appVersion; }

Json DeviceInfo(const std::string& fingerPrint) {
  Json info = Json::Object({{"deviceIdentifier", DeviceId()},
                            {"browser", "none"},
                            {"screenResolution", "1280x720"},
                            {"platform", "android"},  // the servers know no other
                            {"appVersion", AppVersion()},
                            {"deviceOs", std::string(System().sysname) + " " + System().release},
                            {"deviceType", System().nodename},
                            {"architecture", System().machine}});
  if (!fingerPrint.empty()) info.Set("fingerPrint", fingerPrint);
  return info;
}

}  // namespace api
