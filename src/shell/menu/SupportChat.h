#pragma once
#include <string>

#include "engine/base/Ref.h"

namespace shell {

// The chat with the casino's people, in the phone's browser. The assisted one when it answers, else the plain one.
struct SupportChat {
  static void Open(Owner* owner);     // dropped when the owner goes
  static std::string PlainAddress();  // tells who asks; empty while there is none
};

}  // namespace shell
