/*
 * Tells whether a mark is set and whether an end time is plausible, and uses the latter to check a
 * level before it is shown or compared.
 */
#include "models/campaigns/PromoCampaignLevel.h"

#include <tuple>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace models {

bool HasMarker(const std::string& value) {
  std::string text = Trim(value);
  return !text.empty() && !SameIgnoringCase(text, "null");
}

bool IsFinishTime(const std::string& milliseconds) {
  auto time = ParseWhole(milliseconds);
  // Both bounds are included. Text that isn't a whole number fails, and so does an empty one,
  // which is why IsValid lets an empty Finish through before asking.
  return time && *time >= -62135596800000 && *time <= 253402300799999;
}

bool PromoCampaignLevel::IsValid() const {
  // Only the first fault is named. Empty Prizes must be tested by themselves, since all_of is true
  // for an empty list.
  const char* fault = Prizes.empty()                                               ? "no prizes"
                      : !std::ranges::all_of(Prizes, &PromoCampaignPrize::IsValid) ? "invalid prize"
                      : !Finish.empty() && !IsFinishTime(Finish)                   ? "invalid Finish"
                                                                                   : nullptr;
  if (fault) MQLogger::LogError(Format("[PromoCampaignLevel.IsValid] Level {0} has {1}", Id, fault));
  return !fault;
}

bool PromoCampaignLevel::Equals(const PromoCampaignLevel& other) const {
  // A field left out of this list can change without the levels being unequal. Prizes are compared
  // in order, so the same ones rearranged count as a difference.
  auto compared = [](const PromoCampaignLevel& one) {
    return std::tie(one.Id, one.Min, one.Max, one.Completed, one.Bet, one.Count, one.CurrentCount, one.Sum,
                    one.CurrentSum, one.Divider, one.Finish, one.Activated, one.Rules, one.Title, one.Confirmed,
                    one.Prizes);
  };
  return compared(*this) == compared(other);
}

}  // namespace models
