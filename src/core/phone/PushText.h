#pragma once
#include <map>
#include <string>

#include "engine/Layers.h"

namespace core {

// The three ways in which push messages write keys and values. A key that comes twice keeps its last value.
using TextMap = std::map<std::string, std::string>;
TextMap ParseAndroidDataPushWithJson(std::string_view text);  // {a=1, b=[{c=2}, {d=3}]}: values may be nested
TextMap ParseAndroidPushJson(std::string_view text);          // {"a":"1","b":"2"}
TextMap ParseAndroidDataPush(std::string_view text);          // {a=1, b=2}

}  // namespace core
