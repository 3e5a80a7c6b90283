#pragma once
#include <optional>

#include "api/PatientQuestion.h"
#include "core/Manager.h"
#include "core/Names.h"

namespace shell {

// Asks anew for what may have changed while the player was away. Much is asked for at a start only, such as the games,
// the newest version and where the casino is: who is back after an hour finds a client that has run for half a day
// begun anew.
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
  Routine BeginAnew(std::optional<PageId> left);

  bool refreshOnResume = field("refreshOnResume", true);
  bool refreshBalance = field("refreshBalance", true);
  bool refreshProfile = field("refreshProfile", true);
  bool refreshLobby = field("refreshLobby", true);
  bool refreshBonuses = field("refreshBonuses", true);
  bool refreshNotifications = field("refreshNotifications", true);
  float minTimeSinceLastRefresh = field("minTimeSinceLastRefresh", 30.0f);  // seconds away
  float minRefreshInterval = field("minRefreshInterval", 5.0f);             // seconds between two

  api::PatientQuestion balance{this}, profile{this}, promo{this}, tiles{this};  // there may be no network yet
  bool isHeard = true;  // the casino has told his balance since it was last asked for
  std::optional<double> lastRefreshTime;
  double begun = 0;
  std::optional<PageId> leftAt;  // the page that he saw last, while he is away
  Routine beginning;
};

}  // namespace shell
