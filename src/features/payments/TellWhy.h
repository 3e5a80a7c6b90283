#pragma once
#include <functional>
#include <string>

#include "api/ReqEvtArgs.h"
#include "features/payments/Payments.h"

namespace features::payments {

// A sentence for the player when the casino said no, or nothing. Words that the whole client knows were told already.
void TellWhy(const ReqEvtArgs& answer, std::function<void()> then = {});
// In some keys only a text says something: "error": false is none.
inline std::string Words(const Json& value) { return value.IsText() ? value.Text() : ""; }
void TellProblem(const char* term, std::function<void()> then = {});
void TellProblem(const std::string& text);

}  // namespace features::payments
