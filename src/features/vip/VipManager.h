#pragma once
#include <functional>
#include <optional>
#include <string>

#include "api/PatientOrder.h"
#include "api/PatientQuestion.h"
#include "core/Manager.h"
#include "features/vip/UserSubscriptionProxy.h"
#include "models/LobbyModel.h"
#include "models/PlayerModel.h"
#include "models/ProfileModel.h"
#include "models/lobby/IVipManager.h"
#include "services/popups/Unheard.h"
#include "shell/pages/IPageNavigator.h"

namespace features::vip {

// The player's VIP status as the casino last told it, and what it closes to him.
class VipManager : public Manager, public IVipManager {
 public:
  VipStatus GetVipStatus() const;
  const std::string& GetCurrentStatus() const;  // its name, also one that we don't know; empty without one
  const std::optional<UserSubscriptionPrivilegesData>& Privileges() const { return privileges; }  // absent until told
  const UserSubscriptionRule* DepositFor(VipStatus status) const;  // the one that gives it at once; nothing without one

  bool IsGameLockedForVipStatus(const LobbyGameInfo* game) const override;
  bool IsPageLockedForVipStatus(PageId page) const override;
  PageId LastAddedPageId() const override { return lastAddedPageId; }

  void GetVipStatusDataFromServer();  // asks anew for the profile and the privileges of whoever has signed in
  void StartTrial(VipStatus status, ILoading* button);  // the free one; `button` sleeps until the casino has answered
  void OnTrialSubscribed(bool subscribed);
  void GetProgress(std::function<void(const VipStatusProgressData&)> success, std::function<void()> fail = {});
  void GetPopupProgress(std::function<void(const VipStatusPopupProgressData&)> success,
                        std::function<void()> fail = {});

  static std::string GetFriendsStringEnd(int number);  // the word beside a count of friends

  Event<> VipUpdated;                                                   // privileges or profile arrived
  Event<> VipReset;                                                     // the player signed out
  Event<const VipStatusPopupProgressData&> VipStatusBonusDataReceived;  // whoever asked for it

  void OnStart() override;

 private:
  void AskForPrivileges();
  api::Patience PatienceFor(const std::string& trial) const;
  void OnTrialEnded(const std::string& trial, bool hasIt, const ReqEvtArgs& answer);
  void TellUnheard();
  void OnPrivilegesUpdated(const UserSubscriptionPrivilegesData& fresh);
  void OnProfileModelUpdated();
  void OnPlayerChanged();
  void OnPlayerModelDemoUpdated(bool) { OnPlayerChanged(); }
  void OnPlayerModelReset();
  void OnPageChanged(IPage* page);
  void CheckVipStatus();
  PageId GetNameLastGame() const;

  UserSubscriptionProxy subscriptionProxy;
  api::PatientQuestion profile{this};
  std::optional<UserSubscriptionPrivilegesData> privileges;
  PageId lastAddedPageId{};
  VipStatus currentVipStatus = VipStatus::None;
  PatientOrder trialOrder{this};
  Unheard<std::string> unheard{"VipTrialUnheard"};  // the trial that he has started, by the name of its status
};

}  // namespace features::vip
