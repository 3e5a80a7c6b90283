#pragma once
#include "engine/data/Json.h"

namespace play {

// The result in an answer to play or recover. In some answers it is a text that contains JSON. If that is incomplete, a
// null value is returned.
inline Json OutputOf(const Json& answer) {
  const Json& output = answer["output"];
  return output.IsText() ? Json::Parse(output.Text()).value_or(Json()) : output;
}

}  // namespace play
