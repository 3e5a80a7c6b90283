#include "api/PatientOrder.h"

#include "api/AskAgain.h"
#include "api/BalanceSync.h"

namespace api {
namespace {

constexpr float firstPause = 2, longestPause = 30;  // seconds between two looks

// A copy of this question that was never sent.
Request Anew(const RequestInfo& asked) {
  auto question = std::make_shared<RequestInfo>(asked);
  question->wasLost = question->wasReached = question->wasRepeated = false;
  question->balanceUpdate = RequestInfo::BalanceUpdate::Nothing;
  question->token = CurrentToken();
  question->session = CurrentSession();
  question->sent = std::chrono::steady_clock::now();
  return Quietly(question);
}

}  // namespace

PatientOrder::PatientOrder(const Owner* asker, std::vector<std::string_view> tellingKeys)
    : Order(asker, std::move(tellingKeys)) {
  IPlayer::Changed.Subscribe(this, &PatientOrder::EndSearch);
}

bool PatientOrder::MustWait() const {
  if (IsUnknown()) search->patience.isUnknown();
  return IsUnderway() || IsUnknown();
}

void PatientOrder::EndSearch() { search = {}; }

bool PatientOrder::Send(Request request, AnswerHandler answered, Request lookUp, AnswerHandler found,
                        Patience patience) {
  if (MustWait()) return false;
  auto again = Anew(*lookUp);
  auto looked = [=, this](const ReqEvtArgs& now) {
    const auto isDone = patience.isDone(now);
    if (isDone.value_or(false)) return found(now);
    search = std::make_shared<Search>(again, found, patience, isDone.has_value());
    LookAgain(firstPause);
    patience.isUnknown();
  };
  return Order::Send(std::move(request), std::move(answered), std::move(lookUp), looked);
}

bool PatientOrder::Resume(Request lookUp, AnswerHandler found, Patience patience) {
  if (IsUnderway() || IsUnknown()) return false;
  search = std::make_shared<Search>(std::move(lookUp), std::move(found), std::move(patience));
  Look(firstPause);
  return true;
}

void PatientOrder::LookAgain(float pause) {
  auto look = [this, mine = std::weak_ptr(search)](float next) {
    if (!mine.expired()) Look(next);
  };
  AskAgain(this, pause, look, longestPause);
}

// `pause` is the time until the next look. The search goes on until an answer says what became of the order.
void PatientOrder::Look(float pause) {
  auto heard = [this, pause, mine = std::weak_ptr(search)](const ReqEvtArgs& now) {
    if (mine.expired()) return;
    const auto isDone = search->patience.isDone(now);
    if (isDone && !*isDone && !std::exchange(search->isAnswered, true)) return LookAgain(firstPause);
    if (!isDone || (!*isDone && pause < longestPause)) return LookAgain(pause);
    SyncBalance(WhileAlive(this, [this, mine, now] {  // the player hears of it when his balance shows it
      if (mine.expired()) return;
      auto found = search->found;
      EndSearch();
      if (asker.Get()) found(now);
    }));
  };
  Ask(Anew(*search->lookUp), WhileAlive(this, heard));
}

}  // namespace api
