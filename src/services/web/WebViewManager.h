#pragma once
#include "engine/scene/Component.h"

namespace services {

// Shows web pages: card payments, and what the start-up wants the player to read. They open in the desktop's browser,
// so nothing here waits for one to be closed: `UpdateCardList` comes on the next frame, and again when the player
// returns.
class WebViewManager : public Component {
 public:
  void OpenURLWebView(const std::string& address);  // one page in a second and a half: a double tap opens it once
  void CloseWebView();                              // its player has come back already, as far as we are concerned
  Event<> UpdateCardList;

  void OnCreate() override;

 private:
  Routine Follow();

  Routine following;
  double openedAt = -10;
};

}  // namespace services
