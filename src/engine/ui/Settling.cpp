#include "engine/ui/Settling.h"

namespace engine {
namespace {
const Component::Known<Settling> known;
}

bool Settling::Holds(const Object* object) {
  for (; object; object = object->Parent())
    if (auto* one = object->Get<Settling>(); one && (!object->IsShown() || Time().real - one->since < one->seconds))
      return true;
  return false;
}

}  // namespace engine
