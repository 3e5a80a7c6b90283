#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "games/jossamir/Window.h"

namespace games::jossamir {

// What a window on the reel brings: the name of its kind, and how much.
struct Holding {
  std::string name, value = {};
};

// The sixth reel. It stops after all others, and the round waits for it.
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
  Routine CoNudge(Holding brings);  // moves the window that has landed into its place
  JossamirMiniWheel* Wheel() const { return all[standing].sash->Wheel(); }

 private:
  void LandOn(const Result& result, bool isForced);
  struct One {
    Ref<JossamirSash> sash;
    float place;  // on the strip, in cells from below
    bool isSeen = false;
  };
  struct Landed {
    std::optional<int> place;
    Holding brings;
  };
  struct Game {  // this is a part of game.json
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
  int count = field("count", 3);
  float least = field("least", 10.0f), most = field("most", 18.0f);  // cells from one window to the next
  float speed = field("speed", 17.0f), shiftDuration = field("shiftDuration", 0.7f),
        delayBeforeShift = field("delayBeforeShift", 0.5f), delayAfterAnimation = field("delayAfterAnimation", 0.6f);

  std::vector<One> all;
  size_t standing = 0;  // the index of the window that landed last
  Landed landed;
  float at = 0;  // how many cells have gone by
  Vec2 size;
  Ref<IReelsSpinner> beside;
  Routine turning, landing;
};

}  // namespace games::jossamir
