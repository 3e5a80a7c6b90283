#pragma once
#include <string>

#include "engine/data/Json.h"

namespace services {

// Tells the casino's servers which advertisement an installation came from.
struct AttributionProxy {
  static void SendMobileAttributionData(const std::string& data);  // JSON, as the attribution client gives it
  static void SendWebAttributionData(const std::string& pageUrl);  // the query of the page that the client runs in

  // What the advertisements left open or wrong is put right first.
  static Json Cleaned(Json data, const std::string& attributionId);
};

}  // namespace services
