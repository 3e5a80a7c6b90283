#pragma once
#include "engine/scene/Component.h"

namespace services {

// Shows web pages: card payments, and what the start-up wants the player to read. They open in the desktop's browser,
// so nothing here waits for one to be closed: `UpdateCardList` comes on the next frame, and again when the player
// returns.
class WebViewManager : public Component {
 public:
  // One page in a second and a half: a double tap opens it once. False when it can't be opened: the player was told, and
  // nothing else will come.
  bool OpenURLWebView(const std::string& address);
  void CloseWebView();                              // its player has come back already, as far as we are concerned
  Event<> UpdateCardList;

  void OnCreate() override;

 private:
  Routine Follow();

  Routine following;
  double openedAt = -10;
};

}  // namespace services
