#pragma once
#include "engine/base/Enum.h"
#include "engine/data/Field.h"

namespace core {

// Where remote values come from; the server names one.
NAMED_ENUM(RemoteConfigServiceType, Default = 0, Vendor = 1, Gatekeeper = 2)

}  // namespace core
