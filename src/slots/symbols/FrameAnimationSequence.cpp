/*
 * Plays its parts in order. StartCurrent listens for the end of the current part, OnStepFinished
 * leaves that part and moves on, and SequenceCompleted is raised when Current finds no more.
 */
#include "slots/symbols/FrameAnimationSequence.h"

namespace slots {
namespace {
const Component::Known<FrameAnimationSequence> known;
}

FrameAnimation* FrameAnimationSequence::Current() const {
  return currentIndex < static_cast<int>(animations.size()) ? animations[currentIndex].Get() : nullptr;
}

void FrameAnimationSequence::Play() {
  Stop();
  currentIndex = 0;
  StartCurrent();
}

void FrameAnimationSequence::StartCurrent() {
  FrameAnimation* current = Current();
  // An empty reference in the list also ends the sequence here, even if parts follow.
  if (!current) return SequenceCompleted.Raise();
  // Setup kills the old run, which can raise AnimationKilled. Subscribing only after this call
  // keeps that from counting as the end of the part.
  current->PlayAnimation(true, true);
  current->Rewind();
  if (current->Sprite()) current->Sprite()->SetEnabled(true);
  // The next part begins when this one is over: at its end, or after one round if it repeats.
  bool isLast = currentIndex + 1 == static_cast<int>(animations.size());
  (isLast || !current->IsLoop() ? current->AnimationKilled : current->LoopStepFinished)
      .Subscribe(this, &FrameAnimationSequence::OnStepFinished);
}

void FrameAnimationSequence::OnStepFinished() {
  if (FrameAnimation* current = Current()) Leave(*current);
  ++currentIndex;
  StartCurrent();
}

void FrameAnimationSequence::Leave(FrameAnimation& animation) {
  // Unsubscribes before the kill below, whose AnimationKilled would otherwise call OnStepFinished
  // again.
  animation.LoopStepFinished.Unsubscribe(this, &FrameAnimationSequence::OnStepFinished);
  animation.AnimationKilled.Unsubscribe(this, &FrameAnimationSequence::OnStepFinished);
  if (animation.Sprite()) animation.Sprite()->SetEnabled(false);
  animation.KillAnimation();
}

void FrameAnimationSequence::Stop() {
  if (FrameAnimation* current = Current()) Leave(*current);
  // Past the end Current is null, so a second Stop does nothing.
  currentIndex = static_cast<int>(animations.size());
}

}  // namespace slots
