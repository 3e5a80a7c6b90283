#include "features/vip/VipManager.h"

#include "api/requests/AccountRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/pages/PageNameMapping.h"
#include "core/time/ServerClock.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/vip/VipRequests.h"
#include "features/vip/privileges/VipRuleTexts.h"
#include "models/GameData.h"
#include "services/popups/ShowPopup.h"
#include "services/text/NumeralEndingHelper.h"
#include "shell/network/Patiently.h"
#include "shell/network/TellRefusal.h"

namespace features::vip {
namespace {
const Component::Known<VipManager> known;
}

void VipManager::OnStart() {
  auto* player = GetModel<PlayerModel>();
  player->ModelUpdated.Subscribe(this, &VipManager::OnPlayerChanged);
  player->DemoUpdated.Subscribe(this, &VipManager::OnPlayerModelDemoUpdated);
  player->ModelReset.Subscribe(this, &VipManager::OnPlayerModelReset);
  GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &VipManager::OnProfileModelUpdated);
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &VipManager::OnPageChanged);
  currentVipStatus = GetVipStatus();
  GetVipStatusDataFromServer();
}

// ---- what the player has

const std::string& VipManager::GetCurrentStatus() const {
  static const std::string none;
  const auto& subscription = GetModel<ProfileModel>()->ProfileData.subscription;
  return subscription ? subscription->VipStatus : none;
}

VipStatus VipManager::GetVipStatus() const {
  return ParseEnum<VipStatus>(GetCurrentStatus()).value_or(VipStatus::None);
}

const UserSubscriptionRule* VipManager::DepositFor(VipStatus status) const {
  if (!privileges) return nullptr;
  for (const UserSubscriptionRule& rule : privileges->UserSubscriptionRule.params)
    if (rule.Active && rule.Rule == depositRule && rule.Value > 0 && ReadStatus(rule.VipStatus) == status) return &rule;
  return nullptr;
}

// ---- what is closed to the player

bool VipManager::IsPageLockedForVipStatus(PageId page) const {
  if (page == PageId::None) return false;
  const LobbyGameInfo* game = GetModel<LobbyModel>()->GetGameLobbyGameInfo(GameOf(page).number);
  return game && !game->Name.empty() && IsGameLockedForVipStatus(game);
}

bool VipManager::IsGameLockedForVipStatus(const LobbyGameInfo* game) const {
  if (!game) return true;
  if (IsDemo()) return !Contains(game->EnableStatuses, VipStatus::None);
  if (!privileges && game->EnableStatuses.empty()) return false;  // nobody knows yet
  bool openToAll = game->OpenTime && *game->OpenTime <= ServerNowLocal();
  return !openToAll && !Contains(game->EnableStatuses, GetVipStatus());
}

PageId VipManager::GetNameLastGame() const {
  const VipStatusGamesAccess* games = privileges->GetDateTimeAccessForStatus(GetCurrentStatus());
  if (!games) return PageId::None;
  std::optional<DateTime> latest;
  std::string name;
  for (const GameAccess& game : games->GameDate)
    if (auto opened = game.OpenDateTime(); opened && *opened < ServerNowLocal() && (!latest || *opened > *latest)) {
      latest = opened;
      name = Lower(game.Game);
    }
  return latest ? PageNameMapping::GetPageId(name) : PageId::None;
}

// ---- asking

void VipManager::GetVipStatusDataFromServer() {
  if (IsDemo()) return;
  TellUnheard();
  AskForPrivileges();
  if (!profile.IsUnderway()) profile.Ask([] { return AccountRequests::GetProfile(); });
}

void VipManager::AskForPrivileges() {
  subscriptionProxy.RequestPrivileges([this, player = GetModel<PlayerModel>()->UserId()](const auto& fresh) {
    if (player == GetModel<PlayerModel>()->UserId()) OnPrivilegesUpdated(fresh);
  });
}

void VipManager::StartTrial(VipStatus status, ILoading* button) {
  if (trialOrder.MustWait()) return;
  const std::string trial = NameOf(status);
  trialOrder.waits = {button};
  unheard.Keep(trial);
  auto answered = [this, trial](const ReqEvtArgs& answer) { OnTrialEnded(trial, answer.IsSuccessResponse(), answer); };
  auto found = [this, trial](const ReqEvtArgs& answer) { OnTrialEnded(trial, GetCurrentStatus() == trial, answer); };
  trialOrder.Send(VipRequests::ActivateTrialSubscription(trial), answered, Quietly(AccountRequests::GetProfile()),
                  found, PatienceFor(trial));
}

// After a lost answer the player's profile tells whether he has the status. The model has read it by then.
api::Patience VipManager::PatienceFor(const std::string& trial) const {
  auto isDone = [this, trial](const ReqEvtArgs& profile) {
    return profile.IsSuccessResponse() ? std::optional(GetCurrentStatus() == trial) : std::nullopt;
  };
  return Patiently(isDone);
}

// Who has stayed on the page with the button is led to the lobby, and sees there what is open to him now.
void VipManager::OnTrialEnded(const std::string& trial, bool hasIt, const ReqEvtArgs& answer) {
  Analytic::Send({"mq_vip_trial", {{{"Selected vip-status", trial}}}});
  auto* navigator = GetController<IPageNavigator>();
  const bool seesIt = navigator && navigator->CurrentPageId() == PageId::VipPrivilege;
  unheard.Tell(trial, [&] {
    if (!hasIt) TellRefusal(answer, "VipTrialRefused");
    else if (!seesIt) ShowPopup(PopupData::Universal, "Attention", "VipTrialBegun", {"Continue"});
  });
  OnTrialSubscribed(hasIt);
}

// The client ended, or he was signed out, before he knew whether his trial has begun.
void VipManager::TellUnheard() {
  auto found = [this](const std::string& trial, const ReqEvtArgs& answer) {
    OnTrialEnded(trial, GetCurrentStatus() == trial, answer);
  };
  unheard.LookUp(
      trialOrder, [](const std::string&) { return AccountRequests::GetProfile(); }, found,
      [this](const std::string& trial) { return PatienceFor(trial); });
}

void VipManager::OnTrialSubscribed(bool subscribed) {
  auto* navigator = GetController<IPageNavigator>();
  bool leaves = subscribed && navigator && navigator->CurrentPageId() == PageId::VipPrivilege;
  if (leaves) OpenPage(PageId::GameSelector);  // which asks for everything anew
  else GetVipStatusDataFromServer();
}

void VipManager::GetProgress(std::function<void(const VipStatusProgressData&)> success, std::function<void()> fail) {
  subscriptionProxy.GetProgressVipStatus(std::move(success), std::move(fail));
}

void VipManager::GetPopupProgress(std::function<void(const VipStatusPopupProgressData&)> success,
                                  std::function<void()> fail) {
  auto told = [this, success](const VipStatusPopupProgressData& data) {
    VipStatusBonusDataReceived.Raise(data);
    if (success) success(data);
  };
  subscriptionProxy.GetProgressPopupVipStatus(told, std::move(fail));
}

std::string VipManager::GetFriendsStringEnd(int number) {
  static const NumeralEndingHelper terms("FriendEnding1", "FriendEnding1", "FriendEnding2");
  return Term(terms.GetTicketLeftEnding(number));
}

// ---- what changes

void VipManager::OnPrivilegesUpdated(const UserSubscriptionPrivilegesData& fresh) {
  privileges = fresh;
  lastAddedPageId = GetNameLastGame();
  VipUpdated.Raise();
}

void VipManager::OnProfileModelUpdated() {
  GetModel<LobbyModel>()->UpdateModel();  // tiles look at their locks again
  VipUpdated.Raise();
  CheckVipStatus();
}

void VipManager::CheckVipStatus() {
  VipStatus status = GetVipStatus(), before = std::exchange(currentVipStatus, status);
  if (status != before && before != VipStatus::None) VIPChanged.Raise(status);
}

void VipManager::OnPlayerChanged() {
  GetModel<LobbyModel>()->UpdateModel();
  GetVipStatusDataFromServer();
}

void VipManager::OnPlayerModelReset() {
  currentVipStatus = VipStatus::None;
  privileges.reset();
  lastAddedPageId = PageId::None;
  VipReset.Raise();
}

void VipManager::OnPageChanged(IPage* page) {
  if (page->PageIdentifier() == PageId::GameSelector) GetVipStatusDataFromServer();
}

}  // namespace features::vip
