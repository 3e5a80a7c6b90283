#pragma once
#include "engine/base/Log.h"  // where the logger stands
