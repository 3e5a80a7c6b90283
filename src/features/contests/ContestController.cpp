#include "features/contests/ContestController.h"

#include "api/DuplicateRequestsManager.h"
#include "api/requests/CampaignRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "features/contests/ContestWidget.h"
#include "shell/notifications/MessageTarget.h"
#include "shell/notifications/NotificationController.h"

namespace features::contests {
namespace {
const Component::Known<ContestController> known("ContestController");
constexpr float keepsFor = 30, followsFor = 15;  // seconds
}  // namespace

void ContestController::OnCreate() { ControllersManager::Instance().AddController(this); }

void ContestController::OnStart() {
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &ContestController::OnPageChanged);
  if (auto* messages = GetController<NotificationController>()) messages->AddNotificationInAppDataAction(this);
  if (auto* gate = GetController<NotificationsAdapter>()) gate->AddBlocker(this);
}

void ContestController::OnDestroy() {
  if (auto* gate = GetController<NotificationsAdapter>()) gate->RemoveBlocker(this);
}

void ContestController::OnPageChanged(IPage* page) {
  if (page->PageIdentifier() == PageId::GameSelector) GetNearestContest();
  if (page->PageIdentifier() != PageId::ContestsRoot) Arrived();
}

void ContestController::GetNearestContest() {
  auto* questions = GetController<DuplicateRequestsManager>();
  if (!questions) return;
  auto answered = [this, player = CurrentPlayer()](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse() && player == CurrentPlayer())
      OnGetContestLobbyData.Raise(ReadRecord<ContestLobbyData>(answer.parsedContent));
  };
  Request request = CampaignRequests::PostContestsLobby(CurrentToken(), WhileAlive(this, answered));
  request->ignoreErrorHandler = true;
  questions->SendRequestWithTimer(request, keepsFor);
}

void ContestController::SetWidgetActive(bool active) {
  if (auto* widget = GetController<ContestWidgetController>()) widget->SetActive(active);
}

void ContestController::ValidateActionInApp(const InApp& inApp, IPopup& popup) {
  if (inApp.data.action != "CONTEST") return;
  auto follow = [this, target = inApp.data.target] { Follow(target); };
  popup.AddButtonCallback(0, std::function<void()>(WhileAlive(this, follow)));
}

void ContestController::Follow(const std::string& target) {
  auto place = ContestTarget(target);
  if (!place) return LogError("Can't Parse " + target + " to NotificationType");
  OpenPage(PageId::ContestsRoot, *place);
  isFollowing = true;
  patience.Kill();
  patience = CallLater(this, followsFor, [this] { Arrived(); }, TweenClock::Real);
}

}  // namespace features::contests
