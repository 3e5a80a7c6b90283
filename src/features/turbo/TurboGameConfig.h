#pragma once
#include <cmath>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/names/VipStatus.h"
#include "engine/data/Field.h"
#include "features/turbo/Turbo.h"

namespace features::turbo {

inline int Whole(double number) { return static_cast<int>(std::lrint(number)); }  // the casino writes counts as "2.0"

// Who may play games as text, and where.
struct TurboGameTextModeRemoteConfigData {
  bool enabled = field("enabled");
  int MaxRows = Whole(field("max_rows"));
  std::vector<std::string> statuses = field("statuses");  // VIP statuses by name; games by their server ids
  std::vector<std::string> disabledInGames = field("disabled_in_games");
  std::vector<std::string> disabledReplayInGames = field("disabled_replay_in_games");

  bool EnabledServerId(const std::string& serverId) const;
  bool EnabledVipStatus(VipStatus status) const;
  bool EnabledTextMode(const std::string& serverId, VipStatus status) const;
  bool EnabledReplayMode(const std::string& serverId, VipStatus status, bool isSharedReplay) const;
};

// The casino's "turbo_game".
struct TurboGameRemoteConfigData {
  bool Enabled = field("enabled");
  std::map<std::string, std::vector<float>> Multipliers = field("multipliers");  // speeds that a VIP status opens
  std::map<std::string, float> CommonLimits = field("common_limits");            // the fastest in a game, by server id
  std::vector<double> TooltipShowCounts = field("tooltip_show_counts");
  std::optional<TurboGameTextModeRemoteConfigData> TextMode = maybe("text_game");
};

// What becomes of the speed while a feature of the slot runs.
NAMED_ENUM(TurboGameAbTestMode, Default = 0, ResetSpeedToDefault = 1, ReduceSpeed = 2, UserSelectSpeed = 3)

// The casino's "turbo_game_ab_test".
struct TurboGameAbTestRemoteConfig {
  TurboGameAbTestMode Mode = static_cast<TurboGameAbTestMode>(Whole(field("mode")));
  std::vector<std::string> ReducedSpeeds = field("mode_2_config");  // "4|2": from 4 to 2

  float GetSlowDownSpeedFromMode2(float currentSpeed) const;  // the same where nothing is said
};

}  // namespace features::turbo
