#include "engine/device/Haptics.h"

namespace engine {

Haptics& Haptics::Shared() {
  static Haptics& shared = *new Haptics;
  return shared;
}

}  // namespace engine
