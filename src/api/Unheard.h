#pragma once
#include <map>
#include <optional>

#include "core/IPlayer.h"

namespace api {

// What a player has ordered and not heard the end of. An order ends unheard when his session does: then he is told what
// became of it when he is back. Keep it before the order is sent, and end it when that is answered.
template <class T> class Unheard {
 public:
  void Keep(T order) { kept.insert_or_assign(CurrentPlayer(), std::move(order)); }
  void End() { kept.erase(CurrentPlayer()); }
  std::optional<T> Take() {  // that of the player who is here now
    auto his = kept.extract(CurrentPlayer());
    return his ? std::optional(std::move(his.mapped())) : std::nullopt;
  }

 private:
  std::map<long long, T> kept;
};

}  // namespace api
