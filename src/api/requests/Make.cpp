/*
 * Turns a route, its path steps and a body into a request, logging bad paths but still returning
 * the request.
 */
#include "api/requests/Make.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace api {

Request Make(TypeRequest type, const Route& route, std::initializer_list<PathStep> steps, const Json& body) {
  auto request = std::make_shared<RequestInfo>();
  request->type = type;
  request->route = route.name;
  request->subUrl = route.Here();
  request->body = body;
  if (request->subUrl.empty()) MQLogger::LogError("This market has no address for " + request->route);
  int place = 0;
  // Steps fill the placeholders by position: "/api/v2/quiz/{0}/answer" with step 7 becomes
  // "/api/v2/quiz/7/answer".
  for (const PathStep& step : steps)
    request->subUrl = Replace(request->subUrl, "{" + std::to_string(place++) + "}", step.text);
  const std::string& path = request->subUrl;  // each test that makes a wrong one fails
  // A brace left over means too few steps were given. An empty path was already logged above.
  if (!path.empty() && (path[0] != '/' || path.find('{') != path.npos))
    WriteLog(LogType::Assert, request->route + " has no whole path: " + path);
  return request;
}

Request Make(TypeRequest type, const Route& route, const Json& body) { return Make(type, route, {}, body); }

}  // namespace api
