#pragma once
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"

// Cindrel: ways, tall wilds that multiply, and prizes that fall onto those below them; a full column pays besides.
// Ossavel is the same game in another dress.
namespace games::cindrel {
using namespace slots;

struct FromTo {
  int From = field("from"), To = field("to");  // cells of one column
};

struct CindrelRespinsStart {
  std::vector<int> ActiveReels = field("active_reels");
  std::vector<int> WindowBeforeDrop = field("window_before_drop"), WindowAfterDrop = field("window_after_drop");
  std::vector<std::string> WindowmiscBeforeDrop = field("windowmisc_before_drop"), WindowmiscAfterDrop = field("windowmisc_after_drop");
  std::vector<FromTo> DropPos = field("drop_pos");
};

struct CindrelRespin {
  std::vector<int> NonPrizeSymbols = field("non_prize_symbols");  // the cells that turn
  std::vector<int> WindowBeforeDrop = field("window_before_drop"), WindowAfterDrop = field("window_after_drop");
  std::vector<std::string> WindowMiscBeforeDrop = field("windowmisc_before_drop"), WindowMiscAfterDrop = field("windowmisc_after_drop");
  std::vector<FromTo> DropPos = field("drop_pos");
  int RespinsLeft = field("respins_left");
};

struct CindrelRespinWins {
  CindrelRespinsStart Start = field("respins_start");
  std::vector<CindrelRespin> Respins = field("respins");
  double Win = field("respin_total_win");
  std::array<double, 5> ReelsPrizes{field("mini"), field("minor"), field("major"), field("royal"), field("grand")};  // of full columns
};

struct PlayCindrelOutputParam : LineOutput {
  int RsLeft = field("respins_left");
  std::optional<CindrelRespinWins> Respins = maybe("respins");
  int MainInner = field("main_inner", -1), AltInner = field("alt_inner", -1);
  std::vector<int> InnerConfig = field("inner_config");
  std::vector<int> WildMultipliers = field("multipliers");

  bool HasRespins() const { return Respins && RsLeft > 0; }
};

class CindrelSlotView : public LineSlotView {
 public:
  void DestroyGame() override;
  void SkipWinLineAnimation(bool isFast) override;
  void PlaySound(const std::string& name, bool isInterruptible = true, int reel = 0) const override;

 protected:
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<PlayCindrelOutputParam>(output); }
  void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const override;
  std::vector<int> Landing(const LineOutput& output) const override;
  std::vector<std::string> TextsOf(const LineOutput& output) const override;
  Routine CoShowLines(SlotWinLineAnimationType type) override;

 private:
  std::vector<std::string> Multipliers(const PlayCindrelOutputParam& result) const;  // of whole wilds, by cell
  Routine CoReveal();  // one after the other, once all reels stand
  void RevealNext();
  void ShowStacks(const PlayCindrelOutputParam& result);  // the best symbol wins as one where it stands above itself
  void HideStacks();
  Ref<Object> stacks = field("stacks");
  std::string lineSound = "Winline";
  float multAnimationsDelay = field("multAnimationsDelay", 0.5f), multAnimationDuration = field("multAnimationDuration", 0.5f);
  std::deque<std::pair<int, std::string>> hidden;  // multipliers that are still to come, and their cells
};

// What a full column pays, above it, and the light that rises in the column with each prize.
class CindrelRespinsReelPanel : public Component {
 public:
  void Show(double amount);
  void Hide();
  void ShowPrizes(int count, int rows);
  void Pay();

 private:
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Text> text = field("text");
  Ref<TweenAnimation> motion = field("motion");  // "show", "near" when one prize is missing, "full", "pay"
  Ref<Image> light = field("light");
  int shown = 0;
};

class CindrelRespins : public HoldAndWin {
 protected:
  RespinRound RoundOf(const LineOutput& output) const override;
  Routine CoFall(PrizeFall fall) override;
  void ShowPaid(const PrizePay& one) override;
  void OnClose() override;

 private:
  void ShowColumns();
  std::vector<Ref<CindrelRespinsReelPanel>> panels = field("panels");
  bool areShown = false;
};

}  // namespace games::cindrel
