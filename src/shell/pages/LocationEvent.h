#pragma once
#include "core/EventBusController.h"
#include "core/Names.h"

namespace shell {

// Raised when another page or sub-page is shown. It is raised for each hidden sub-page first, and last for the visible
// one.
struct LocationEvent {
  PageId page{};
  SubPageId subPage{};
};

}  // namespace shell
