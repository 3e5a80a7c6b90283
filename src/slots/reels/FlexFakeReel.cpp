#include "slots/reels/FlexFakeReel.h"

namespace slots {
namespace {
const Component::Known<FlexFakeReel> known;
}

void FlexFakeReel::OnStart() { SetCountElements(count); }

void FlexFakeReel::SetCountElements(int countElements) {
  count = countElements;
  for (int i = 0; i < static_cast<int>(symbols.size()); ++i)
    if (SymbolFlex* twin = symbols[i]) twin->Host()->SetActive(i < count);
}

}  // namespace slots
