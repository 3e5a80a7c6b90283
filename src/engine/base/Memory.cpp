#include "engine/base/Memory.h"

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
