#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace core {

// A setting of the casino by its key, with the texts that go with it. The catalogue of language files has the same
// form.
struct KeyValueResponse {
  std::string key = field("key");
  std::string value = field("value");
  std::string localizationFile = field("localizationFile");
  std::vector<std::string> secondaryFiles = field("secondaryFiles");
};

struct ConfigurationSegmentedDto {
  std::vector<KeyValueResponse> properties = field("properties");
};

}  // namespace core
