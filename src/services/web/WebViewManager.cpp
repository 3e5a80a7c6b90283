#include "services/web/WebViewManager.h"

#include "core/IPlayer.h"
#include "core/phone/Phone.h"
#include "engine/data/Localization.h"
#include "engine/device/AppLifecycle.h"
#include "engine/scene/World.h"
#include "engine/ui/UIExtensions.h"
#include "services/web/OfferBrowser.h"

namespace services {
namespace {

const Component::Known<WebViewManager> known;

constexpr float pause = 1.5f, turn = 1;  // seconds

}  // namespace

void WebViewManager::OnCreate() {
  IPlayer::Changed.Subscribe(this, &WebViewManager::OnPlayerChanged);
  RegisterUnderway(this);
}

// ---- open

bool WebViewManager::OpenURLWebView(const std::string& address) {
  if (!WebView::MayOpen(address)) {
    MQLogger::LogWarning("no web page: it is not opened");
    return false;
  }
  if (!canCloseWebView) return true;
  canCloseWebView = hasEnded = false;
  Drop();
  Orientation now = Display::Shared().GetOrientation();
  lastSavedOrientation.reset();
  const bool turnsBack = core::Phone::Current().IsPhone();  // a window keeps the shape that he has given it
  if (turnsBack && (now == Orientation::LandscapeLeft || now == Orientation::LandscapeRight))
    lastSavedOrientation = now;
  opened = address;
  page = webViewObj.Build(Host());
  webView = page->GetBelow<WebView>();
  button = page->GetBelow<Button>();
  button->Clicked.Subscribe(this, &WebViewManager::CloseWebView);
  webView->Finished.Subscribe(this, &WebViewManager::OnFinished);
  webView->Said.Subscribe(this, [this](const std::string& message) {
    if (message == "close") CloseWebView();
  });
  webView->Failed.Subscribe(this, &WebViewManager::OnFailed);
  webView->Open(address);
  following.Stop();
  allowing.Stop();
  turning.Stop();
  allowing = AllowClosing();
  turning = FollowTurning();
  return true;
}

// While the screen turns, the button stands aside.
Routine WebViewManager::FollowTurning() {
  while (webView) {
    Orientation before = Display::Shared().GetOrientation();
    co_await Until([before] { return Display::Shared().GetOrientation() != before; });
    SetActive(button, false);
    co_await RealSeconds(turn);
    SetActive(button, true);
  }
}

// ---- and closed

Routine WebViewManager::AllowClosing() {
  co_await RealSeconds(pause);
  canCloseWebView = true;
  if (hasEnded) CloseWebView();
}

// A bank's page may name it in its query, as the place to return to.
void WebViewManager::OnFinished(std::string address) {
  hasEnded = address.substr(0, address.find('?')).find("Close.html") != address.npos;
  if (hasEnded) CloseWebView();
}

void WebViewManager::CloseWebView() {
  if (!canCloseWebView || !webView) return;
  UpdateCardList.Raise();
  Drop();
  if (lastSavedOrientation) Display::Shared().SetOrientation(*lastSavedOrientation);
}

// Whatever opens would open unseen below it, so it closes first.
std::optional<LeaveQuestion> WebViewManager::AsksBefore(const Destination& where) const {
  if (!webView || where.subPage != SubPageId{}) return {};
  auto close = [self = Ref(const_cast<WebViewManager*>(this))](std::function<void()> goOn) {
    self->LeaveWebView();
    goOn();
  };
  return LeaveQuestion{Term("WebPageLeave"), Term("WebPageLeaveTitle"), "", "", close};
}

void WebViewManager::LeaveWebView() {
  canCloseWebView = true;
  CloseWebView();
}

void WebViewManager::Drop() {
  if (page) page->Destroy();
}

void WebViewManager::OnFailed() {
  Drop();
  canCloseWebView = true;
  OfferBrowser(WhileAlive(this, [this](bool isTaken) {
    if (isTaken && OpenOrTell(opened)) following = FollowBrowser();
    else UpdateCardList.Raise();
  }));
}

Routine WebViewManager::FollowBrowser() {
  // A phone halts the client at once: no frame finds him gone.
  struct Ear : Owner {
    bool hasLeft = false;
  } ear;
  AppLifecycle::Shared().FocusChanged.Subscribe(&ear, [&ear](bool isHere) { ear.hasLeft |= !isHere; });
  co_await NextFrame();
  UpdateCardList.Raise();
  co_await Until([&ear] { return ear.hasLeft && AppLifecycle::Shared().HasFocus(); });
  UpdateCardList.Raise();
}

void WebViewManager::OnPlayerChanged() {
  bool wasOpen = webView;
  Drop();
  WebEngine::ForgetOthers();
  if (wasOpen) World::Current().Later(WhileAlive(this, [this] { UpdateCardList.Raise(); }));
}

}  // namespace services
