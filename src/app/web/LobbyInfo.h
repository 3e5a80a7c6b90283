#pragma once
#include <string>

#include "app/web/WebAuth.h"
#include "engine/scene/Component.h"
#include "play/page/GamePage.h"
#include "shell/debug/DebugList.h"

namespace app {

// Opens one game without a lobby, for a player that the page around a web build names, or for a test account: the
// testers' panel asks for its phone number and code.
class LobbyInfo : public Component, public shell::IDebugOptions {
 public:
  void Offer(shell::DebugList& list) override;
  void SetToken(const TokenResponse& response);
  void LoadGame();
  void Auth();  // signs the test account in, then loads the game
  play::GamePage* GamePage() const { return gamePage; }

  void OnStart() override;

 private:
  void Confirm();
  Routine Open();

  Ref<play::GamePage> gamePage = field("gamePage");
  std::string phone, code;  // of the test account, as the tester enters them
  std::string game = field("game", "brellow");
};

}  // namespace app
