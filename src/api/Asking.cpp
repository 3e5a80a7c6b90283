#include "api/Asking.h"

#include "api/AskAgain.h"
#include "api/BalanceSync.h"
#include "api/DuplicateRequestsManager.h"
#include "api/Restart.h"

namespace api {
namespace {
std::set<const Asking*> orders;                     // that are under way
constexpr float firstPause = 2, longestPause = 30;  // seconds between two looks
}  // namespace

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
  if (!transport) return Hold(false);  // nobody can be asked, as in a picture of a page
  transport->SendRequest(std::move(request));
}

void Asking::LetGo() {
  ++number;
  Hold(false);
}

Order::Order(const Owner* asker, std::vector<std::string_view> tellingKeys)
    : Asking(asker), tellingKeys(std::move(tellingKeys)) {
  IPlayer::Changed.Subscribe(this, [this] { search.reset(); });
}

bool Order::MustWait() const {
  if (IsUnknown()) search->patience.isUnknown();
  return IsUnderway() || IsUnknown();
}

bool Order::Send(Request request, AnswerHandler answered, Request lookUp, AnswerHandler found, Patience patience) {
  if (MustWait()) return false;
  request->once = true;
  // A request keeps what hears of it: it mustn't be kept by that, too.
  Asking::Send(request, [=, this, asked = std::weak_ptr(request)](const ReqEvtArgs& answer) {
    bool isUntold = answer.IsLost() || (!tellingKeys.empty() && answer.IsUntold(tellingKeys));
    if (!isUntold) return Tell(asked.lock(), answer, answered);
    Asking::Send(lookUp, [=, this, asked = std::weak_ptr(lookUp)](const ReqEvtArgs& now) {
      if (!patience.isDone || patience.isDone(now).value_or(false)) return Tell(asked.lock(), now, found);
      search = std::make_shared<Search>(asked.lock(), found, patience);
      LookAgain(firstPause);
      patience.isUnknown();
    });
  });
  return true;
}

bool Order::Resume(Request lookUp, AnswerHandler found, Patience patience) {
  if (IsUnderway() || IsUnknown()) return false;
  search = std::make_shared<Search>(std::move(lookUp), std::move(found), std::move(patience));
  Look(firstPause);
  return true;
}

void Order::LookAgain(float pause) {
  auto look = [this, mine = std::weak_ptr(search)](float next) {
    if (!mine.expired()) Look(next);
  };
  AskAgain(this, pause, look, longestPause);
}

// `pause` is the time until the next look. Only an answer that says so can end the search: if one gets lost it goes on.
void Order::Look(float pause) {
  auto lookUp = std::make_shared<RequestInfo>(*search->lookUp);
  lookUp->wasLost = lookUp->wasReached = lookUp->wasRepeated = false;
  lookUp->balanceUpdate = RequestInfo::BalanceUpdate::Nothing;
  lookUp->token = CurrentToken();
  lookUp->session = CurrentSession();
  lookUp->sent = std::chrono::steady_clock::now();
  auto heard = [this, pause, mine = std::weak_ptr(search), asked = std::weak_ptr(lookUp)](const ReqEvtArgs& now) {
    if (mine.expired()) return;
    const auto isDone = search->patience.isDone(now);
    if (!isDone || (!*isDone && pause < longestPause)) return LookAgain(pause);
    auto told = [this, mine, found = search->found](const ReqEvtArgs& last) {
      if (mine.expired()) return;
      search.reset();
      if (asker.Get()) found(last);
    };
    Tell(asked.lock(), now, told, Covers::Nothing);
  };
  Ask(Quietly(lookUp), WhileAlive(this, heard));
}

// What was done is told when his balance shows it. What wasn't, or tells a part of it, needn't wait.
void Order::Tell(const Request& asked, const ReqEvtArgs& answer, const AnswerHandler& told, Covers covers) {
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
  if (covers == Covers::Nothing) return SyncBalance(WhileAlive(this, say));
  Hold(true);
  SyncBalance(WhileAlive(this, [this, mine = ++number, player = CurrentPlayer(), say] {
    if (mine != number) return;
    Hold(false);
    if (asker.Get() && player == CurrentPlayer()) say();
  }));
}

}  // namespace api
