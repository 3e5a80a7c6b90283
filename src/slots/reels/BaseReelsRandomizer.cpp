#include "slots/reels/BaseReelsRandomizer.h"

#include "engine/base/Lists.h"
#include "slots/reels/FlexReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<BaseReelsRandomizer> base;
const Component::Known<LeftToRightReelsRandomizer> leftToRight;
}  // namespace

Routine BaseReelsRandomizer::RandomlySetup(FlexReelsSpinner* reelsSpinnerFlex) {
  Ref<FlexReelsSpinner> spinner = reelsSpinnerFlex;
  while (spinner && spinner->State() != ReelState::Stop) co_await NextFrame();
  if (!spinner) co_return;
  Fill(spinner->FlexReels());
  for (ReelFlex* reel : spinner->FlexReels()) reel->ResetPositions();
}

void BaseReelsRandomizer::Fill(const std::vector<ReelFlex*>& reels) {
  for (ReelFlex* reel : reels) reel->RandomlySetupReel();
}

void LeftToRightReelsRandomizer::Fill(const std::vector<ReelFlex*>& reels) {
  std::vector<int> exceptions = reels.empty() ? std::vector<int>() : reels[0]->Config().wildSymbolsIds;
  for (size_t i = 0; i < reels.size(); ++i) {
    auto shown = reels[i]->RandomlySetupReel(i < 2 ? exceptions : std::vector<int>());
    if (i == 0) AddRangeUnique(exceptions, shown);
  }
}

}  // namespace slots
