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
  std::string Picture = field("picture"), Term = field("term");  // what it is, in a word
  engine::Color Color = field("color", engine::Color{});
};

// The board over one reel.
class TravessinTopPrizePanel : public Component {
 public:
  void Show(const TravessinPrizeTextStyle& style, const std::string& value);
  void SetLit(bool on);  // it is won
  void SetBadgeCount(int count);
  void PlayWinAnimation() { motion->Play("win"); }
  Routine CoFlip(std::function<void()> behind);  // what it shows changes while nobody sees it
  void SetContentAlpha(float alpha) { content->SetAlpha(alpha); }

 private:
  Ref<CanvasGroup> content = field("content");
  Ref<Image> icon = field("icon"), light = field("light");
  Ref<Text> value = field("value"), badge = field("badge"), name = field("name");
  Ref<TweenAnimation> motion = field("motion");  // "win", "count", "empty"
};

// The prizes over the reels. Some hide until they are won. Amounts follow the bet; between two spins the old ones fade
// out and the new ones in.
class TravessinTopPrizePanelController : public Component {
 public:
  TravessinTopPrizePanel* GetPanel(int reel) const { return panels.at(static_cast<size_t>(reel)); }
  void ShowPreviewPrizes(Decimal bet);  // before the first spin
  void InitializeFromSpecialGame(const TravessinSpecialGame& game, Decimal bet);
  void UpdateBet(Decimal bet);
  void FadeOutPrizes();
  void CompletePrizeSwap();

  bool IsMystery(int reel) const { return Contains(hidden, reel); }
  int MysteryAnticipationReel() const { return awaited; }  // -1: none
  Routine CoReveal(int reel);                              // whoever comes second waits for the first
  void FinishMysteries();

 private:
  void Refresh(int reel);
  void FadeIn();
  void SetAlpha(float value);

  std::vector<Ref<TravessinTopPrizePanel>> panels = field("panels");
  std::vector<TravessinPrizeTextStyle> styles = field("styles");  // of cash, multipliers, free spins and wilds
  TravessinPrizeTextStyle mystery = field("mystery");
  std::vector<TravessinPrize> prizes;
  std::vector<int> hidden;
  std::map<int, Routine> reveals;
  Tween fade;
  int awaited = -1;
  Decimal prizesBet = 1, shownBet = 1;  // at which the amounts were given, and are shown
  float alpha = 1;
  bool isSwapping = false, hasNew = false;
};

}  // namespace games::travessin
