#pragma once
#include "engine/base/Enum.h"

namespace engine {

bool AddToEnum(const EnumIndex& index, long long value, std::string_view name);

// A value that data bring with them, known from now on as if it stood in the enumeration. Only while the client starts;
// false when the value or the name is taken.
template <NamedEnum E>
bool AddToEnum(int value, std::string_view name) {
  return AddToEnum(EnumIndex::Of<E>(), value, name);
}

}  // namespace engine
