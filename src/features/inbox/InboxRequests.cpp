/*
 * Builds the inbox requests whose parameters travel in a JSON body; sending them and reading the
 * answers is left to the caller.
 */
#include "features/inbox/InboxRequests.h"

namespace features::inbox {

// Despite its name, lastIndex is sent as the first index of the wanted interval: 20 with a size of
// 20 asks for the second twenty.
Request InboxRequests::GetInboxes(int lastIndex, int pageSize) {
  return Make(POST, InboxModel::pageRoute, Json::Object({{"intervalFirstIndex", lastIndex}, {"pageSize", pageSize}}));
}

Request InboxRequests::GetNextInboxes() {
  return Make(POST, InboxModel::pageRoute, Json::Object({{"intervalFirstIndex", "0"}, {"pageSize", "10"}}));
}

Request InboxRequests::RemoveInboxes(const std::vector<int>& ids) {
  return Make(DELETE, {"RemoveInboxesById", "/api/v2/notifications/inbox/delete"}, Json::Object({{"messageIds", ids}}));
}

Request InboxRequests::MarkAsReedInboxes(const std::vector<int>& ids) {
  return Make(POST, {"MarkAsReadInboxes", "/api/v2/notifications/inbox/open"}, Json::Object({{"messageIds", ids}}));
}

}  // namespace features::inbox
