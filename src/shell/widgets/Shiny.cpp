/*
 * Moves its object from a start pose to a finish pose, once or in a loop. Play does nothing while
 * a sweep runs; Stop ends it and returns to the start.
 */
#include "shell/widgets/Shiny.h"

#include "engine/ui/Action.h"

namespace shell {
namespace {

const Component::Known<Shiny> known;
const Action::Known show("OnActivatePage", &Shiny::OnActivatePage), hide("OnDeactivatePage", &Shiny::OnDeactivatePage);

}  // namespace

void Shiny::Stand(const Pose& pose) {
  Host()->SetLocalPosition(pose.LocalPosition);
  Host()->SetRotation(pose.LocalRotation);
}

void Shiny::ResetShiny() {
  KillTweens(Host());
  Stand(startState);
}

void Shiny::Play() {
  if (!IsActive() || sweep.IsRunning()) return;
  ResetShiny();
  sweep = Sweep();
}

void Shiny::Stop() {
  sweep.Stop();
  ResetShiny();
}

Routine Shiny::Sweep() {
  do {
    co_await Seconds(animationDelay);
    Stand(startState);
    co_await NextFrame();
    MoveLocalTo(Host(), finishState.LocalPosition, animationTime);
    RotateTo(Host(), finishState.LocalRotation, animationTime);
    // The two tweens run side by side, so one wait of the same length covers both.
    co_await Seconds(animationTime);
  } while (isLoop);
}

}  // namespace shell
