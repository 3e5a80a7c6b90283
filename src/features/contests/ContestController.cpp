#include "features/contests/ContestController.h"

#include "api/DuplicateRequestsManager.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "features/contests/ContestRequests.h"
#include "features/contests/ContestWidget.h"
#include "shell/notifications/MessageTarget.h"

namespace features::contests {
namespace {
const Component::Known<ContestController> known;
constexpr float keepsFor = 30;  // seconds
}  // namespace

void ContestController::OnStart() {
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &ContestController::OnPageChanged);
  messages.Follow([](const std::string& target) {
    auto place = ContestTarget(target);
    if (place) OpenPage(PageId::ContestsRoot, *place);
    return place.has_value();
  });
}

void ContestController::OnPageChanged(IPage* page) {
  if (page->PageIdentifier() == PageId::GameSelector) GetNearestContest();
}

void ContestController::GetNearestContest() {
  auto* questions = GetController<DuplicateRequestsManager>();
  if (!questions) return;
  auto answered = [this, player = CurrentPlayer()](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse() && player == CurrentPlayer())
      ContestLobbyDataReceived.Raise(ReadRecord<ContestLobbyData>(answer.parsedContent));
  };
  questions->SendRequestWithTimer(Quietly(ContestRequests::PostContestsLobby()), keepsFor, WhileAlive(this, answered));
}

void ContestController::SetWidgetActive(bool active) {
  if (auto* widget = GetController<ContestWidgetController>()) widget->SetActive(active);
}

}  // namespace features::contests
