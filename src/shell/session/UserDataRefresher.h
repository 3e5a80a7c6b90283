#pragma once
#include <optional>

#include "api/PatientQuestion.h"
#include "core/Manager.h"

namespace shell {

// Asks anew for what may have changed while the player was away.
class UserDataRefresher : public Manager {
 public:
  void RefreshUserData();

  bool IsUserAuthenticated() const;
  static bool IsBonusMoneyAvailable();

  Event<> BonusesStale;        // the bonuses look again
  Event<> NotificationsStale;  // likewise; only for a signed-in player

  void OnStart() override;

 private:
  void OnBack(float away);

  bool refreshOnResume = field("refreshOnResume", true);
  bool refreshBalance = field("refreshBalance", true);
  bool refreshProfile = field("refreshProfile", true);
  bool refreshLobby = field("refreshLobby", true);
  bool refreshBonuses = field("refreshBonuses", true);
  bool refreshNotifications = field("refreshNotifications", true);
  float minTimeSinceLastRefresh = field("minTimeSinceLastRefresh", 30.0f);  // seconds away
  float minRefreshInterval = field("minRefreshInterval", 5.0f);             // seconds between two

  api::PatientQuestion balance{this}, profile{this}, promo{this}, tiles{this};  // there may be no network yet
  std::optional<double> lastRefreshTime;
};

}  // namespace shell
