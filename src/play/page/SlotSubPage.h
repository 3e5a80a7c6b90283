#pragma once
#include <vector>

#include "shell/pages/DefaultSubPage.h"

namespace play {

// A sub-page that also shows and hides canvases outside its own object.
class SlotSubPage : public shell::DefaultSubPage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void EnableCanvases(bool on);
  std::vector<Ref<Canvas>> dependedCanvases = field("dependedCanvases");
};

}  // namespace play
