#include "api/requests/Make.h"

#include "engine/base/Text.h"

namespace api {

std::string Builders::PathTo(Key key, Steps steps) {
  std::string path = RequestsSubDomains::GetSubDomain(key);
  if (path.empty()) return path;
  int place = 0;
  for (const Step& step : steps) {
    std::string mark = "{" + std::to_string(place++) + "}";
    if (path.find(mark) != path.npos)
      path = Replace(path, mark, step.text);
    else
      path += (path.ends_with('/') || path.ends_with('=') ? "" : "/") + step.text;
  }
  return path;
}

}  // namespace api
