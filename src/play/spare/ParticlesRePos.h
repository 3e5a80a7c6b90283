// No page uses it yet.
#pragma once
#include <vector>

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "engine/ui/Particles.h"

namespace play {

// Starts an effect again whenever it is over, on one page or on all, and each time spreads out the particles that came
// too close to one another.
class ParticlesRePos : public Component {
 public:
  void OnCreate() override;
  void OnFrame() override;

  static void Spread(std::vector<Particles::Particle>& particles, float distance);

 private:
  PageId pageIdentifier = field("pageIdentifier");  // by default any page
  Ref<Particles> particlesSys = field("particlesSys");
  float distBetweenParticles = field("distBetweenParticles", 45.0f);
  bool isEmit = false;   // whether the effect was started
  bool magCalc = false;  // whether the particles still have to be spread
};

}  // namespace play
