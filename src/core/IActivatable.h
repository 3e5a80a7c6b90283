#pragma once
#include "engine/base/Event.h"
#include "engine/base/Param.h"

namespace core {

// What can be opened and closed: pages, popups of a slot, a game's features.
class IActivatable {
 public:
  virtual ~IActivatable() = default;
  virtual bool IsActive() const = 0;
  virtual void Activate(const Param& param) = 0;
  virtual void Deactivate() = 0;

  Event<bool> ActiveStateChanged;
};

}  // namespace core
