// No page uses it yet.
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "slots/reels/BaseReelsRandomizer.h"
#include "slots/reels/FlexReelsSpinner.h"

namespace slots {

// The same, but on the first two reels these symbols are only on one of them.
class LimitedLeftToRightReelsRandomizer : public BaseReelsRandomizer {
 protected:
  void Fill(const std::vector<ReelFlex*>& reels) override;

 private:
  std::vector<int> availableSymbolIds = field("availableSymbolIds");
};

void LimitedLeftToRightReelsRandomizer::Fill(const std::vector<ReelFlex*>& reels) {
  std::vector<int> ids = TakeRandomly(availableSymbolIds, static_cast<int>(availableSymbolIds.size())), excluded[2];
  if (ids.size() < 2) MQLogger::LogError("two reels can't share out " + std::to_string(ids.size()) + " symbols");
  // The first two reels share no symbol, so that no line begins there. At least one symbol is left out on each of them.
  for (size_t i = 0; i < ids.size(); ++i) excluded[i < 2 ? i : Random::Shared().Next(2)].push_back(ids[i]);
  for (size_t i = 0; i < reels.size(); ++i) reels[i]->RandomlySetupReel(i < 2 ? excluded[i] : std::vector<int>());
}

namespace {
const Component::Known<LimitedLeftToRightReelsRandomizer> limited;
}  // namespace

}  // namespace slots
