#pragma once
#include <string>

#include "core/Names.h"
#include "engine/data/Json.h"

namespace core {

// The key of each value that the casino can change, and what it is until then: as the market says
// (`CountryContainer::RemoteDefaults`), else as assets/config/RemoteDefaults.json.
struct RemoteConfigParamsMapping {
  static std::string GetParamValue(RemoteConfigParam param);    // the remote key, or how the keys of all games begin
  static std::string GetDefaultValue(RemoteConfigParam param);  // as text; empty without one
  static Json GetDefaults();                                    // by remote key
};

}  // namespace core
