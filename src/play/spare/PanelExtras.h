#pragma once
#include "engine/base/Decimal.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "shell/widgets/TextCounter.h"

namespace play {

// What a bet panel can show besides: add it beside the BetView. No game has it yet. "betButtonField": the usual bet;
// "startChosenField": how many of how many he has chosen; "resultFieldReplay": WIN once more, for replays;
// "winElement", "winSum", "loseText" and "nextTryField" (in place of WIN, "resultField", after a loss): how a round has
// ended.
class PanelExtras : public Component {
 public:
  void OnCreate() override;
  void ShowChosen(int value, int most);  // for the game to call

 private:
  void OnActiveStatusChanged(bool isActive);
  void OnWinShown(Decimal before, Decimal win, bool immediate);
  void OnEndShown(bool isWin);

  Ref<Text> betButtonField = field("betButtonField"), startChosenField = field("startChosenField");
  Ref<shell::TextCounter> resultField = field("resultField"), resultFieldReplay = field("resultFieldReplay");
  Ref<Canvas> winSum = field("winSum"), loseText = field("loseText"), winElement = field("winElement");
  Ref<CanvasGroup> nextTryField = field("nextTryField");
};

}  // namespace play
