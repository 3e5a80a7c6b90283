#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ILoading.h"

namespace shell {

// Covers a page while answers are awaited: `shell/LoadingOverlay`, as the page's last child. It stays as long as the
// value that `Show` returned exists, so that it ends with the request, however that ends:
//   Send(request, [this, wait = overlay->Show()](const ReqEvtArgs& answer) { ... });
// A `Question` or an `Order` can show it as well. It takes touches at once but becomes visible a little later, so that
// quick answers don't make the page flicker. "limit": seconds until a wait is given up.
class LoadingOverlay : public Component, public ILoading {
 public:
  using Wait = std::shared_ptr<const void>;

  void OnCreate() override;
  [[nodiscard]] Wait Show(std::function<void()> givenUp = {});  // called after `limit`
  void SetLoading(bool on) override;
  void Cancel();  // hides it at once, as when the page closes
  bool IsShown() const { return !waits.empty(); }

 private:
  void End(uint64_t wait);
  void ShowState();
  Ref<CanvasGroup> group = field("group");
  float delay = field("delay", 0.25f), limit = field("limit", 30.0f);
  std::map<uint64_t, Tween> waits;
  uint64_t last = 0;
  std::vector<Wait> tickets;  // the waits that `SetLoading(false)` ends
  Tween fade;
};

}  // namespace shell
