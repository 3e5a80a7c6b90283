#pragma once
#include <string>

#include "api/RequestInfo.h"

namespace shell {

// Shows this sentence in a popup; while that stands, the same sentence isn't shown again. `toLobby`: closing it leads
// there, unless he has something under way. Call what it returns to add a line below the sentence.
api::TellMore TellError(const std::string& sentence, bool toLobby = false);

// The term for why a request failed, for pages that offer to try again.
inline const char* WhatFailed(bool isLost) { return isLost ? "ConnectionError" : "SomethingGoesWrong"; }
inline const char* WhatFailed(const ReqEvtArgs& answer) { return WhatFailed(answer.IsLost()); }

}  // namespace shell
