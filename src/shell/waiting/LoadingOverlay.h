#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Waits.h"

namespace shell {

// Covers what stands below it while answers are awaited: `shell/LoadingOverlay`, as the last child of a page. It stays
// as long as anybody keeps what `Show` returned, so that it ends with the request, however that ends: Send(request,
// [this, wait = overlay->Show()](const ReqEvtArgs& answer) { ... }); or names it among what waits for a `Question` or
// an `Order`. It takes touches at once and shows itself a little later: quick answers don't make the page flicker.
// "limit": seconds until a wait is given up.
class LoadingOverlay : public Component, public IWaits {
 public:
  using Wait = std::shared_ptr<const void>;

  void OnCreate() override;
  [[nodiscard]] Wait Show(std::function<void()> givenUp = {});  // told when the time is over, with a sentence to say
  void SetWaiting(bool on) override;
  void Cancel();  // nobody waits any more, as when the page closes
  bool IsShown() const { return !waits.empty(); }

 private:
  void End(uint64_t wait);
  void ShowState();
  Ref<CanvasGroup> group = field("group");
  float delay = field("delay", 0.25f), limit = field("limit", 30.0f);
  std::map<uint64_t, Tween> waits;
  uint64_t last = 0;
  std::vector<Wait> tickets;  // of those that say themselves when it is over
  Tween fade;
};

}  // namespace shell
