/*
 * Holds the one keyboard in use and falls back to a do-nothing object while none is set.
 */
#include "engine/ui/ScreenKeyboard.h"

namespace engine {
namespace {
std::shared_ptr<ScreenKeyboard> current;
}

ScreenKeyboard& ScreenKeyboard::Current() {
  static ScreenKeyboard none;
  return current ? *current : none;
}

void ScreenKeyboard::Use(std::shared_ptr<ScreenKeyboard> keyboard) { current = std::move(keyboard); }

}  // namespace engine
