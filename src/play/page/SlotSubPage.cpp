#include "play/page/SlotSubPage.h"

#include "engine/ui/Canvas.h"

namespace play {
namespace {
const Component::Known<SlotSubPage> known;
}

void SlotSubPage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  EnableCanvases(true);
}

void SlotSubPage::Deactivate() {
  DefaultSubPage::Deactivate();
  EnableCanvases(false);
}

void SlotSubPage::EnableCanvases(bool on) {
  for (const auto& canvas : dependedCanvases)
    if (canvas) canvas->SetEnabled(on);
}

}  // namespace play
