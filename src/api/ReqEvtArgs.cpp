#include "api/ReqEvtArgs.h"

#include "core/Secrets.h"
#include "core/names/HttpStatusCode.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace api {

ReqEvtArgs::ReqEvtArgs(std::string_view name, int code, std::string text) : ReqEvtArgs(name, code) {
  content = std::move(text);
  parsedContent = Json::Object();
  if (Trim(content).empty() || content == "[]" || content == "{}") return;
  auto json = Json::Parse(content);
  isReadable = json.has_value();
  if (json && json->IsObject()) parsedContent = std::move(*json);
  else if (json && json->IsArray())
    MQLogger::LogError("The answer to " + route + " is a list, which has no keys to read");
  else {
    MQLogger::LogError("Response content is invalid for " + route);  // errors are reported to others: without the text
    MQLogger::Log(ForLog(content));
  }
}

std::string ReqEvtArgs::ToString() const {
  return "key:" + route + " | statusCode: " + NameOf(static_cast<HttpStatusCode>(statusCode)) +
         " | content: " + ForLog(content);
}

}  // namespace api
