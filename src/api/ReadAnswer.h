#pragma once
#include "api/ReqEvtArgs.h"
#include "engine/data/Field.h"

namespace api {

// What an answer says; nothing for a refusal, and for what can't be read.
template <class T> std::optional<T> ReadAnswer(const ReqEvtArgs& answer) {
  if (!answer.IsSuccessResponse() || answer.isWord) return std::nullopt;
  return ReadRecord<T>(answer.parsedContent);
}

// It was done, and the answer doesn't say what came of it. As after a lost one, the casino is asked.
inline bool IsUntold(const ReqEvtArgs& answer, std::string_view key) {
  return answer.IsSuccessResponse() && answer.parsedContent[key].IsNull();
}

}  // namespace api
