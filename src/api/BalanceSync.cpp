#include "api/BalanceSync.h"

#include <deque>

#include "api/AskAgain.h"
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
  BalanceSync() {
    IPlayer::Changed.Subscribe(this, &BalanceSync::End);
    // With a restart the question under way is gone; the client that begins anew asks for everything.
    World::Current().SceneUnloaded.Subscribe(this, [this](const std::string&) { End(); });
  }

  void Follow(std::function<void()> then) {
    ++moved;
    if (then) waiting.push_back({moved, SoonAtLatest(this, std::move(then))});
    const bool rests = pause.IsAlive();  // after an answer that got lost
    pause.Kill();
    if (!std::exchange(isAsking, true) || rests) Ask(firstPause);
  }

 private:
  void Ask(float pause) {
    // A guest's play money stands only in what the lobby tells.
    Request profile = Quietly(Make(GET, IsDemo() ? ServiceRequests::lobby : AccountRequests::profile));
    api::Ask(profile, WhileAlive(this, [this, pause, mine = moved, number = ++question,
                                        asked = profile.get()](const ReqEvtArgs&) {
               if (number != question) return;
               if (asked->balanceUpdate != RequestInfo::BalanceUpdate::Whole)
                 return AskAgain(mine == moved ? pause : firstPause);
               Tell(mine);
               if (mine != moved) return Ask(firstPause);
               isAsking = false;
             }));
  }

  void AskAgain(float seconds) {
    pause = api::AskAgain(this, seconds, [this](float next) { Ask(next); }, longestPause);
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
    pause.Kill();
    isAsking = false;
    Tell(moved);
  }

  int moved = 0, question = 0;
  bool isAsking = false;
  Tween pause;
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
