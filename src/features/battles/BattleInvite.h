#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/names/PageId.h"
#include "core/pages/Underway.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "features/battles/BidCountdown.h"
#include "services/popups/IPopup.h"
#include "shell/fields/ValidatedField.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/pages/IStepBack.h"
#include "shell/tabs/Tabs.h"
#include "shell/widgets/QrCodeGenerator.h"

namespace features::battles {

// Tells what became of the invitation, and closes that with the page: the friend may have come already, and it would
// only cover the battle.
class InviteSubPage : public SubPageWithTab {
 public:
  void Deactivate() override;

 protected:
  void Tell(IPopup* popup);

 private:
  IPopup* told = nullptr;  // while it waits or is shown
};

// The link goes to a friend by whatever the phone shares with.
class InviteByLinkSubPage : public InviteSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void SetData(const Param& data) override;

 private:
  void OnClickShareButton();
  Ref<Button> shareButton = field("shareButton");
  std::string link;
};

// The casino sends it to his phone number.
class InviteByPhoneSubPage : public InviteSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void SetData(const Param& data) override;

 private:
  void OnChanged();
  void ClickInviteButton();
  void OnSent(const ReqEvtArgs& answer);
  Ref<PhoneField> phoneField = field("phoneField");
  Ref<Button> inviteButton = field("inviteButton");
  Order invitation{this};
  std::optional<BidData> bid;
};

// The player waits for a friend: a code for his camera, a link, or his phone number. While the invitation stands, the
// player is asked before he leaves it for anything but a game.
class FriendInviteBattleSupPage : public DefaultSubPage, public IStepBack, public IUnderway {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

  bool IsUnderway() const override { return false; }  // it waits for him anywhere
  std::optional<LeaveQuestion> AsksBefore(const Destination& where) const override;
  bool StepBack() override;

 private:
  void OnBidUpdated();
  void SetPage(const BidData& bid);
  void OnClickTab(SubPageTab* tab);
  void OnExpired();
  static void CloseQuestion();

  std::vector<Ref<SubPageTab>> subPageTabs = field("subPageTabs");
  Ref<QrCodeGenerator> qrCodeGenerator = field("qrCodeGenerator");
  Ref<BidCountdown> countdown = field("countdown");
  Ref<LoadingContent> loadingContent = field("loadingContent");
  Ref<Text> game = field("game"), terms = field("terms"), stakes = field("stakes");  // what the friend is invited to
};

}  // namespace features::battles
