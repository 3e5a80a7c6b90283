/*
 * Steps an image through the pictures of a container. Setup builds a paused run with one ShowNext
 * and one interval per picture, and PlayAnimation sets it going. LoopStepFinished comes from
 * ShowNext at the end of a round, AnimationKilled from the end of the run itself.
 */
#include "slots/symbols/FrameAnimation.h"

namespace slots {
namespace {
const Component::Known<FrameAnimation> known;
}

void FrameAnimation::OnEnable() {
  if (startOnInitialization) PlayAnimation(true, false);
}

void FrameAnimation::Init(Asset<SpritesContainer> container, float speed, bool loop) {
  SetSpritesContainer(std::move(container));
  normalizedSpeed = speed;
  isLoop = loop;
  spriteNumber = 0;
  Setup();
}

void FrameAnimation::SetSpritesContainer(Asset<SpritesContainer> container) {
  if (container == spritesContainer && !frames.empty()) return;
  spritesContainer = std::move(container);
  frames = spritesContainer ? spritesContainer->Frames() : std::vector<PicturePtr>();
}

void FrameAnimation::Setup() {
  if (frames.empty() && spritesContainer) frames = spritesContainer->Frames();
  // Backwards, 8 pictures start at 7. Without pictures First() is -1, which max turns into 0.
  if (isInverse) spriteNumber = std::max(0, First());
  animation.Kill();
  animation = {};
  if (frames.empty()) return;
  float rate = normalizedSpeed * static_cast<float>(spritesContainer->countOfFrame);
  Sequence run(this);
  // A speed of 0.5 and 24 frames give a rate of 12, so 1/12 second per picture. A rate of 0 or
  // less gives one second instead of a division by zero.
  run.AppendCallback([this] { ShowNext(); }).AppendInterval(rate > 0 ? 1 / rate : 1);
  run.SetLoops(static_cast<int>(frames.size())).SetClock(TweenClock::Fixed).OnKill([this] { AnimationKilled.Raise(); });
  run.Pause();
  animation = run;
}

void FrameAnimation::ShowNext() {
  int count = static_cast<int>(frames.size());
  if (!count) return;
  // The container may have changed during the run: number 9 becomes 5 if only 6 pictures are left.
  spriteNumber = std::clamp(spriteNumber, 0, count - 1);
  if (sprite) sprite->SetPicture(frames[spriteNumber]);
  spriteNumber += isInverse ? -1 : 1;
  if (spriteNumber >= 0 && spriteNumber < count) return;
  spriteNumber = First();
  LoopStepFinished.Raise();
}

void FrameAnimation::PlayAnimation(bool isRestart, bool needForSetup) {
  if (needForSetup) Setup();
  // Replaces the single round that Setup has set.
  if (isLoop) animation.SetLoops(-1);
  if (isRestart) spriteNumber = std::max(0, First());
  animation.PlayForward();
}

void FrameAnimation::KillAnimation() {
  spriteNumber = 0;
  animation.Kill();
}

void FrameAnimation::Rewind() {
  if (sprite && !frames.empty()) sprite->SetPicture(frames[First()]);
}

}  // namespace slots
