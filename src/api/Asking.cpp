#include "api/Asking.h"

#include "api/BalanceSync.h"
#include "api/DuplicateRequestsManager.h"
#include "api/Restart.h"

namespace api {
namespace {
std::set<const Asking*> orders;  // that are under way
}

bool IsOrderUnderway() { return !orders.empty(); }

void Ask(Request request, AnswerHandler answered) {
  if (answered) request->callback = std::move(answered);
  if (auto* transport = GetController<INetworkTransportSystem>()) transport->SendRequest(std::move(request));
}

void Ask(const Route& route, AnswerHandler answered) { Ask(Make(GET, route), std::move(answered)); }

void AskJoined(Request request, AnswerHandler answered) {
  if (auto* joined = GetController<DuplicateRequestsManager>()) joined->SendRequestWithToken(request, answered);
  else Ask(std::move(request), std::move(answered));
}

void Asking::Hold(bool on) {
  underway = on;
  if (on && dynamic_cast<Order*>(this)) orders.insert(this);
  if (!on) orders.erase(this);
  for (const auto& one : std::exchange(waiting, {}))
    if (one) one->SetLoading(false);
  if (!on) return;
  for (const auto& one : waits)
    if (one) {
      one->SetLoading(true);
      waiting.push_back(one);
    }
}

void Asking::Send(Request request, AnswerHandler answered) {
  Hold(true);
  auto heard = [this, mine = ++number, player = request->player,
                answered = std::move(answered)](const ReqEvtArgs& answer) {
    if (mine != number) return;
    Hold(false);
    bool isGone = !asker.Get() || (answer.IsLost() && player != -1 && player != CurrentPlayer());
    if (!isGone && answered) answered(answer);
  };
  request->callback = WhileAlive(this, std::move(heard));
  auto* transport = GetController<INetworkTransportSystem>();
  if (!transport) return Hold(false);  // there is no casino, for example when `./look` draws a page
  transport->SendRequest(std::move(request));
}

void Asking::LetGo() {
  ++number;
  Hold(false);
}

bool Order::Send(Request request, AnswerHandler answered, Request lookUp, AnswerHandler found) {
  if (IsUnderway()) return false;
  request->once = true;
  // The request owns this callback, so the callback must not own the request.
  Asking::Send(request, [=, this, asked = std::weak_ptr(request)](const ReqEvtArgs& answer) {
    bool isUntold = answer.IsLost() || (!tellingKeys.empty() && answer.IsUntold(tellingKeys));
    if (!isUntold) return Tell(asked.lock(), answer, answered);
    Asking::Send(lookUp,
                 [=, this, asked = std::weak_ptr(lookUp)](const ReqEvtArgs& now) { Tell(asked.lock(), now, found); });
  });
  return true;
}

// The player hears that an order was done when his balance shows it. He hears of a refusal at once.
void Order::Tell(const Request& asked, const ReqEvtArgs& answer, const AnswerHandler& told) {
  using enum RequestInfo::BalanceUpdate;
  auto say = [told, answer] {
    if (told) told(answer);
  };
  if (asked->balanceUpdate == Whole) return say();
  bool waits = asked->balanceUpdate == Nothing && answer.IsSuccessResponse() && !tellsAtOnce;
  if (!waits) {
    SyncBalance();
    return say();
  }
  Hold(true);
  SyncBalance(WhileAlive(this, [this, mine = ++number, player = CurrentPlayer(), say] {
    if (mine != number) return;
    Hold(false);
    if (asker.Get() && player == CurrentPlayer()) say();
  }));
}

}  // namespace api
