#pragma once
#include <type_traits>
#include <utility>

#include "engine/Layers.h"

namespace engine {

// Takes another value, and says whether it was another.
template <class T> bool Change(T& held, std::type_identity_t<T> fresh) {
  if (held == fresh) return false;
  held = std::move(fresh);
  return true;
}

}  // namespace engine
