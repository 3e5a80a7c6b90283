/*
 * Chooses the words for a failed payment request and shows them in one kind of popup. TellWhy
 * sorts the answer, and the two forms of TellProblem show either a known term or a ready text.
 */
#include "features/payments/TellWhy.h"

#include "services/popups/ShowPopup.h"
#include "shell/network/ErrorReaction.h"

namespace features::payments {

void TellWhy(const ReqEvtArgs& answer, std::function<void()> then) {
  if (answer.IsLost()) return TellProblem("PaymentNoAnswer", std::move(then));
  if (!ErrorReaction::Find(answer)) return TellProblem("PayInPage_ErrorPopup_MainText", std::move(then));
  // Another popup does the talking here, so `then` runs at once and not with a button of ours.
  if (then) then();
}

void TellProblem(const char* term, std::function<void()> then) {
  ShowPopup(PopupData::Universal, "PayInPage_ErrorPopup_Title", term, {"PayInPage_ErrorPopup_Button", std::move(then)});
}

void TellProblem(const std::string& text) {
  // The popup is opened with a term and its main text is then replaced, since this text is ready
  // and no key.
  IPopup* popup = ShowPopup(PopupData::Universal, "PayInPage_ErrorPopup_Title", "PayInPage_ErrorPopup_MainText",
                            {"PayInPage_ErrorPopup_Button"});
  if (popup) popup->UpdateMainText(text);
}

}  // namespace features::payments
