#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "features/inbox/Inbox.h"
#include "services/video/VideoPlayerController.h"

namespace features::inbox {

// Shows the film of a message over the whole page, and brings it back to its frame. "stage": darkens the page.
class InboxVideoUIAnimator : public Component {
 public:
  void OnCreate() override;
  void Animate();  // there, or back
  void Hide();     // back at once

 private:
  void Place();  // into its frame
  Ref<VideoPlayerController> film = field("film");
  Ref<Image> stage = field("stage");
  float animationDuration = field("animationDuration", 0.5f);
  Ref<Object> home;
  bool isAtTarget = false, isMoving = false;
};

}  // namespace features::inbox
