#pragma once
#include <optional>

#include "api/ReqEvtArgs.h"
#include "engine/data/Field.h"

namespace api {

// What an answer says; nothing for a refusal, and for what can't be read.
template <class T> std::optional<T> ReadAnswer(const ReqEvtArgs& answer) {
  if (!answer.IsSuccessResponse() || answer.isWord) return std::nullopt;
  return ReadRecord<T>(answer.parsedContent);
}

}  // namespace api
