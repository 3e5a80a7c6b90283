#pragma once
#include <malloc.h>

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <thread>

#include "engine/draw/Picture.h"

#if defined(__has_feature)
#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
#define HAS_SANITIZER
#include <sanitizer/allocator_interface.h>
#endif
#endif

// What the program holds, in bytes.
inline size_t MemoryHeld() {
#ifdef HAS_SANITIZER
  return __sanitizer_get_current_allocated_bytes();
#else
  struct mallinfo2 heap = mallinfo2();
  return heap.uordblks + heap.hblkhd;
#endif
}

// Without pictures, which are read ahead and differ from moment to moment. A thread may still be reading one: what is
// to be less than `most` has some seconds for it.
inline size_t MemoryTaken(size_t most = SIZE_MAX) {
  for (int left = 200;; --left) {
    engine::Picture::LetGo("");
    size_t taken = MemoryHeld();
    if (taken < most || left == 0) return taken;
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  }
}
