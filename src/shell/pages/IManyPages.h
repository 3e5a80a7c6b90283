#pragma once
#include "engine/base/Param.h"

namespace shell {

// A page that stands for several. Before anybody hears that it opens it becomes the one that is wanted.
class IManyPages {
 public:
  virtual ~IManyPages() = default;
  virtual void Become(const Param& wanted) = 0;  // with what `Activate` will get
};

}  // namespace shell
