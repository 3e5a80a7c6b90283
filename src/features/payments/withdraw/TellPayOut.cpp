/*
 * Turns the state of a withdrawal, or of a cancellation, into a popup for the player. An order
 * enters through TellPayOut, whose switch on `stage` picks the words or a helper; several failures
 * go through TellFailed, which puts the money from cancelled withdrawals in front. No state is
 * kept here: the method's texts, the balance and the current page are looked up at the moment of
 * telling.
 */
#include "features/payments/withdraw/TellPayOut.h"

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/payments/TellWhy.h"
#include "features/payments/withdraw/Withdrawable.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "shell/network/ErrorReaction.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

// Tells the player that his order has failed, and that money from withdrawals cancelled for it is on his balance again.
void TellFailed(const std::string& text, const Decimal& calledOff) {
  TellProblem((calledOff > 0 ? Format(Term("PayOutCalledOff"), MoneyText(calledOff)) + "\n" : "") + text);
}
// Takes the name of a term, while the overload above takes finished text; the std::string makes
// the call pick that one.
void TellFailed(const char* term, const Decimal& calledOff) { TellFailed(std::string(Term(term)), calledOff); }

// "50 BYN to 4••• 4242"
std::string OrderText(const PayOutOrder& order) {
  std::string sum = MoneyText(order.amount);
  return order.target.empty() ? sum : Format(Term("PayOutOrder"), sum, order.target);
}

void TellTaken(const PayOutOrder& order) {
  IPopup* popup = ShowPopup(PopupData::Universal, "PayOutSentTitle", "PayOutSent", {"Continue"});
  if (popup) popup->UpdateMainText(OrderText(order) + "\n" + Term("PayOutSent"));
}

// When the money comes, and what that costs. His bank may say so itself: then what holds for most isn't true of it.
std::string TermsOf(const TransactionMethodDataView& way, const std::string& chosen) {
  auto bank = std::ranges::find(way.Banks, chosen, &EripBankData::BankId);
  // A bank that isn't found and one without a text both give an empty string, and then the
  // method's own text is used.
  const std::string own = bank == way.Banks.end() ? "" : bank->Commission.Text();
  return own.empty() ? way.CommissionText.Text() : own;
}

// Tells the player that the casino has accepted his order, in the casino's own words if it has sent some for this
// method.
void TellAccepted(const PayOutOrder& order) {
  // `way` is empty if the configuration has no such method; the general words then stay.
  const TransactionMethod way =
      ReadMethods(RemoteConfigParam::PayOutConfig, RemoteConfigParam::HiddenWithdrawSystems).Find(order.type);
  IPopup* popup =
      ShowPopup(PopupData::Universal, "PayOutPage_Info_PopUp_13", "PayOutPage_Info_PopUp_14a", {"Continue"});
  if (!popup) return;
  // A method of this type brings its own title, text and button, which replace the general ones
  // set above.
  if (way && way->View.Type == "noConfirmationPopup") {
    popup->UpdateTitle(way->View.Title.Text());
    popup->UpdateMainText(OrderText(order) + "\n" + way->View.Description.Text());
    popup->UpdateButtonText(0, way->View.ButtonText.Text());
    return;
  }
  const bool isCash = PayOutTransactionData::TypeOf(order.type) == TransactionType::Cash;
  // `entry` is read without a check, so an accepted cash order must carry one; for other types the
  // condition ends before it.
  if (isCash && !order.entry->code.empty()) popup->UpdateTitle(Format(Term("PayOutCashYourCode"), order.entry->code));
  const std::string terms = way && !isCash ? TermsOf(way->View, order.bank) : "";
  popup->UpdateMainText(OrderText(order) + "\n" + (terms.empty() ? "" : terms + "\n") +
                        Term(isCash ? "PayOutCashAccepted" : "PayOutPage_Info_PopUp_14a"));
}

void TellRefused(const PayOutOrder& order) {
  if (order.calledOff > 0) {
    TellFailed("PayOutNewRefused", order.calledOff);
    // He has read about the returned money first. The casino's answer follows as a second message
    // only if there is a reaction to it.
    if (ErrorReaction::Find(order.answer)) TellQuietRefusal(order.answer, "PayInPage_ErrorPopup_MainText");
    return;
  }
  // The player may have counted on money of an earlier withdrawal that was paid out meanwhile.
  const Decimal most = Withdrawable().Most();
  // An empty Withdrawable has no limit and nothing waiting, so `most` is the bare balance in whole
  // cents. If 50 was ordered and 30 is left, he is told 30 instead of the casino's refusal.
  if (order.amount > most) return TellProblem(Format(Term("PayOutOnlyNow"), MoneyText(most)));
  TellQuietRefusal(order.answer, "PayInPage_ErrorPopup_MainText");
}

}  // namespace

bool CanTypeCodeAgain(const PayOutOrder& order) {
  auto* navigator = GetController<IPageNavigator>();
  const bool isAtCode = navigator && navigator->CurrentPageId() == PageId::Withdraw &&
                        navigator->CurrentSubPageId() == SubPageId::PayOutPhone;
  // The stage is tested before `entry` is read, so a returned order must have an entry when he is
  // on the code page. Once he was told that the order is taken, a wrong code no longer counts as a
  // chance to type again.
  return isAtCode && order.stage == PayOutStage::Returned && order.entry->HasWrongCode() &&
         order.told != PayOutStage::Taken;
}

void TellPayOut(const PayOutOrder& order) {
  switch (order.stage) {
    case PayOutStage::Prepared:
    // Nothing is certain yet at these two stages, so passing such an order is harmless and silent.
    case PayOutStage::Sent:
      return;
    case PayOutStage::Unanswered:
      return TellFailed("PaymentNoAnswer", order.calledOff);
    case PayOutStage::Taken:
      return TellTaken(order);
    case PayOutStage::Accepted:
      return TellAccepted(order);
    case PayOutStage::Returned:
      // The invitation to type the code again needs the field for it on the screen; otherwise he
      // reads only that the order wasn't accepted.
      return TellFailed(CanTypeCodeAgain(order) ? "PayOutPhone_Code_Again" : "PayOutNotAccepted", order.calledOff);
    case PayOutStage::Refused:
      return TellRefused(order);
    case PayOutStage::Missing:
      return TellFailed(Format(Term("PayOutNeverArrived"), MoneyText(order.amount)), order.calledOff);
    case PayOutStage::Unfound:
      return TellFailed(Format(Term("PayOutUnfound"), MoneyText(order.amount)), order.calledOff);
    case PayOutStage::Unlisted:
      return TellProblem(Format(Term("PayOutUnlisted"), MoneyText(order.amount)));
  }
}

void TellMonthLimit(const Decimal& limit, const Decimal& left) {
  IPopup* popup = ShowPopup(PopupData::Universal, "Withdraw0", "Withdraw3", {"Close"});
  if (!popup) return;
  // With a limit of 1000 and 200 left, the limit is followed by the sentence that names 200; with
  // 0 left, by the one without a sum.
  const std::string rest = left > 0 ? Format(Term("Withdraw2"), MoneyText(left)) : Term("Withdraw3");
  popup->UpdateMainText(Format(Term("Withdraw1"), MoneyText(limit)) + " " + rest);
}

void TellPayOut(const PayOutCancellation& cancellation) {
  const bool isWhole = cancellation.IsWhole();
  // When the cancellation made room for a new withdrawal, he is told even if all of it succeeded,
  // together with the sum that came back.
  if (cancellation.isForAnother)
    return TellFailed(isWhole ? "PayOutNothingNew" : "PayOutNotCancelled", cancellation.Returned());
  if (isWhole) return;
  // Among those that wait it isn't found any more. He mustn't read that it is gone.
  const bool isBeingPaid = cancellation.refusal.Says("WITHDRAW_TRANSACTION_NOT_FOUND");
  // A refusal is shown in its own words only if there is a reaction to it; all others, and the one
  // for a withdrawal being paid, get the general text.
  if (!isBeingPaid && ErrorReaction::Find(cancellation.refusal))
    TellQuietRefusal(cancellation.refusal, "PayOutStillOn");
  else TellProblem("PayOutStillOn");
}

}  // namespace features::payments
