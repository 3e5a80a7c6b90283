/*
 * Reads the "off" list of config/Modules.json into a set; a missing file is read as empty JSON.
 */
#include "core/ModuleStatusConfig.h"

#include "engine/data/Assets.h"
#include "engine/data/Field.h"

namespace core {

std::set<std::string> ModulesSwitchedOff() {
  auto off = ReadValue<std::vector<std::string>>(ReadDataFile("config/Modules.json").value_or(Json())["off"]);
  return {off.begin(), off.end()};
}

}  // namespace core
