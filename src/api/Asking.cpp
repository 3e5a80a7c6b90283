#include "api/Asking.h"

#include "api/DuplicateRequestsManager.h"
#include "api/requests/AccountRequests.h"

namespace api {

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
  for (const auto& one : std::exchange(waiting, {}))
    if (one) one->SetWaiting(false);
  if (!on) return;
  for (const auto& one : waits)
    if (one) one->SetWaiting(true), waiting.push_back(one);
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
  if (!transport) return Hold(false);  // nobody can be asked, as in a picture of a page
  transport->SendRequest(std::move(request));
}

void Asking::LetGo() {
  ++number;
  Hold(false);
}

bool Order::Send(Request request, AnswerHandler answered, Request lookUp, AnswerHandler found) {
  if (IsUnderway()) return false;
  request->once = true;
  // `told` hears the answer once the purse is up to date.
  auto tell = [this, quiet = request->ignoreErrorHandler](const ReqEvtArgs& answer, const AnswerHandler& told) {
    auto go = [=](const ReqEvtArgs&) {
      if (told) told(answer);
    };
    if (answer.IsLost() || answer.parsedContent["playerBalance"].IsObject()) return go(answer);
    Request profile = Once(AccountRequests::GetProfile());  // an old purse is better than no word of what was done
    Asking::Send(quiet ? Quietly(profile) : profile, go);
  };
  Asking::Send(request, [=, this](const ReqEvtArgs& answer) {
    if (!answer.IsLost()) return tell(answer, answered);
    Asking::Send(lookUp, [=](const ReqEvtArgs& now) { tell(now, found); });
  });
  return true;
}

}  // namespace api
