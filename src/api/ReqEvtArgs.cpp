#include "api/ReqEvtArgs.h"

#include <cctype>

#include "core/MaskSecrets.h"
#include "core/names/HttpStatusCode.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace api {

namespace {

constexpr size_t longestError = 1 << 20;  // bytes

bool IsWord(std::string_view text) {
  return std::ranges::all_of(text, [](char c) { return c == '_' || std::isalnum(static_cast<unsigned char>(c)); });
}

// True for null, "", [] and {}, and for lists and objects that contain only these.
bool IsEmpty(const Json& value) {
  if (value.IsObject())
    return std::ranges::all_of(value.Entries(), [](const auto& one) { return IsEmpty(one.second); });
  if (value.IsArray()) return std::ranges::all_of(value.Items(), IsEmpty);
  return value.IsNull() || (value.IsText() && value.Text().empty());
}

// The entries that name an error. If such an entry is false or 0, there is none.
Json ErrorsIn(const Json& answer) {
  Json errors = Json::Object();
  for (const char* key : {"error", "errors"}) {
    const Json& said = answer[key];
    bool isNone = said.IsNumber() ? said.Double() == 0 : said.Type() == Json::Kind::Bool && !said.Bool();
    if (!isNone && !IsEmpty(said)) errors.Set(key, said);
  }
  return errors;
}

}  // namespace

ReqEvtArgs::ReqEvtArgs(std::string_view name, int code, std::string text) : ReqEvtArgs(name, code) {
  content = std::move(text);
  parsedContent = Json::Object();
  if (Trim(content).empty() || content == "[]" || content == "{}") return;
  auto json = Json::Parse(content);
  isWord = json ? !json->IsObject() && !json->IsArray() : IsWord(Trim(content));
  isReadable = json || isWord;
  if (json && json->IsObject()) {
    parsedContent = std::move(*json);
    Json errors = ErrorsIn(parsedContent);
    if (!errors.Size() || !IsSuccessResponse()) return;
    // The casino may refuse with the status 200, too. From here on that is a refusal like any other. Only the entries
    // that name the error are kept, since texts for the player may contain any word.
    statusCode = static_cast<int>(HttpStatusCode::BadRequest);
    content = errors.Write();
  } else if (json && json->IsArray())
    MQLogger::LogError("The answer to " + route + " is a list, which has no keys to read");
  else {
    // Errors are sent to the crash reporter, so the content isn't part of them.
    MQLogger::LogError("Response content is invalid for " + route);
    MQLogger::Log(ForLog(content));
  }
}

bool ReqEvtArgs::IsUntold(const std::vector<std::string_view>& keys) const {
  if (!IsSuccessResponse()) return false;
  return keys.empty() ? !parsedContent.Size()
                      : std::ranges::all_of(keys, [&](std::string_view key) { return IsEmpty(parsedContent[key]); });
}

std::string ReqEvtArgs::Errors() const {
  bool isJson = content.starts_with('{') || content.starts_with('[');
  if (!IsSuccessResponse() || !isJson) return content.substr(0, longestError);
  // "errors": [{"message": ...}], "error", "errorCode", or a word of its own, as in "status": "BLOCKED_USER".
  std::string errors;
  for (const auto& [key, value] : parsedContent.Entries())
    if (Lower(key).starts_with("error") || (value.IsText() && value.Text().find(' ') == std::string::npos))
      errors += value.Write() + " ";
  return errors;
}

std::string ReqEvtArgs::ToString() const {
  return "key:" + route + " | statusCode: " + NameOf(static_cast<HttpStatusCode>(statusCode)) +
         " | content: " + ForLog(content);
}

}  // namespace api
