#pragma once
#include <vector>

#include "shell/pages/DefaultSubPage.h"

namespace play {

// A sub-page that takes canvases elsewhere along.
class SlotSubPage : public shell::DefaultSubPage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void EnableCanvases(bool on);
  std::vector<Ref<Canvas>> dependedCanvases = field("dependedCanvases");
};

}  // namespace play
