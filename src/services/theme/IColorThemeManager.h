#pragma once
#include "core/ColorTheme.h"
#include "engine/base/Event.h"

namespace services {

// The day or night look that is on.
class IColorThemeManager {
 public:
  virtual ~IColorThemeManager() = default;
  virtual const core::ColorTheme& Theme() const = 0;

  Event<> ColorThemeChange;
};

}  // namespace services
