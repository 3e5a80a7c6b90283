/*
 * Gathers the inbox requests in one stateless struct; those with a body are built in the source
 * file.
 */
#pragma once
#include <vector>

#include "api/requests/Make.h"
#include "features/inbox/Inbox.h"
#include "models/InboxModel.h"

namespace features::inbox {

// The letters of the casino.
struct InboxRequests {
  static Request GetInboxes(int lastIndex, int pageSize);
  static Request GetNextInboxes();
  static Request GetInboxById(int id) { return Make(GET, {"GetInboxById", "/api/v2/notifications/inbox/{0}"}, {id}); }
  // The count is asked for quietly, and its route comes from InboxModel, as does that of the
  // message pages.
  static Request GetInboxCount() { return Quietly(Make(GET, InboxModel::countRoute)); }
  static Request RemoveInboxes(const std::vector<int>& ids);
  static Request MarkAsReedInboxes(const std::vector<int>& ids);
};

}  // namespace features::inbox
