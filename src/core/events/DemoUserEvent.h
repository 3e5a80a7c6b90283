#pragma once

namespace core {

struct DemoUserEvent {};  // the player signed in, or is anonymous again

}  // namespace core
