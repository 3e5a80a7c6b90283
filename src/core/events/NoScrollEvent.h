#pragma once

namespace core {

struct NoScrollEvent {};  // the player looks at a list and does not move it

}  // namespace core
