#pragma once
#include <sanitizer/allocator_interface.h>

#include <chrono>
#include <thread>

#include "engine/draw/Picture.h"

// Without pictures, which are read ahead and differ from moment to moment. A thread may still be reading one: what is
// to be less than `most` has some seconds for it.
inline size_t MemoryTaken(size_t most = SIZE_MAX) {
  for (int left = 200;; --left) {
    engine::Picture::LetGo("");
    size_t taken = __sanitizer_get_current_allocated_bytes();
    if (taken < most || left == 0) return taken;
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  }
}
