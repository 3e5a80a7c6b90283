#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "slots/config/SlotAnimationConfig.h"

namespace slots {

// Shows a row of pictures on one image: symbols that win, lights of reels, frames that shimmer.
class FrameAnimation : public Component {
 public:
  void OnCreate() override { Setup(); }
  void OnEnable() override;
  void OnDestroy() override { animation.Kill(); }

  virtual void Init(Asset<SpritesContainer> container, float speed, bool loop);
  void PlayAnimation(bool isRestart, bool needForSetup);
  void PauseAnimation() { animation.Pause(); }
  void KillAnimation();
  void Rewind();  // shows the first picture

  Image* Sprite() const { return sprite; }
  const Asset<SpritesContainer>& GetSpritesContainer() const { return spritesContainer; }
  void SetSpritesContainer(Asset<SpritesContainer> container);  // a run that is under way goes on with it
  float NormalizedSpeed() const { return normalizedSpeed; }
  bool IsLoop() const { return isLoop; }

  Event<> LoopStepFinished;  // every picture was shown once
  Event<> AnimationKilled;   // also after a run that doesn't loop

 protected:
  virtual void Setup();

 private:
  void ShowNext();
  int First() const { return isInverse ? static_cast<int>(frames.size()) - 1 : 0; }

  Ref<Image> sprite = field("sprite");
  Asset<SpritesContainer> spritesContainer = field("spritesContainer");
  float normalizedSpeed = field("normalizedSpeed", 1.0f);  // a factor on the pictures' own rate
  bool isLoop = field("isLoop", false);
  bool isInverse = field("isInverse", false);
  bool startOnInitialization = field("startOnInitialization", false);
  std::vector<PicturePtr> frames;
  Tween animation;
  int spriteNumber = 0;  // the next to show
};

}  // namespace slots
