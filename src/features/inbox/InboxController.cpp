/*
 * Keeps the count of unread messages in the model up to date. It is asked for at the start, when
 * the demo state changes, and when the game selector or the mailbox is shown. In between,
 * MarkAsRead and MarkAllAsRead change the model at once.
 */
#include "features/inbox/InboxController.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "features/inbox/InboxRequests.h"
#include "models/GameData.h"
#include "models/InboxModel.h"
#include "shell/pages/IPageNavigator.h"

namespace features::inbox {
namespace {
const Component::Known<InboxController> known;
}

InboxRemoteConfig InboxController::Config() { return Remote<InboxRemoteConfig>(RemoteConfigParam::InboxConfig); }

bool InboxController::IsOn() const { return !IsDemo() && Config().enable; }

void InboxController::OnStart() {
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { GetInboxCount(); });
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &InboxController::OnPageChanged);
  GetInboxCount();
}

void InboxController::OnPageChanged(IPage* page) {
  const PageId shown = page->PageIdentifier();
  if (shown == PageId::GameSelector || shown == PageId::Inbox) GetInboxCount();
}

void InboxController::GetInboxCount() {
  // In the demo, or when the mailbox is switched off, the model keeps the number it has.
  if (IsOn()) counting.Ask(InboxRequests::GetInboxCount(), {});  // the model takes the answer
}

void InboxController::MarkAsRead(const InboxItemData& message) {
  auto* inbox = GetModel<InboxModel>();
  // An opened message has left the count already.
  if (!message.IsOpened) inbox->UpdateInboxCount(inbox->InboxCount() - 1);
}

// An empty list means all of them.
void InboxController::MarkAllAsRead() {
  marking.Ask(InboxRequests::MarkAsReedInboxes({}), [this](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) GetInboxCount();
  });
  // Doesn't wait for the answer; if that fails, the count is fetched again.
  GetModel<InboxModel>()->UpdateInboxCount(0);
}

}  // namespace features::inbox
