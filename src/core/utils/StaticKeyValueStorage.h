#pragma once
#include "engine/base/Param.h"

namespace core {

// What must outlive a restart of the scenes, but not the process.
struct StaticKeyValueStorage {
  static void SetValue(std::string key, Param value) { values.insert_or_assign(std::move(key), std::move(value)); }
  static Param GetValue(std::string_view key) {
    auto found = values.find(key);
    return found == values.end() ? Param() : found->second;
  }

 private:
  static inline std::map<std::string, Param, std::less<>> values;
};

}  // namespace core
