#pragma once
#include <optional>

#include "api/ReqEvtArgs.h"
#include "engine/data/Field.h"

namespace api {

// What an answer says; nothing for a refusal, and for what can't be read. `list`: a key without which it says nothing,
// as where an empty list would mean that there is none.
template <class T> std::optional<T> ReadAnswer(const ReqEvtArgs& answer, std::string_view list = {}) {
  if (!answer.IsSuccessResponse() || answer.isWord) return std::nullopt;
  if (!list.empty() && !answer.parsedContent.Has(list)) return std::nullopt;
  return ReadRecord<T>(answer.parsedContent);
}

}  // namespace api
