#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Lists.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "games/travessin/Output.h"

namespace games::travessin {

// How a kind of prize looks: an amount, a picture with a number in its badge, or a picture alone.
struct TravessinPrizeTextStyle {
  std::string Picture = field("picture"), Term = field("term");  // `Term`: the name of this kind of prize
  engine::Color Color = field("color", engine::Color{});
};

// The panel above one reel, which shows its prize.
class TravessinTopPrizePanel : public Component {
 public:
  void Show(const TravessinPrizeTextStyle& style, const std::string& value);
  void SetLit(bool on);  // lights up the panel when its prize is won
  void SetBadgeCount(int count);
  void PlayWinAnimation() { motion->Play("win"); }
  Routine CoFlip(std::function<void()> behind);  // turns the panel over, and calls `behind` while it is seen edge-on
  void SetContentAlpha(float alpha) { content->SetAlpha(alpha); }

 private:
  Ref<CanvasGroup> content = field("content");
  Ref<Image> icon = field("icon"), light = field("light");
  Ref<Text> value = field("value"), badge = field("badge"), name = field("name");
  Ref<TweenAnimation> motion = field("motion");  // "win", "count", "empty"
};

// The prizes above the reels, some of which are hidden until they are won. Their amounts change with the bet. Between
// two spins the old prizes fade out and the new ones fade in.
class TravessinTopPrizePanelController : public Component {
 public:
  TravessinTopPrizePanel* GetPanel(int reel) const { return panels.at(static_cast<size_t>(reel)); }
  void ShowPreviewPrizes(Decimal bet);  // shows examples before the first spin
  void InitializeFromSpecialGame(const TravessinSpecialGame& game, Decimal bet);
  void UpdateBet(Decimal bet);
  void FadeOutPrizes();
  void CompletePrizeSwap();

  bool IsMystery(int reel) const { return Contains(hidden, reel); }
  int MysteryAnticipationReel() const { return awaited; }  // the reel whose hidden prize is awaited, or -1
  Routine CoReveal(int reel);                              // shows a hidden prize; a second call waits for the first
  void FinishMysteries();

 private:
  void Refresh(int reel);
  void FadeIn();
  void SetAlpha(float value);

  std::vector<Ref<TravessinTopPrizePanel>> panels = field("panels");
  std::vector<TravessinPrizeTextStyle> styles = field("styles");  // for cash, multipliers, free spins and wilds
  TravessinPrizeTextStyle mystery = field("mystery");
  std::vector<TravessinPrize> prizes;
  std::vector<int> hidden;
  std::map<int, Routine> reveals;
  Tween fade;
  int awaited = -1;
  Decimal prizesBet = 1, shownBet = 1;  // the bet of the casino's amounts, and the bet for which they are shown
  float alpha = 1;
  bool isSwapping = false, hasNew = false;
};

}  // namespace games::travessin
