#pragma once
#include <optional>

#include "api/ReqEvtArgs.h"
#include "engine/data/Field.h"

namespace api {

// Reads an answer into a record. No value if it is a refusal, or can't be read. `list` names a key that the answer must
// have: for a list that is missing isn't the same as an empty one.
template <class T> std::optional<T> ReadAnswer(const ReqEvtArgs& answer, std::string_view list = {}) {
  if (!answer.IsSuccessResponse() || answer.isWord) return std::nullopt;
  if (!list.empty() && !answer.parsedContent.Has(list)) return std::nullopt;
  return ReadRecord<T>(answer.parsedContent);
}

}  // namespace api
