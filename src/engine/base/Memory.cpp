#include "engine/base/Memory.h"

#if __has_include(<malloc.h>)
#include <malloc.h>
#endif

namespace engine {

void GiveMemoryBack() {
#ifdef __GLIBC__
  malloc_trim(0);
#endif
}

}  // namespace engine
