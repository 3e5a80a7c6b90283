#pragma once
#include "core/names/PopupData.h"

namespace services {

// Which form of a popup this player sees. Without an answer: the first.
class IPopupVariants {
 public:
  virtual ~IPopupVariants() = default;
  virtual int VariantOf(PopupData popup) const = 0;
  virtual int VariantOf(std::string_view popupId) const = 0;  // of one that goes by a name
};

}  // namespace services
