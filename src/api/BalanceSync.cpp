#include "api/BalanceSync.h"

#include <deque>

#include "api/Asking.h"
#include "api/requests/AccountRequests.h"
#include "api/requests/ServiceRequests.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"

namespace api {
namespace {

constexpr float timeout = 2, firstPause = 2, longestPause = 60;  // seconds

// One question at a time. What has moved while it was on its way needs another one.
class BalanceSync : public Owner {
 public:
  BalanceSync() { IPlayer::Changed.Subscribe(this, &BalanceSync::End); }

  void Follow(std::function<void()> then) {
    ++moved;
    if (then) waiting.push_back({moved, SoonAtLatest(this, std::move(then))});
    if (!std::exchange(isAsking, true)) Ask(firstPause);
  }

 private:
  void Ask(float pause) {
    // A guest's play money stands only in what the lobby tells.
    Request profile = Quietly(Make(GET, IsDemo() ? ServiceRequests::lobby : AccountRequests::profile));
    api::Ask(profile, WhileAlive(this, [this, pause, mine = moved, number = ++question,
                                        asked = profile.get()](const ReqEvtArgs&) {
               if (number != question) return;
               if (asked->balanceUpdate != RequestInfo::BalanceUpdate::Whole) return AskAgain(pause);
               Tell(mine);
               if (mine != moved) return Ask(firstPause);
               isAsking = false;
             }));
  }

  void AskAgain(float pause) {
    auto ask = [this, pause, number = question] {
      if (number == question) Ask(std::min(pause * 2, longestPause));
    };
    CallLater(this, pause, ask, TweenClock::Real);
  }

  void Tell(int until) {
    while (!waiting.empty() && waiting.front().first <= until) {
      auto then = std::move(waiting.front().second);
      waiting.pop_front();
      Guarded("after an order", then);
    }
  }

  // It is nobody's any more. Whoever waits for it wakes.
  void End() {
    ++question;
    isAsking = false;
    Tell(moved);
  }

  int moved = 0, question = 0;
  bool isAsking = false;
  std::deque<std::pair<int, std::function<void()>>> waiting;
};

}  // namespace

std::function<void()> SoonAtLatest(Owner* owner, std::function<void()> then) {
  auto tell = [then = std::move(then), isTold = std::make_shared<bool>(false)] {
    if (!std::exchange(*isTold, true)) then();
  };
  CallLater(owner, timeout, tell, TweenClock::Real);
  return tell;
}

void SyncBalance(std::function<void()> then) { World::Current().Service<BalanceSync>().Follow(std::move(then)); }

}  // namespace api
