/*
 * Takes the unread count and the page of messages from their two routes, and tells listeners of
 * each.
 */
#include "models/InboxModel.h"

namespace models {

void InboxModel::Parse(const ReqEvtArgs& args, const RequestInfo&) {
  if (!args.IsSuccessResponse()) return;
  if (args.route == countRoute) UpdateInboxCount(ReadValue<int>(args.parsedContent["count"]));
  if (args.route != pageRoute) return;
  auto page = ReadRecord<InboxItemDataWrapper>(args.parsedContent);
  InboxData = page.Messages;
  GetInboxes.Raise(page);
  ModelUpdated.Raise();
}

void InboxModel::UpdateInboxCount(int count) {
  // A negative count is held as 0: -3 becomes 0. The event is raised even if the number stays the
  // same.
  inboxCount = std::max(count, 0);
  GetInboxCount.Raise(inboxCount);
}

// The next player must not read the last one's messages.
void InboxModel::ResetModel() {
  InboxData.clear();
  UpdateInboxCount(0);
}

void InboxModel::ResetAllListeners() {
  ModelUpdated.Clear();
  GetInboxes.Clear();
  GetInboxCount.Clear();
}

}  // namespace models
