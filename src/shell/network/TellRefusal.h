#pragma once
#include "api/ReqEvtArgs.h"

namespace shell {

// A sentence for an answer that didn't bring what was asked for. Silent when the casino's word in it has its own popup
// already (`ErrorReaction`).
void TellRefusal(const ReqEvtArgs& answer, const char* term = "SomethingGoesWrong");
// The same for what was asked `Quietly`: nobody else has told it.
void TellQuietRefusal(const ReqEvtArgs& answer, const char* term = "SomethingGoesWrong");
void TellNotEnoughMoney();  // and offers a deposit

}  // namespace shell
