#include "slots/reels/BaseReelsRandomizer.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "slots/reels/FlexReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<BaseReelsRandomizer> base;
const Component::Known<LeftToRightReelsRandomizer> leftToRight;
const Component::Known<LimitedLeftToRightReelsRandomizer> limited;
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

void LimitedLeftToRightReelsRandomizer::Fill(const std::vector<ReelFlex*>& reels) {
  std::vector<int> ids = TakeRandomly(availableSymbolIds, static_cast<int>(availableSymbolIds.size())), excluded[2];
  if (ids.size() < 2) MQLogger::LogError("two reels can't share out " + std::to_string(ids.size()) + " symbols");
  // The first two reels share no symbol, so that no line begins there. At least one symbol is left out on each of them.
  for (size_t i = 0; i < ids.size(); ++i) excluded[i < 2 ? i : Random::Shared().Next(2)].push_back(ids[i]);
  for (size_t i = 0; i < reels.size(); ++i) reels[i]->RandomlySetupReel(i < 2 ? excluded[i] : std::vector<int>());
}

}  // namespace slots
