#include "features/contests/ContestRequests.h"

namespace features::contests {

Request ContestRequests::PostContestsUrlPart(const std::string& urlPart) {
  return MakeUrl(POST, PathTo(Key::Contests, {}) + urlPart);
}

Request ContestRequests::PUTContestsUrlPart(const std::string& urlPart) {
  return MakeUrl(PUT, PathTo(Key::Contests, {}) + urlPart);
}

}  // namespace features::contests
