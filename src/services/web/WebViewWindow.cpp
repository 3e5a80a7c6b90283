#include "services/web/WebViewWindow.h"

#include "core/ControllersManager.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"

namespace services {
namespace {

const Component::Known<WebViewWindow> known;

}  // namespace

void WebViewWindow::OnStart() {
  remoteConfig = GetController<RemoteConfig>();
  webViewManager = GetController<WebViewManager>();
  loadingAwaiter = GetController<LoadingAwaiter>();
  if (!remoteConfig) return;
  remoteConfig->RemoteValuesReceived.Subscribe(this, &WebViewWindow::OnRemoteValuesReceived);
  if (remoteConfig->IsRemoteValuesReceivedOrError()) OnRemoteValuesReceived();
}

void WebViewWindow::OnRemoteValuesReceived() {
  std::string address = remoteConfig->GetStringValue(RemoteConfigParam::WebViewWindowURL);
  MQLogger::Log("WebViewWindowURL: " + address);
  if (!WebView::MayOpen(address) || !webViewManager || std::exchange(shown, true)) return;
  WhenNothingIsUnderway(WhileAlive(this, [this, address] { Open(address); }));  // it may come late
}

void WebViewWindow::Open(const std::string& address) {
  if (!webViewManager->OpenURLWebView(address)) return;
  if (loadingAwaiter) loadingAwaiter->PauseLoading();
  webViewManager->UpdateCardList.Subscribe(this, &WebViewWindow::OnPageClosed);
}

void WebViewWindow::OnPageClosed() {
  webViewManager->UpdateCardList.Unsubscribe(this, &WebViewWindow::OnPageClosed);
  if (loadingAwaiter) loadingAwaiter->ResumeLoading();
}

}  // namespace services
