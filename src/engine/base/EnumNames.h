#pragma once
#include "engine/base/Enum.h"

namespace engine {

void AddToEnum(const EnumIndex& index, long long value, std::string_view name, std::string_view file);
void ReadIntoEnum(const EnumIndex& index, void (*read)());

// Adds what data bring. It is called for each value and name that the enumeration itself doesn't have.
template <NamedEnum E> void ReadIntoEnum(void (*read)()) { ReadIntoEnum(EnumIndex::Of<E>(), read); }

// A value that a file of data brings, known from now on as if it stood in the enumeration. Only while the client
// starts. Where its number or its name is taken, the log names what has taken it.
template <NamedEnum E> void AddToEnum(int value, std::string_view name, std::string_view file) {
  AddToEnum(EnumIndex::Of<E>(), value, name, file);
}

}  // namespace engine
