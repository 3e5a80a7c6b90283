#pragma once

namespace engine {

// The id of whatever shakes or jumps in its place. Who lays things out anew ends it first: `KillTweens(swing, true)`.
inline constexpr const char* swing = "swing";

}  // namespace engine
