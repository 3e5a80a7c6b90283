#pragma once
#include <string_view>

#include "engine/Layers.h"

namespace api {

constexpr std::string_view nowhere;  // the path in a market that lacks it

// The path of a request below the address of the servers, and its name in logs and reports. Routes are defined beside
// the functions that make the requests. To tell what an answer belongs to: `answer.route == AccountRequests::profile`.
struct Route {
  std::string_view name, path, nigeria = path;

  std::string_view Here() const;  // the path in this market

  friend constexpr bool operator==(std::string_view name, const Route& route) { return name == route.name; }
};

}  // namespace api
