// The only file that is compiled with the tree's own path: any other would miss the compiler cache in every tree.
#include "engine/base/Home.h"

namespace engine {

std::filesystem::path ProjectHome() { return MARQUELL_HOME; }
std::filesystem::path BuildFolder() { return MARQUELL_BUILD; }

}  // namespace engine
