#pragma once

namespace engine {

// The id of tweens that shake an object, or let it jump in its place. End them before laying it out anew:
// `KillTweens(swing, true)`.
inline constexpr const char* swing = "swing";

}  // namespace engine
