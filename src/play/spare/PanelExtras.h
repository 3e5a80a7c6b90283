#pragma once
#include "engine/base/Decimal.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "shell/widgets/TextCounter.h"

namespace play {

// What a bet panel can show besides, on its object; no game has it yet. "betButtonField": the usual bet;
// "startChosenField": how many of how many he has chosen; "resultFieldReplay": WIN once more, for replays;
// "winElement", "winSum", "loseText" and "nextTryField" (in place of WIN after a loss): how a round has ended.
class PanelExtras : public Component {
 public:
  void ShowDefaultBet(const Decimal& bet);
  void ShowWin(const Decimal& before, const Decimal& win, bool immediate);
  void ShowChosen(int value, int most);
  void ShowEnd(bool isWin, CanvasGroup* result);
  bool HidesEnd() const { return finishContainerCanBeDisabled; }  // when a game opens

 private:
  Ref<Text> betButtonField = field("betButtonField"), startChosenField = field("startChosenField");
  Ref<shell::TextCounter> resultFieldReplay = field("resultFieldReplay");
  Ref<Canvas> winSum = field("winSum"), loseText = field("loseText"), winElement = field("winElement");
  Ref<CanvasGroup> nextTryField = field("nextTryField");
  bool finishContainerCanBeDisabled = field("finishContainerCanBeDisabled", true);
};

}  // namespace play
