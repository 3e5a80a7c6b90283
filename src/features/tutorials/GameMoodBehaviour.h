#pragma once
#include <vector>

#include "core/events/ProgressEventData.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "features/tutorials/Tutorials.h"
#include "play/BetGame.h"
#include "shell/pages/IPage.h"

namespace features::tutorials {

// Notices when a hint may help: the player doesn't begin to play, doesn't move a list, wins, or loses again and again.
// Data: "thresholdTime" (seconds that count as idle).
class GameMoodBehaviour : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  bool HasJustWon() const { return wins > 0 && losses == 0; }  // in the last round

 private:
  void OnGameSet(BetGame* game);
  std::vector<Button*> BetButtons() const;
  void OnPageChanged(class shell::IPage* page);
  void OnPlaySent();
  void OnWinChanged(Decimal win, float delay, bool immediate);
  void OnRoundShown(const BetGame::Finished& end);
  void Send();
  void OnScrolled(Vec2) { scrolls += list->IsDragging(); }  // it also moves while its contents come

  float thresholdTime = field("thresholdTime", 10.0f);
  Ref<BetGame> game;
  bool isSlot = false, hasPlayed = false;
  double idleUntil = 0, stillUntil = 0;  // real time
  int wins = 0, losses = 0, games = 0, scrolls = 0;
  std::vector<double> bets, scores;  // of the last thirty games
  Ref<ScrollView> list;
};

}  // namespace features::tutorials
