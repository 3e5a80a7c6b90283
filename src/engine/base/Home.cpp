/*
 * Asks Linux for the path of the running program once, and derives the other folders by climbing
 * from there: from PROJECT/build/KIND/bin one step up gives build/KIND, three give PROJECT.
 */
#include "engine/base/Home.h"

#include "engine/base/Program.h"

namespace engine {

std::filesystem::path ProgramFolder() {
  static const std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  return folder;
}

bool IsInstalled() {
  static const bool isInstalled = std::filesystem::is_directory(ProgramFolder() / "assets");
  return isInstalled;
}

// While developing, programs lie in PROJECT/build/KIND/bin.
std::filesystem::path BuildFolder() { return ProgramFolder().parent_path(); }
std::filesystem::path ProjectHome() { return BuildFolder().parent_path().parent_path(); }

}  // namespace engine
