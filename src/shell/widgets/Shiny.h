#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace shell {

// A streak of light that glides over something, again and again.
class Shiny : public Component {
 public:
  void Play();
  void Stop();
  void ResetShiny();
  void OnActivatePage() {
    if (isPlayOnStart) Play();
  }
  void OnDeactivatePage() { Stop(); }

  void OnCreate() override { ResetShiny(); }
  void OnEnable() override { OnActivatePage(); }
  void OnDisable() override { Stop(); }

 private:
  struct Pose {
    Vec2 LocalPosition = field("LocalPosition", Vec2{});
    float LocalRotation = field("LocalRotation", 0.0f);  // degrees
  };
  Routine Sweep();
  void Stand(const Pose& pose);

  Pose startState = field("startState"), finishState = field("finishState");
  float animationTime = field("animationTime", 1.0f), animationDelay = field("animationDelay", 2.0f);
  bool isPlayOnStart = field("isPlayOnStart", true), isLoop = field("isLoop", true);
  Routine sweep;
};

}  // namespace shell
