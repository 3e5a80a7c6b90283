#pragma once
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "features/developer/Developer.h"
#include "shell/debug/DebugList.h"

namespace play {
class GamePage;
}

namespace features::developer {

play::GamePage* OpenGame();  // the page of the game on the screen; nothing elsewhere

// A button for each answer that the open game has in its folder: the local casino gives it to the next play. And a play
// as the tester wants it: at any bet, with an answer that he wrote himself, with an input of his own.
class GameDebugOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override;
  void PlayNext(const std::string& answer);  // by its file's name
  void PlayCustomSpin();
  void Prepare(const Json& answer, std::function<void()> done);  // for the next play

 private:
  void Spin();
  void Say(const std::string& text) const;

  std::string customSpinOutput, customSpinInput = "null";
  Decimal customBet;  // 0: as the bet panel shows
};

}  // namespace features::developer
