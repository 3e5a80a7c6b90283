#pragma once
#include "engine/base/Param.h"

namespace slots {

// One view of a recycling list. What it is given to show is the list's choice: a symbol, a record, a number.
class IScrollElement {
 public:
  virtual ~IScrollElement() = default;
  virtual void UpdateData(const Param& data) = 0;
};

}  // namespace slots
