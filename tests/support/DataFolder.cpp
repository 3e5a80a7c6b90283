#include <unistd.h>

#include <cstdlib>

#include "engine/base/Home.h"

namespace {

// Each run of the tests writes into a folder of its own, so that several can run at once, and leaves the key store, the
// browser and the loudspeaker of whoever runs them alone. Web pages open where a test asks for it
// (support/RealBrowser.h).
struct DataFolder {
  std::filesystem::path folder = engine::BuildFolder() / "test-data" / std::to_string(getpid());
  DataFolder() {
    setenv("MARQUELL_DATA", folder.c_str(), 1);
    setenv("MARQUELL_SECRETS", "memory", 1);
    setenv("MARQUELL_OPENER", "true", 1);
    setenv("MARQUELL_BROWSER", "missing", 1);
    setenv("ALSOFT_DRIVERS", "null", 0);
  }
  ~DataFolder() {
    std::error_code error;
    std::filesystem::remove_all(folder, error);
  }
} dataFolder;

}  // namespace
