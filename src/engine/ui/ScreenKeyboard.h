#pragma once
#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "engine/data/Field.h"

namespace engine {

enum class KeyboardType { Default, Numbers, Decimal, Phone, Email, Url };

// The phone's keyboard on the screen. A desktop has none: it is never visible, and keys arrive by themselves.
class ScreenKeyboard {
 public:
  virtual ~ScreenKeyboard() = default;
  virtual void Open(const std::string& text, KeyboardType type, bool secure) {}
  virtual void Close() {}
  virtual bool IsVisible() const { return false; }
  virtual void SetText(const std::string& text) {}

  static ScreenKeyboard& Current();
  static void Use(std::shared_ptr<ScreenKeyboard> keyboard);  // nullptr: the desktop's again
};

}  // namespace engine
