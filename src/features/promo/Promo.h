#pragma once
#include "engine/Layers.h"

// The casino's campaigns, promo codes, and the friends whom a player brings: one page with a tab for each.
namespace features::promo {
using namespace lobby;
}
