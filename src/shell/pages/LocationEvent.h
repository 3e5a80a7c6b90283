#pragma once
#include "core/EventBusController.h"
#include "core/Names.h"

namespace shell {

// The player sees another page or sub-page. Hidden sub-pages are told one by one, the shown one last.
struct LocationEvent {
  PageId page{};
  SubPageId subPage{};
};

}  // namespace shell
