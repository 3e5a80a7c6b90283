#pragma once
#include <string>

#include "engine/base/Math.h"

namespace engine {

// What this machine is. Read once.
struct DeviceFacts {
  std::string id;                    // stable and without a way back to the machine's own numbers
  std::string platform = "android";  // the servers know no other
  std::string model;                 // "ThinkPad T14"
  std::string system;                // "Debian GNU/Linux 12 (bookworm) 6.1.0"
  std::string architecture;          // "x86_64"
  int memoryMb = 0, cores = 1;

  static const DeviceFacts& Instance();
  static size_t UsedMemory();  // bytes that this process holds right now
};

}  // namespace engine
