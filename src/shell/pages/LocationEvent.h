#pragma once
#include "core/EventBusController.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"

namespace shell {

// The player sees another page or sub-page. Hidden sub-pages are told one by one, the shown one last.
struct LocationEvent {
  PageId page = PageId::None;
  SubPageId subPage = SubPageId::None;
};

}  // namespace shell
