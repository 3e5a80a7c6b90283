#pragma once
#include <algorithm>
#include <functional>
#include <map>
#include <string>

#include "core/games/Game.h"
#include "engine/data/Json.h"

namespace play {

// How many free spins are left after this result, under any key that games use for it. Newer games send the spins that
// were just won under a key of their own.
inline int FreeSpinsLeft(const Json& output) {
  long long left = output["fs_left"].Int() + output["fs_left_fg1"].Int();
  long long newer = output[output.Has("freespins_left") ? "freespins_left" : "freespins_awarded"].Int();
  // Where an answer says how many were just won, it counts, and not the record of how the series began.
  long long begun =
      output.Has("freespins_awarded") ? 0 : output["fs_activation_info"]["start_amount_of_freespins"].Int();
  return static_cast<int>(std::max({left, newer, begun}));
}

// Functions for games whose results have it in another form. `before` is how many were left when this spin was asked
// for without it: some answers only tell what is new.
inline std::map<std::string, std::function<int(const Json& output, int before)>>& OwnFreeSpins() {
  static std::map<std::string, std::function<int(const Json& output, int before)>> games;
  return games;
}

inline int FreeSpinsLeft(GameName game, const Json& output, int before = 0) {
  auto own = OwnFreeSpins().find(GameOf(game).id);
  return own == OwnFreeSpins().end() ? FreeSpinsLeft(output) : own->second(output, before);
}

}  // namespace play
