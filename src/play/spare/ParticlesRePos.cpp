/*
 * Runs an effect as a small state machine, one step a frame: wait for the page, play, wait until
 * enough particles fly, spread them once, and start again when the effect is over.
 */
#include "play/spare/ParticlesRePos.h"

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "shell/pages/IPageNavigator.h"

namespace play {
namespace {
const Component::Known<ParticlesRePos> known;
}

void ParticlesRePos::OnCreate() {
  if (!particlesSys) particlesSys = Get<Particles>();
}

void ParticlesRePos::OnFrame() {
  if (!particlesSys) return;
  if (!isEmit) {
    auto* navigator = GetController<shell::IPageNavigator>();
    // With a page configured, the start waits until the navigator shows that page; with None it
    // doesn't look at the navigator.
    if (pageIdentifier != PageId::None && (!navigator || navigator->CurrentPageId() != pageIdentifier)) return;
    particlesSys->Play();
    isEmit = magCalc = true;
  }
  if (!particlesSys->IsAlive()) isEmit = false;
  auto& flying = particlesSys->Flying();
  // The count is tested first, so magCalc stays set until the effect has all its particles, and is
  // then cleared by the one spread.
  if (static_cast<int>(flying.size()) < particlesSys->Most() || !std::exchange(magCalc, false)) return;
  Spread(flying, distBetweenParticles);
}

// All distances are measured before any particle moves. One that is close to several others moves once for each.
void ParticlesRePos::Spread(std::vector<Particles::Particle>& particles, float distance) {
  // Particles are compared by x + y, largest first, so no difference is negative. With sums 100,
  // 80 and 10 and distance 45, only the second is too close (100 - 80 = 20) and moves by 45 on
  // both axes.
  std::vector<std::pair<float, size_t>> order;
  for (size_t i = 0; i < particles.size(); ++i) order.emplace_back(particles[i].place.x + particles[i].place.y, i);
  std::ranges::sort(order, std::greater());
  for (size_t i = 0; i < order.size(); ++i)
    for (size_t j = i + 1; j < order.size(); ++j)
      if (order[i].first - order[j].first < distance) particles[order[j].second].place += {distance, distance};
}

}  // namespace play
