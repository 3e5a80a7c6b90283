#pragma once
#include "core/names/PageId.h"

namespace shell {

// Which form of a page this player sees. Without an answer: the first, 0.
class IPageVariants {
 public:
  virtual ~IPageVariants() = default;
  virtual int GetIdVariantPage(PageId page) const = 0;
};

}  // namespace shell
