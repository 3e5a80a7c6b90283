#include "features/piggybank/PiggyBankController.h"

#include "core/Analytic.h"
#include "core/EventBusController.h"
#include "core/events/PiggyBankEvent.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/piggybank/PiggyBankRequests.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/network/Patiently.h"
#include "shell/network/TellRefusal.h"

namespace features::piggybank {
namespace {
const Component::Known<PiggyBankController> known;

struct PiggyWithdrawResponse {
  std::optional<Decimal> OldBalance = maybe("oldBalance");  // what was paid
  Decimal NewBalance = field("newBalance");
};

// Whether the answer says at all what is in the piggy bank.
bool Tells(const ReqEvtArgs& info) { return info.IsSuccessResponse() && info.parsedContent.FindAnyCase("balance"); }
// Whether there is less in it than `before`: then its money is in the player's balance.
bool IsPaid(const ReqEvtArgs& info, const Decimal& before) {
  return Tells(info) && ReadRecord<PiggyBalanceData>(info.parsedContent).Balance < before;
}

api::Patience PatienceFor(const Decimal& before) {
  auto isDone = [before](const ReqEvtArgs& info) {
    return Tells(info) ? std::optional(IsPaid(info, before)) : std::nullopt;
  };
  return Patiently(isDone, "PiggyBankUnknown");
}

}  // namespace

void PiggyBankController::OnStart() {
  GetModel<PlayerBalanceModel>()->PiggyModelUpdated.Subscribe(this, &PiggyBankController::OnBalanceUpdated);
  IPlayer::Changed.Subscribe(this, &PiggyBankController::OnPlayerChanged);
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { Follow(); });
  Follow();
}

void PiggyBankController::Follow() {
  if (!IsDemo())
    following.Ask(&PiggyBankRequests::GetPiggyBankBalanceInfo, [this](const ReqEvtArgs& answer) { Take(answer); });
}

std::string PiggyBankController::SumText(const Decimal& sum) {
  return MoneyText(NumberFormatHelper::Instance().TrimToFloor(sum));
}

void PiggyBankController::OnPlayerChanged() {
  isConfirmed = false;
  UpdateProgress({});
}

void PiggyBankController::TellPaid(const Decimal& sum) {
  if (IPopup* popup = ShowPopup(PopupData::Universal, "PagePiggyBank", "PiggyBankPaid", {"Continue"}))
    popup->UpdateMainText(Format(Term("PiggyBankPaid"), SumText(sum)));
}

// The client ended, or he was signed out, before he knew whether the piggy bank was paid. If it wasn't, he sees that it
// is still whole.
void PiggyBankController::TellUnheard() {
  if (checking.IsUnderway()) return;
  auto found = [this](const Decimal& held, const ReqEvtArgs& info) {
    if (IsPaid(info, held)) unheard.Tell(held, [&] { TellPaid(held); });
    else unheard.Forget(held);
  };
  unheard.LookUp(
      withdrawal, [](const Decimal&) { return PiggyBankRequests::GetPiggyBankBalanceInfo(); }, found, PatienceFor);
}

void PiggyBankController::OnBalanceUpdated() {
  if (const auto& piggy = GetModel<PlayerBalanceModel>()->PlayerBalance.PiggyBank; piggy && !IsDemo())
    UpdateProgress(*piggy);
}

void PiggyBankController::UpdateProgress(const PiggyBalanceData& fresh) {
  bool wasOn = data.Enabled;
  if (data == fresh) return;
  data = fresh;
  Changed.Raise(data);
  if (data.Enabled && !wasOn) EventBusController::Publish(PiggyBankEvent{});
}

void PiggyBankController::GetPiggyBalanceTransaction() {
  if (IsDemo() || withdrawal.IsUnderway()) return;
  question.Ask(PiggyBankRequests::GetPiggyBankBalanceInfo(), [this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) Take(answer);
  });
}

void PiggyBankController::Take(const ReqEvtArgs& answer) {
  isConfirmed = true;
  UpdateProgress(ReadRecord<PiggyBalanceData>(answer.parsedContent));
  TellUnheard();
}

void PiggyBankController::BreakPiggyTransaction(Broken broken, ILoading* button) {
  if (withdrawal.MustWait()) return;
  withdrawal.waits = {button};
  question.LetGo();  // its answer may tell what was in it before
  following.LetGo();
  checking.LetGo();
  // `before` is what the page shows. `confirmed` is what surely was in it: what the casino has named since the last
  // payout, or what he has tried to take before, if nobody knows yet whether that was paid.
  // 0: the casino hasn't named anything.
  auto unknown = unheard.Left();
  const Decimal before = data.Balance, earlier = unknown.empty() ? 0 : unknown.front();
  const Decimal confirmed = earlier > 0 ? earlier : isConfirmed ? before : 0;
  isConfirmed = false;
  if (confirmed > 0) unheard.Keep(confirmed);
  auto answered = [this, before, confirmed, earlier, broken](const ReqEvtArgs& answer) {
    // An earlier withdrawal may have emptied it: the answer to that one never arrived. Without one another device has,
    // and he knows there what he got.
    if (!answer.IsSuccessResponse())
      return checking.Ask(PiggyBankRequests::GetPiggyBankBalanceInfo(),
                          [this, earlier, broken](const ReqEvtArgs& info) { Settle(info, earlier, broken); });
    Analytic::Send({"mq_piggybank_broken"});
    auto withdrawn = ReadRecord<PiggyWithdrawResponse>(answer.parsedContent);
    unheard.Tell(confirmed, [&] { broken(withdrawn.OldBalance.value_or(before)); });
    PiggyBalanceData empty = data;
    empty.Balance = withdrawn.NewBalance;
    UpdateProgress(empty);
  };
  // Quietly: nobody calls it failed before that is known.
  withdrawal.Send(
      Quietly(PiggyBankRequests::PostPiggyBankWithdraw()), answered,
      Quietly(PiggyBankRequests::GetPiggyBankBalanceInfo()),
      [this, before, broken](const ReqEvtArgs& info) { Settle(info, before, broken); }, PatienceFor(before));
}

// `info` tells what is in the piggy bank after a withdrawal that wasn't answered, or was refused.
void PiggyBankController::Settle(const ReqEvtArgs& info, const Decimal& before, const Broken& broken) {
  const bool isPaid = IsPaid(info, before);
  Analytic::Send({isPaid ? "mq_piggybank_broken" : "mq_piggybank_broken_error"});
  auto tell = [&] {
    const bool isGone = IsPaid(info, data.Balance);  // another device has taken it
    if (!isPaid) TellRefusal(info, isGone ? "PiggyBankGone" : "PiggyBankRefused");
    broken(isPaid ? std::optional(before) : std::nullopt);
  };
  auto held = unheard.Left();
  if (Tells(info) && !held.empty()) unheard.Tell(held.front(), tell);
  else tell();
  if (!info.IsSuccessResponse()) return;
  isConfirmed = true;
  UpdateProgress(ReadRecord<PiggyBalanceData>(info.parsedContent));
}

}  // namespace features::piggybank
