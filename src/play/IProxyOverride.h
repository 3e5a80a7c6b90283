#pragma once
#include <memory>

#include "core/Names.h"
#include "play/IBetProxy.h"

namespace play {

// A feature that plays games through requests of its own, battles for one.
class IProxyOverride {
 public:
  virtual ~IProxyOverride() = default;
  virtual std::shared_ptr<IBetProxy> GetProxy(GameName name) = 0;
};

}  // namespace play
