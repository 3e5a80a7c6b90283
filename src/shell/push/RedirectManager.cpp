#include "shell/push/RedirectManager.h"

#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/LoadingAwaiter.h"
#include "core/names/PageId.h"
#include "engine/base/Codes.h"
#include "engine/base/Log.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/OpenOutside.h"
#include "services/popups/ShowPopup.h"
#include "services/push/PushManager.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {

const Component::Known<RedirectManager> known;

constexpr double checkLinkOpeningDelay = 0.6;  // seconds in which another app comes to the front

}  // namespace

void RedirectManager::OnCreate() {
  AppLifecycle::Shared().FocusChanged.Subscribe(this, &RedirectManager::OnFocusChanged);
}

void RedirectManager::OnStart() {
  if (auto* pushes = GetController<PushManager>()) pushes->PushDataReceived.Subscribe(this, &RedirectManager::OnPush);
}

void RedirectManager::OnPush() {
  const auto* push = GetController<PushManager>();
  if (push->Action != "SHORT_LINK" || push->Target != "PURCHASE") return;
  std::string link = FromBase64(push->Param).value_or("");
  if (!MayOpenOutside(link)) {
    MQLogger::LogError("Error when open link: " + link);
    return ShowError();
  }
  NeedController<INetworkTransportSystem>()->OpenLink(link);
  checking = CheckOpened();
}

Routine RedirectManager::CheckOpened() {
  co_await RealSeconds(checkLinkOpeningDelay);
  ShowError();
}

void RedirectManager::OnFocusChanged(bool focus) {
  if (!focus) checking.Stop();
}

void RedirectManager::ShowError() {
  auto* awaiter = GetController<LoadingAwaiter>();
  auto* navigator = GetController<IPageNavigator>();  // there is one as soon as there is a lobby
  if (navigator) OpenPageWhenFree(PageId::GameSelector);
  else if (awaiter) awaiter->PauseLoading();
  auto goOn = [awaiter = Ref(awaiter)] {
    if (awaiter) awaiter->ResumeLoading();
  };
  if (!ShowPopupAnyway(PopupData::PayInLinkErrorPopup, "PayInPage_Info_PopUp_25", "PayInPage_Info_PopUp_24",
                       {"Close", goOn}))
    goOn();
}

}  // namespace shell
