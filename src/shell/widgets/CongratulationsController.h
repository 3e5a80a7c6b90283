/*
 * Offers a celebration in two versions that share one sequence and its settings and differ only in
 * the list of objects they show. Both start from the state that ResetTemplate leaves, and
 * disabling the component goes back to it.
 */
#pragma once
#include <optional>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "shell/widgets/Shiny.h"

namespace shell {

// A small celebration: balloons float, something pulses, confetti pops and light runs over it.
class CongratulationsController : public Component {
 public:
  void PlayCongratulations(float extraDelay) { Play(templateObjects, extraDelay); }
  void PlayDecoration(float extraDelay) { Play(decorationOnly, extraDelay); }
  void ResetTemplate();

  // The float and the pulse have no end of their own; this stops them and hides the objects until
  // the next play.
  void OnDisable() override { ResetTemplate(); }

 private:
  void Play(const std::vector<Ref<Object>>& objects, float extraDelay);
  void Float();
  void Pulse();

  std::vector<Ref<Object>> templateObjects = field("templateObjects"), decorationOnly = field("decorationOnly");
  Ref<Object> balloonsPanel = field("balloonsPanel"), confettiObject = field("confettiObject");
  Ref<Image> pulseImage = field("pulseImage");
  Ref<Particles> confettiParticles = field("confettiParticles");
  Ref<Shiny> shinyFX = field("shinyFX");
  // baseDelay is used twice when there is a confettiObject: before the balloons, and again before
  // the confetti.
  float baseDelay = field("baseDelay", 0.5f), animationDuration = field("animationDuration", 0.6f);
  float floatOffsetY = field("floatOffsetY", 4.0f), floatDuration = field("floatDuration", 1.5f);
  // alphaMin is also the alpha at rest, which the reset sets.
  float alphaMin = field("alphaMin", 0.6f), alphaMax = field("alphaMax", 0.8f);
  float alphaPulseDuration = field("alphaPulseDuration", 1.0f);
  // Empty until the first reset, then kept for the component's life.
  std::optional<Vec2> balloonsStart;  // as its template has them
};

}  // namespace shell
