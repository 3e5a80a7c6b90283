#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/inbox/Inbox.h"

namespace features::inbox {

// The letters of the casino.
struct InboxRequests : Builders {
  static Request GetInboxes(int lastIndex, int pageSize);
  static Request GetNextInboxes();
  static Request GetInboxById(int id) { return MakePart(GET, Key::GetInboxById, {id}); }
  static Request GetInboxCount() { return Make(GET, Key::GetInboxCount); }
  static Request RemoveInboxes(const std::vector<int>& ids);
  static Request MarkAsReedInboxes(const std::vector<int>& ids);
};

}  // namespace features::inbox
