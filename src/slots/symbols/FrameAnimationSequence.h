#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/symbols/FrameAnimation.h"

namespace slots {

// Frame animations one after another, each on its own image. The last one must end, so it doesn't loop.
class FrameAnimationSequence : public Component {
 public:
  void Play();
  void Stop();  // says nothing
  Event<> SequenceCompleted;

 private:
  FrameAnimation* Current() const;
  void StartCurrent();
  void OnStepFinished();
  void Leave(FrameAnimation& animation);

  std::vector<Ref<FrameAnimation>> animations = field("animations");
  int currentIndex = 0;
};

}  // namespace slots
