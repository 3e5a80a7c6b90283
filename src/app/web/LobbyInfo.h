#pragma once
#include <string>

#include "app/web/WebAuth.h"
#include "engine/scene/Component.h"
#include "play/page/GamePage.h"

namespace app {

// Opens one game without a lobby, for a player that the page around a web build names, or for a test account.
class LobbyInfo : public Component {
 public:
  void SetToken(const TokenResponse& response);
  void LoadGame();
  void Auth();  // signs the test account in, then loads the game
  play::GamePage* GamePage() const { return gamePage; }

  void OnStart() override;

 private:
  void Confirm();
  Routine Open();

  Ref<play::GamePage> gamePage = field("gamePage");
  std::string phone = field("phone"), code = field("code");  // of the test account: entered by the tester
};

}  // namespace app
