#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace api {

// Why a sign-in was refused. Pages have a text for each.
NAMED_ENUM(ServerError, UNDEFINED = 0, PHONE_NOT_EXISTS = 100, SECURITY_LIMIT_REACHED = 150, CODE_EXPIRED = 200,
           EMAIL_USED_ERROR = 250, INVALID_CODE = 300, INACTIVE_USER = 350, BLOCKED_USER = 400)

// The text that a page has for a reason: it stands in a popup, or "inLine", below the field.
struct ErrorMainText {
  ServerError Error = field("Error", ServerError::UNDEFINED);
  std::string Key = field("Key");
  bool IsInLine = field("inLine");
};

// The body of a refusal.
struct ErrorData {
  std::string message = field("message"), errorCode = field("errorCode");
};
struct ErrorListData {
  std::vector<ErrorData> errors = field("errors");
};

struct ServerErrorConverter {
  static ServerError GetError(std::string_view text) {  // the first whose name stands in it
    for (const auto& [error, name] : NamesOf(ServerError()))
      if (error != ServerError::UNDEFINED && text.find(name) != text.npos) return error;
    return ServerError::UNDEFINED;
  }
};

}  // namespace api
