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

// Asks one question at a time. If money has moved while one is under way, another one follows.
class BalanceSync : public Owner {
 public:
  BalanceSync() {
    IPlayer::Changed.Subscribe(this, &BalanceSync::End);
    // A restart ends the question that is under way. The client then asks for the balance anyway.
    World::Current().SceneUnloaded.Subscribe(this, [this](const std::string&) { End(); });
  }

  void Follow(std::function<void()> then) {
    ++moved;
    if (then) waiting.push_back({moved, SoonAtLatest(this, std::move(then))});
    const bool rests = pause.IsAlive();  // a lost answer was followed by a pause
    pause.Kill();
    if (!std::exchange(isAsking, true) || rests) Ask(firstPause);
  }

 private:
  void Ask(float pause) {
    // A guest has play money, which only the lobby's data contain.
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

  // The balance was that of another player. Everybody who waits for it is called now.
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
