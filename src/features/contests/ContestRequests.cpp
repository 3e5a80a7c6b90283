#include "features/contests/ContestRequests.h"

namespace features::contests {

Request ContestRequests::PostContestsUrlPart(const std::string& urlPart) {
  return Make(POST, {"Contests", "/api/v2/contest" + urlPart});
}

Request ContestRequests::PUTContestsUrlPart(const std::string& urlPart) {
  return Make(PUT, {"Contests", "/api/v2/contest" + urlPart});
}

}  // namespace features::contests
