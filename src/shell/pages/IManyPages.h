#pragma once
#include "engine/base/Param.h"

namespace shell {

// A page object that is used for several pages. `Become` is called before the page opens.
class IManyPages {
 public:
  virtual ~IManyPages() = default;
  virtual void Become(const Param& wanted) = 0;  // `wanted` is the parameter that `Activate` will get
};

}  // namespace shell
