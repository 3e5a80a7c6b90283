#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/RemoteConfig.h"

namespace slots {

// The titles of a win by its size. `Default`: below them all.
NAMED_ENUM(BigWinPopupType, Default = 0, BigWin = 1, MegaWin = 2, EpicWin = 3, UltraEpicWin = 4)

struct BigWinValue {
  BigWinPopupType winType = field("type", BigWinPopupType::Default);
  float value = field("value");                                // from so many bets on
  std::string counterBackground = field("counterBackground");  // a picture
  float shortest = field("shortest", 0.0f);                    // seconds that its popup lasts, unless the player taps
};

// As all its popups judge it: to one decimal place.
float InBets(Decimal win, Decimal bet);

// The last title whose threshold the win reaches.
BigWinPopupType GetWinType(const std::vector<BigWinValue>& values, float relWin, BigWinPopupType otherwise);

// What the casino can change about big wins.
struct BigWinRemoteConfigData {
  float CountSpeed = field("count_speed");
  std::vector<float> Multipliers = field("multipliers");  // from `BigWin` on
  bool SharingEnabled = field("sharing_enabled");
  float SharingButtonDelay = field("sharing_button_delay");
  float DelayAfterShow = field("delay_after_show");
};

// Shared by the big-win popups of all games.
struct BigWinPopupConfig {
  float countSpeed = field("countSpeed", 5.0f);             // bets a second
  std::vector<BigWinValue> winValues = field("winValues");  // one for each type, by its number

  const BigWinValue* Find(BigWinPopupType type) const;
  void UpdateData(const BigWinRemoteConfigData& remote);
};

// Of the popups that show what a feature has won.
struct SlotResultPopupConfig {
  float CountSpeed = field("countSpeed", 5.0f);
  std::vector<BigWinValue> WinValues = field("winValues");
};

// A manager: keeps the thresholds as the casino wants them.
class BigWinRemoteConfig : public Manager {
 public:
  void OnStart() override;

  std::optional<slots::BigWinRemoteConfigData> BigWinRemoteConfigData;  // nothing before the first was read

 private:
  void OnRemoteValuesReceived();
  Routine CoWaitForConfig();
  Asset<BigWinPopupConfig> config = field("config");
  Ref<RemoteConfig> remoteConfig;
};

}  // namespace slots
