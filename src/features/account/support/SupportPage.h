#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/account/Account.h"
#include "shell/pages/DefaultPage.h"

namespace features::account {

// The ways to the casino's people. A super VIP has a line of his own.
class SupportPage : public DefaultPage {
 public:
  void Activate(const Param& param) override;

  void OnCreate() override;
  void OnStart() override;

 private:
  bool IsSuperVip() const;
  void UpdateData();
  void OnClickPopup();
  void OpenChat();

  Ref<Object> standard = field("standard"), superVipSupport = field("superVipSupport");
  Ref<Button> popUpInfo = field("popUpInfo"), chat = field("chat"), call = field("call"), letter = field("letter"),
              vipCall = field("vipCall"), viber = field("viber"), whatsApp = field("whatsApp"),
              telegram = field("telegram");
  Ref<Text> textTel = field("textTel");
};

}  // namespace features::account
