#pragma once
#include "api/ReqEvtArgs.h"

namespace shell {

// Tells the player that a request failed. Does nothing if the answer's error has a reaction of its own
// (`ErrorReaction`), which has told him already.
void TellRefusal(const ReqEvtArgs& answer, const char* term = "SomethingGoesWrong");
// The same for a request that was made `Quietly`, where those reactions stay away: it always tells him.
void TellQuietRefusal(const ReqEvtArgs& answer, const char* term = "SomethingGoesWrong");
void TellNotEnoughMoney();  // and offers a deposit

}  // namespace shell
