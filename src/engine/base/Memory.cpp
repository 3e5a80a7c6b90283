#include "engine/base/Memory.h"

#include <utility>

#if __has_include(<malloc.h>)
#include <malloc.h>
#endif

namespace engine {
namespace {
bool isWanted = false;
}

void WantMemoryBack() { isWanted = true; }

void GiveMemoryBack() {
  if (!std::exchange(isWanted, false)) return;
#ifdef __GLIBC__
  malloc_trim(0);
#endif
}

}  // namespace engine

// Builds that look for faults in memory remember less of each piece: they run more than twice as fast, and a report
// still names the function that took it. ASAN_OPTIONS=malloc_context_size=30 shows who called that.
#if defined(__has_feature)
#if __has_feature(address_sanitizer)
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() { return "malloc_context_size=2:quarantine_size_mb=32"; }
#endif
#endif
