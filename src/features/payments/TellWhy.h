#pragma once
#include <functional>
#include <string>

#include "api/ReqEvtArgs.h"
#include "features/payments/Payments.h"

namespace features::payments {

// Says to the player why something didn't work: the casino has refused it, or hasn't answered. For error words that
// have a popup of their own in the whole client (`ErrorReaction`), nothing more is said.
void TellWhy(const ReqEvtArgs& answer, std::function<void()> then = {});
// The text under a key that may also hold something else, as in "error": false. Then it is empty.
inline std::string Words(const Json& value) { return value.IsText() ? value.Text() : ""; }
void TellProblem(const char* term, std::function<void()> then = {});
void TellProblem(const std::string& text);
inline void TellNotOpened() { TellProblem("PayInNotOpened"); }  // what he pays with has no program here

}  // namespace features::payments
