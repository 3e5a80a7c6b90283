#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "games/jossamir/Window.h"
#include "slots/kit/round/Toast.h"

namespace games::jossamir {

struct Holding {
  std::string name, value = {};
};

// The sixth reel: it stops once all others stand, and the round waits for it.
class JossamirBonusController : public SpinFeature {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnSpin() override { Turn(View()->ReelsSpinner()); }
  bool OnForcedStop() override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

  void Turn(IReelsSpinner* with);
  void Land(std::optional<int> place, Holding brings, bool isForced);
  Routine CoStand() {
    while (landing.IsRunning()) co_await NextFrame();
  }
  Routine CoNudge(Holding brings);  // into its place
  JossamirMiniWheel* Wheel() const { return all[standing].sash->Wheel(); }

 private:
  void LandOn(const Result& result, bool isForced);
  struct One {
    Ref<JossamirSash> sash;
    float place;  // in cells, upwards
    bool isSeen = false;
  };
  struct Landed {
    std::optional<int> place;
    Holding brings;
  };
  struct Game {  // what it reads of game.json
    std::map<std::string, JossamirSash::Kind> windows = field("windows");
    std::vector<std::string> passing = field("passing"), passingRespins = field("passingRespins");  // money in bets
  };
  bool Stands() const { return landed.place.has_value(); }
  Routine CoTurn();
  Routine CoLand(float to, float seconds);
  void MoveTo(float now);
  void Show(const One& one, const Holding& brings);
  Holding Draw() const;

  Asset<Game> game = field("game");
  Template sash = field("sash");
  Ref<Object> content = field("content");
  Ref<CanvasGroup> glow = field("glow");
  Ref<Toast> toast = field("toast");
  int count = field("count", 3);
  float least = field("least", 10.0f), most = field("most", 18.0f);  // cells from one window to the next
  float speed = field("speed", 17.0f), shiftDuration = field("shiftDuration", 0.7f),
        delayBeforeShift = field("delayBeforeShift", 0.5f), delayAfterAnimation = field("delayAfterAnimation", 0.6f);

  std::vector<One> all;
  size_t standing = 0;  // the one that landed last
  Landed landed;
  float at = 0;  // so many cells have gone by
  Vec2 size;
  Ref<IReelsSpinner> beside;
  Routine turning, landing;
};

}  // namespace games::jossamir
