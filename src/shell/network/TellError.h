#pragma once
#include "api/ReqEvtArgs.h"

namespace shell {

// Shows this sentence in a popup; while that stands, the same sentence isn't shown again. `toLobby`: closing it leads
// there.
void TellError(const std::string& sentence, bool toLobby = false);
// Puts `more` in place of that sentence, if its popup is still open.
void TellMore(const std::string& sentence, const std::string& more);

// The term for why a request failed, for pages that offer to try again.
inline const char* WhatFailed(bool isLost) { return isLost ? "ConnectionError" : "SomethingGoesWrong"; }
inline const char* WhatFailed(const ReqEvtArgs& answer) { return WhatFailed(answer.IsLost()); }

}  // namespace shell
