/*
 * Turns a mangled type name into the bare class name. Template arguments are cut first, so that a
 * "::" inside them can't be taken for the last one.
 */
#include "engine/base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string TypeName(const std::type_info& type) {
  int failed = 0;
  std::unique_ptr<char, decltype(&std::free)> readable(abi::__cxa_demangle(type.name(), nullptr, nullptr, &failed),
                                                       std::free);
  std::string name = failed ? type.name() : readable.get();
  name = name.substr(0, name.find('<'));
  size_t room = name.rfind("::");
  return room == name.npos ? name : name.substr(room + 2);
}

}  // namespace engine
