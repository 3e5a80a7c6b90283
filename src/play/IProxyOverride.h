#pragma once
#include <memory>

#include "core/Names.h"
#include "play/IBetProxy.h"

namespace play {

// Implemented by features that play games with their own requests, such as battles.
class IProxyOverride {
 public:
  virtual ~IProxyOverride() = default;
  virtual std::shared_ptr<IBetProxy> GetProxy(GameName name) = 0;
};

}  // namespace play
