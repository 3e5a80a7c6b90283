#pragma once
#include <vector>

#include "models/IParsable.h"
#include "models/inbox/InboxItemData.h"

namespace models {

// The messages of the casino to the player, and how many he hasn't read.
class InboxModel : public Owner, public IParsable {
 public:
  static constexpr Route countRoute{"GetInboxCount", "/api/v2/notifications/inbox/count"};
  static constexpr Route pageRoute{"GetInboxes", "/api/v2/notifications/inbox"};

  std::vector<InboxItemData> InboxData;  // the page that came last
  int InboxCount() const { return inboxCount; }
  void UpdateInboxCount(int count);

  Event<const InboxItemDataWrapper&> GetInboxes;  // a page arrived
  Event<int> GetInboxCount;                       // unread now

  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void ResetModel() override;
  void ResetAllListeners() override;

 private:
  int inboxCount = 0;
};

}  // namespace models
