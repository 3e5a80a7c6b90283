#pragma once
#include "engine/data/Json.h"

namespace play {

// The result in an answer to play or recover. Some carry it as a text that holds JSON; what is cut off is none.
inline Json OutputOf(const Json& answer) {
  const Json& output = answer["output"];
  return output.IsText() ? Json::Parse(output.Text()).value_or(Json()) : output;
}

}  // namespace play
