#pragma once
#include "engine/Rooms.h"

namespace api {

constexpr std::string_view nowhere;  // the path in a market that lacks it

// Where a request goes below the address of the servers, and how logs and reports call it. It stands where the request
// is made. Whoever wants to know what was asked compares it: `answer.route == AccountRequests::profile`.
struct Route {
  std::string_view name, path, nigeria = path;

  std::string_view Here() const;  // the path in this market

  friend constexpr bool operator==(std::string_view name, const Route& route) { return name == route.name; }
};

}  // namespace api
