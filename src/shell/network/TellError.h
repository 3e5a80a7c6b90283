#pragma once
#include "api/ReqEvtArgs.h"

namespace shell {

// Something failed, and this sentence says so: once, however many answers bring it. `toLobby`: closing it leads there.
void TellError(const std::string& sentence, bool toLobby = false);
// More about it is known by now. Nothing happens if he has closed it.
void TellMore(const std::string& sentence, const std::string& more);

// For whoever offers to try again: what stood in the way, as a term.
inline const char* WhatFailed(bool isLost) { return isLost ? "ConnectionError" : "SomethingGoesWrong"; }
inline const char* WhatFailed(const ReqEvtArgs& answer) { return WhatFailed(answer.IsLost()); }

}  // namespace shell
