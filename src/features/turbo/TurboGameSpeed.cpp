/*
 * Holds the state behind the turbo mode: the clock's scale with its hold, the speeds that a VIP
 * status opens, the change of speed round free spins and respins, and the countdown to a hint. The
 * feature controller is handed the clock with each call and changes it through SetScale, which
 * ends a hold too. Speed lists are empty until Recalculate has run; the limit is applied as they
 * are read, so either may be refreshed first.
 */
#include "features/turbo/TurboGameSpeed.h"

#include "core/Analytic.h"
#include "engine/base/Lists.h"
#include "engine/scene/World.h"

namespace features::turbo {

// ---- the clock

void TurboGameSpeedController::SetScale(GameName game, float timeScale) {
  held.reset();
  if (Time().scale != timeScale)
    Analytic::Send({"mq_set_time_scale", {{"current_game_name", game}, {"time_scale", timeScale}}});
  Time().scale = current = timeScale;
  Changed.Raise(current);
}

void TurboGameSpeedController::Hold(GameName game) {
  // A second hold keeps the first one's speed: held at 3, `current` is 1, but this still gives 3.
  // SetScale empties `held`, so it is read before and stored after.
  float before = held.value_or(current);
  SetScale(game, 1);
  held = before;
}

void TurboGameSpeedController::Release(GameName game) {
  if (held) SetScale(game, *held);
}

// ---- the choice

void TurboGameMultipliersService::Recalculate(VipStatus status, const TurboGameRemoteConfigData& data) {
  byStatus.clear();
  for (VipStatus one : {VipStatus::None, VipStatus::BRONZE, VipStatus::SILVER, VipStatus::GOLD, VipStatus::DIAMOND}) {
    byStatus[one] = {1};
    auto speeds = data.Multipliers.find(NameOf(one));
    if (data.Enabled && one != VipStatus::None && speeds != data.Multipliers.end())
      AddRangeUnique(byStatus[one], speeds->second);
  }
  current = byStatus[status];
}

void TurboGameMultipliersService::RefreshSpeedLimit(const std::string& serverId,
                                                    const TurboGameRemoteConfigData* data) {
  // Lifted first, or the limit of the game before would stay for one without its own.
  MaxSpeedLimit = std::numeric_limits<float>::max();
  if (data && data->CommonLimits.contains(serverId)) MaxSpeedLimit = data->CommonLimits.at(serverId);
}

std::vector<float> TurboGameMultipliersService::Allowed(std::vector<float> speeds) const {
  std::erase_if(speeds, [this](float speed) { return speed > MaxSpeedLimit || speed <= 0; });
  return speeds;
}

std::vector<float> TurboGameMultipliersService::GetAllMultipliers() const {
  std::vector<float> all;
  for (const auto& [status, speeds] : byStatus) AddRangeUnique(all, speeds);
  std::ranges::sort(all);
  return Allowed(std::move(all));
}

VipStatus TurboGameMultipliersService::GetVipStatus(float multiplier) const {
  // The keys are in order, so of several statuses with this speed the first is returned.
  for (const auto& [status, speeds] : byStatus)
    if (Contains(speeds, multiplier)) return status;
  return VipStatus::None;
}

// ---- features of a slot

void TurboGameAbTestController::SetFeatureActive(Situation now, bool freeSpins, bool respins,
                                                 std::optional<float> chosenSpeed) {
  if (freeSpins) {
    // Repeated calls stop here, and so do free spins that come during respins: their end is then
    // found by the method's last line.
    if (isFeature) return;
    isFeatureFs = true;
    return UpdateGameSpeed(now, true, chosenSpeed);
  }
  if (isFeature && isFeatureFs) {
    if (respins) {
      isFeatureRs = true;
      // ReduceSpeed works from the speed now running, so a second call would start from the one
      // already changed.
      if (now.test && now.test->Mode != TurboGameAbTestMode::ReduceSpeed) UpdateGameSpeed(now, true, chosenSpeed);
    } else if (!std::exchange(isFeatureRs, false)) {
      // After respins the first call without them only clears isFeatureRs; the next one ends the
      // feature.
      isFeatureFs = false;
      UpdateGameSpeed(now, false, chosenSpeed);
    }
    return;
  }
  if (std::exchange(isFeatureRs, respins) != respins) UpdateGameSpeed(now, respins, chosenSpeed);
}

void TurboGameAbTestController::UpdateGameSpeed(Situation now, bool runs, std::optional<float> chosenSpeed) {
  if (!now.test) return;
  isFeature = runs;
  float last = now.speed.Current(), next = last;
  if (!runs) {
    next = std::exchange(speedBefore, {}).value_or(last);
  } else {
    // Kept from the first change only: a player at 3 is put to 1, respins find 1 running, and the
    // end still brings back 3.
    if (!speedBefore) speedBefore = last;
    if (now.test->Mode == TurboGameAbTestMode::ResetSpeedToDefault) next = 1;
    if (now.test->Mode == TurboGameAbTestMode::ReduceSpeed) next = now.test->GetSlowDownSpeedFromMode2(last);
    if (now.test->Mode == TurboGameAbTestMode::UserSelectSpeed) next = chosenSpeed.value_or(last);
  }
  if (next != last) now.speed.SetScale(now.game, next);
  Analytic::Send({"turbo_game_ab_test",
                  {{"test_type", static_cast<int>(now.test->Mode)},
                   {"feature", runs},
                   {"last_speed", last},
                   {"new_speed", next}}});
}

// ---- the hint

void TurboGameAutoShowTooltipController::SetSkipCounts(const std::vector<double>& counts) {
  if (counts.empty()) return;
  skipCounts.clear();
  for (double count : counts) skipCounts.push_back(Whole(count));
}

bool TurboGameAutoShowTooltipController::UpdateCounter() {
  // With 10 and 25, the tenth call returns true, then the twenty-fifth after it.
  if (skipLevel >= skipCounts.size() || ++counter < skipCounts[skipLevel]) return false;
  ++skipLevel;
  counter = 0;
  return true;
}

void TurboGameAutoShowTooltipController::Reset() {
  if (!freeze) {
    skipLevel = 0;
    counter = 0;
  }
}

void TurboGameAutoShowTooltipController::Freeze() {
  freeze = true;
  // Past the last count UpdateCounter stays false, and Reset no longer goes back.
  skipLevel = skipCounts.size();
}

}  // namespace features::turbo
