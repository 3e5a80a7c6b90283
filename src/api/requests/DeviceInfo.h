#pragma once
#include <string>

#include "engine/data/Json.h"

namespace api {

// How the servers tell this device and client from others. The fingerprint joins where there is one.
Json DeviceInfo(const std::string& fingerPrint = {});
std::string AppVersion();

}  // namespace api
