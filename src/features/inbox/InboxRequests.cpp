#include "features/inbox/InboxRequests.h"

namespace features::inbox {

Request InboxRequests::GetInboxes(int lastIndex, int pageSize) {
  return Make(POST, Key::GetInboxes, Json::Object({{"intervalFirstIndex", lastIndex}, {"pageSize", pageSize}}));
}

Request InboxRequests::GetNextInboxes() {
  return Make(POST, Key::GetInboxes, Json::Object({{"intervalFirstIndex", "0"}, {"pageSize", "10"}}));
}

Request InboxRequests::RemoveInboxes(const std::vector<int>& ids) {
  return Make(DELETE, Key::RemoveInboxesById, Json::Object({{"messageIds", ids}}));
}

Request InboxRequests::MarkAsReedInboxes(const std::vector<int>& ids) {
  return Make(POST, Key::MarkAsReadInboxes, Json::Object({{"messageIds", ids}}));
}

}  // namespace features::inbox
