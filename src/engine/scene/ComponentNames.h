#pragma once
#include <string>
#include <vector>

namespace engine {

// What templates can build, in the order of the alphabet.
std::vector<std::string> ComponentNames();

}  // namespace engine
