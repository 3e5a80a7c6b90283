#pragma once
#include <optional>
#include <string>

#include "core/Manager.h"
#include "core/pages/Underway.h"
#include "engine/device/Display.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "services/web/WebView.h"

namespace services {

// Shows web pages below the top of the screen: card payments, and what the start-up wants the player to read. A page
// closes by its button, by its message "close", or by leading to an address with "Close.html". Where it can't be shown,
// the player may take the desktop's browser. Data: "webViewObj" (a template with a WebView and a button).
class WebViewManager : public Manager, public IUnderway {
 public:
  // A page is open for a second and a half before it, or another one, is let in its place: a double tap opens it once.
  // False when the address is no web page.
  bool OpenURLWebView(const std::string& address);
  void CloseWebView();
  void LeaveWebView();                       // the same, also right after it was opened: he has agreed to go elsewhere
  WebView* Page() const { return webView; }  // the open one
  bool IsUnderway() const override { return webView; }
  std::optional<LeaveQuestion> AsksBefore(const Destination& where) const override;
  Event<> UpdateCardList;  // the page has been closed, or its player has come back from the browser

  void OnCreate() override;

 private:
  void Drop();
  void OnFinished(std::string address);
  void OnFailed();
  void OnPlayerChanged();
  Routine AllowClosing();
  Routine FollowTurning();
  Routine FollowBrowser();

  Template webViewObj = field("webViewObj");
  Ref<Object> page;
  Ref<WebView> webView;
  Ref<Button> button;
  std::string opened;  // the address that it began with
  bool canCloseWebView = true, hasEnded = false;
  std::optional<Orientation> lastSavedOrientation;  // of a page that was opened on a lying screen
  Routine allowing, turning, following;
};

}  // namespace services
