#pragma once
#include <optional>

#include "api/INetworkTransportSystem.h"
#include "api/requests/AccountRequests.h"
#include "api/requests/ServiceRequests.h"
#include "core/Manager.h"

namespace shell {

// Asks anew for what may have changed while the player was away. Much is asked for at a start only, such as the games,
// the newest version and where the casino is: who is back after an hour finds a client that has run for half a day begun
// anew.
class UserDataRefresher : public Manager {
 public:
  void RefreshUserData();
  void RefreshBalance() { SendRefreshRequest(ServiceRequests::lobby); }
  void RefreshProfile() { SendRefreshRequest(AccountRequests::profile); }
  void RefreshLobby();

  bool IsUserAuthenticated() const;
  static bool IsBonusMoneyAvailable();

  Event<> BonusesStale;        // the bonuses look again
  Event<> NotificationsStale;  // likewise; only for a signed-in player

  void OnStart() override;

 private:
  void OnBack(float away);
  Routine BeginAnew(std::optional<PageId> left);
  void SendRefreshRequest(const Route& route);

  bool refreshOnResume = field("refreshOnResume", true);
  bool refreshBalance = field("refreshBalance", true);
  bool refreshProfile = field("refreshProfile", true);
  bool refreshLobby = field("refreshLobby", true);
  bool refreshBonuses = field("refreshBonuses", true);
  bool refreshNotifications = field("refreshNotifications", true);
  float minTimeSinceLastRefresh = field("minTimeSinceLastRefresh", 30.0f);  // seconds away
  float minRefreshInterval = field("minRefreshInterval", 5.0f);             // seconds between two

  std::optional<double> lastRefreshTime;
  double begun = 0;
  std::optional<PageId> leftAt;  // the page that he saw last, while he is away
  Routine beginning;
};

}  // namespace shell
