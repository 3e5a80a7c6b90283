#pragma once
#include "engine/base/Enum.h"

namespace core {

// The method of a request; POST_UPLOAD is a form with files.
NAMED_ENUM(TypeRequest, GET = 0, POST = 1, DELETE = 2, PATCH = 3, PUT = 4, POST_UPLOAD = 5)

}  // namespace core
