#pragma once
#include <functional>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"

namespace shell {

// Shows a spinner until contents have arrived from the casino, and a button to try again if they don't come
// (`shell/LoadingContent`). Contents that are there already stay visible while they are loaded again, unless they are
// ten minutes old.
//   awaited->Ask([this] { Ask(); });   later: awaited->Arrive(); or awaited->Fail();
// Data: "contents" (a group), "loading", "failed", "limit" (seconds until an answer counts as lost).
class LoadingContent : public Component {
 public:
  void OnCreate() override;

  void Ask(std::function<void()> question);
  void Arrive();
  void Fail();
  void Forget();  // hides the contents; call it when another player signs in
  void Retry() { Ask(question); }
  bool HasContents() const { return hasContents; }

 private:
  void ShowState(bool isLoading, bool hasFailed);
  Ref<CanvasGroup> contents = field("contents");
  Ref<Object> loading = field("loading"), failed = field("failed");
  float limit = field("limit", 30.0f);
  std::function<void()> question;
  bool hasContents = false;
  double arrived = 0;  // when they came last
  Tween timeout, fade;
};

}  // namespace shell
