#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "api/Asking.h"
#include "engine/base/Random.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "features/jackpots/lottery/JackpotController.h"

namespace features::jackpots {

// A glass ball with one small ball for each digit. They fall, bump and are blown up again, in steps of their own so
// that the picture doesn't depend on the frames. A ball that is picked is drawn to the mouth at the top. "ball": a
// template; its picture is "jackpots/ball_N"; "radius": of the glass; "mouth": where balls leave.
class JackpotLotteryDrumBehavior : public Component {
 public:
  void OnCreate() override;
  void OnFrame() override;

  // Ends when the ball has left. Nothing can keep it: after `timeout` seconds it comes whatever is in its way.
  Routine PickBall(int digit);
  void Reuse();  // what left falls back in

 private:
  struct Ball {
    Ref<Object> object;
    Vec2 place, way;
    float turn = 0;
    bool isOut = false;
  };
  void Step(float time);
  void Bounce(Ball& a, Ball& b) const;

  Template ball = field("ball");
  float radius = field("radius", 200.0f), ballRadius = field("ballRadius", 34.0f), timeout = field("timeout", 3.0f);
  Ref<Object> mouth = field("mouth");
  std::vector<Ball> balls;
  int picked = -1;
  float rest = 0;
};

// The cups in which the winning code stands. "cup", "leadCup": templates with a "Ball" image; "row"; "leads": where the
// two digits in front stand.
class JackpotWinCodeHolder : public Component {
 public:
  void Init(int end);  // empty cups for the registers from -2 on; `end` is behind the last one
  void Add(int reg, int digit, bool animated);
  Object* Cup(int reg) const;

 private:
  void Build(int reg);
  Template cup = field("cup"), leadCup = field("leadCup");
  Ref<Object> row = field("row"), leads = field("leads");
  std::vector<Ref<Object>> cups;
};

// Draws a winning code: the last digit first, the two in front at the end. Of a draw that is over, the player sees
// every digit that he hasn't seen yet; a running draw is followed from the digit where it is. What was shown is
// remembered at once. "flight": a ball on its way.
class JackpotLotteryDrum : public Component {
 public:
  void Init();  // what the model says: a drawn code, or a draw that runs
  void Clear();

  Event<> BallPicked;
  Event<> AllPicked;  // the whole code has been shown, or nothing more comes: there should be news

 private:
  using Queue = std::deque<std::pair<int, int>>;  // register and digit
  Queue ReplayQueue(const LastJackpotTourPrizeData& prize) const;
  Queue LiveQueue() const;
  int EndOfRaffle() const;
  bool IsRaffleOver() const;
  Routine CoReplay(LastJackpotTourPrizeData prize);
  Routine CoFollow();
  Routine CoPick(int reg, int digit);
  Routine CoWaitForDigit(std::shared_ptr<int> idle);

  Ref<JackpotLotteryDrumBehavior> drum = field("drum");
  Ref<JackpotWinCodeHolder> cups = field("cups");
  Ref<Image> flight = field("flight");
  Ref<Object> mouth = field("mouth");
  float delayToInvokeAllBallsPickEvent = field("delayToInvokeAllBallsPickEvent", 3.0f);
  int tourId = 0;
  Question asking{this};
};

}  // namespace features::jackpots
