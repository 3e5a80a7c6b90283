#include "shell/notifications/NotificationSupportPanelAnimation.h"

#include "core/Analytic.h"
#include "engine/ui/Action.h"
#include "services/device/SupportService.h"
#include "shell/menu/SupportChat.h"
#include "shell/notifications/NotificationInAppPopupImage.h"

namespace shell {
namespace {

using Panel = NotificationSupportPanelAnimation;
const Component::Known<Panel> known("NotificationSupportPanelAnimation");
const Action::Known toggle("ToggleAnimation", &Panel::ToggleAnimation), vip("VipDial", &Panel::VipDial),
    dial("SupportDial", &Panel::SupportDial), chat("OnClickChat", &Panel::OnClickChat), viber("Viber", &Panel::Viber),
    whatsApp("WhatsApp", &Panel::WhatsApp), telegram("Telegram", &Panel::Telegram);

constexpr float openingTime = 0.4f;

}  // namespace

void Panel::OnEnable() {
  state = State::Closed;
  if (operatorButton) operatorButton->SetPictureName(closedSprite);
  if (panel) panel->SetSize({closedWidth, panel->Size().y});
  if (logo) logo->SetActive(false);
  if (infoText) {
    infoText->SetAlpha(0);
    FadeTo(infoText, 1, 0.2f);
  }
  ShowCircles(0, 0);
  attracting = Attract();
}

// One circle after the other, then all go.
Routine Panel::Attract() {
  while (!circles.empty()) {
    co_await Seconds(fadeDuration);
    for (const auto& circle : circles) {
      FadeTo(circle, 1, fadeDuration);
      co_await Seconds(fadeDuration);
    }
    co_await Seconds(delayBetweenCycles);
    ShowCircles(0, fadeDuration);
  }
}

void Panel::ShowCircles(float alpha, float seconds) {
  for (const auto& circle : circles) FadeAnew(circle, alpha, seconds);
}

void Panel::ToggleAnimation() {
  if (state == State::Open) return VipDial();
  if (state == State::Opening || !panel) return;
  state = State::Opening;
  attracting.Stop();
  ShowCircles(0, 0.2f);
  if (operatorButton) operatorButton->SetPictureName(openSprite);
  if (infoText) FadeTo(infoText, 0, 0.2f);
  if (logo) logo->SetActive(true);
  SizeTo(panel, {openWidth, panel->Size().y}, openingTime).SetEase(Ease::Linear);
  CallLater(this, openingTime, [this] { state = State::Open; });
}

void Panel::Report(const char* contact) const {
  if (auto* popup = GetInParents<NotificationInAppPopupImage>())  // the mailbox reports nothing
    Analytic::Send({"mq_inapp_contact_click", {{"inapp_type", popup->Type()}, {"contact_type", contact}}});
}

void Panel::VipDial() {
  SupportService::OpenVipDial();
  Report("vip_dial");
}
void Panel::SupportDial() {
  SupportService::OpenSupportDial();
  Report("support_dial");
}
void Panel::OnClickChat() {
  SupportChat::Open(this);
  Report("open_support_Chat");
}
void Panel::Viber() {
  SupportService::OpenViber();
  Report("viber");
}
void Panel::WhatsApp() {
  SupportService::OpenWhatsApp();
  Report("whatsApp(");
}
void Panel::Telegram() {
  SupportService::OpenTelegram();
  Report("telegram(");
}

}  // namespace shell
