#include "services/web/WebViewManager.h"

#include "core/ControllersManager.h"
#include "engine/device/AppNotices.h"
#include "engine/device/OpenOutside.h"
#include "engine/scene/World.h"
#include "services/popups/ShowPopup.h"

namespace services {
namespace {

const Component::Known<WebViewManager> known("WebViewManager");
constexpr double pause = 1.5;  // seconds between two pages

}  // namespace

void WebViewManager::OnCreate() { ControllersManager::Instance().AddController(this); }

bool WebViewManager::OpenURLWebView(const std::string& address) {
  if (Time().real - openedAt < pause) return true;
  if (!OpenOutside(address)) {
    ShowPopupAnyway(PopupData::Universal, "Error", "SomethingGoesWrong", {"Close"});
    return false;
  }
  openedAt = Time().real;
  following.Stop();
  following = Follow();
  return true;
}

Routine WebViewManager::Follow() {
  co_await NextFrame();
  UpdateCardList.Raise();
  co_await Until([] { return !AppNotices::Shared().HasFocus(); });
  co_await Until([] { return AppNotices::Shared().HasFocus(); });
  UpdateCardList.Raise();
}

void WebViewManager::CloseWebView() {
  if (!following.IsRunning()) return;
  following.Stop();
  UpdateCardList.Raise();
}

}  // namespace services
