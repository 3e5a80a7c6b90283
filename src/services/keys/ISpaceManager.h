#pragma once
#include "engine/Layers.h"

namespace services {

class ISpaceHandler {
 public:
  virtual ~ISpaceHandler() = default;
  virtual void OnSpaceClick() = 0;
};

// Hands the space key to whoever asked for it last.
class ISpaceManager {
 public:
  virtual ~ISpaceManager() = default;
  virtual void AddController(ISpaceHandler* handler) = 0;
  virtual void RemoveController(ISpaceHandler* handler) = 0;
};

}  // namespace services
