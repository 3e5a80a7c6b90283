#pragma once
#include "api/ReqEvtArgs.h"

namespace shell {

// A sentence for an answer that didn't bring what was asked for. Silent when the casino's word in it has its own popup
// already (`ErrorReaction`).
void TellRefusal(const ReqEvtArgs& answer, const char* term = "SomethingGoesWrong");

}  // namespace shell
