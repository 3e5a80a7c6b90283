#pragma once
#include "api/Asking.h"
#include "core/Manager.h"
#include "features/inbox/Inbox.h"
#include "models/inbox/InboxItemData.h"
#include "shell/pages/IPage.h"

namespace features::inbox {

// "inbox_config"
struct InboxRemoteConfig {
  bool enable = field("enable", true);
  bool showLoadNextButton = field("showLoadNextButton");  // in place of pages that come by themselves
  bool showTooltip = field("showTooltip", true);          // the hint beside a film
};

// How many messages wait, and what the player has done with them. The count itself stands in the model. Found in the
// registry.
class InboxController : public Manager {
 public:
  static InboxRemoteConfig Config();
  bool IsOn() const;  // for this player

  void GetInboxCount();
  void MarkAsRead(const InboxItemData& message);  // the casino knows it by its being opened
  void MarkAllAsRead();

  void OnStart() override;

 private:
  void OnPageChanged(class shell::IPage* page);
  Question counting{this}, marking{this};
};

}  // namespace features::inbox
