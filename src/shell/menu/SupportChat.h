#pragma once
#include <string>

#include "engine/base/Ref.h"

namespace shell {

// Opens the support chat in the phone's browser: the assisted one, or the plain one if that doesn't answer.
struct SupportChat {
  static void Open(Owner* owner);     // does nothing more if the owner is destroyed before it opens
  static std::string PlainAddress();  // contains the player's data; empty if there is no address yet
};

}  // namespace shell
