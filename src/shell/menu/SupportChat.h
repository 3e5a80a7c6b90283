#pragma once
#include <string>

#include "engine/base/Ref.h"

namespace shell {

// Opens the support chat in the phone's browser: the assisted one, or the plain one if that doesn't answer. A casino
// that has none leads to the page with its phone and address. "index.html" is the client's own page, which the local
// casino answers.
struct SupportChat {
  static bool IsOffered();
  static void Open(Owner* owner);     // does nothing more if the owner is destroyed before it opens
  static std::string PlainAddress();  // contains the player's data; empty if there is no address yet
};

}  // namespace shell
