#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/cascade/CascadeSlotView.h"
#include "slots/cascade/CascadeWinAmountView.h"
#include "slots/kit/round/Toast.h"

// Orlavin, a cat in a fruit chest: fifty lines whose symbols fall. With every win she comes out further, and from the
// fourth on she brings what the chest of this spin holds: a multiplier, or free spins.
namespace games::orlavin {
using namespace slots;

// A line, and what it wins before it is multiplied.
struct OrlavinWinningLine : LineWin {
  Decimal WinBeforeMult = field("win_before_mult");
};

// A window, what it pays, and which cells vanish after it.
struct OrlavinCascadesParam {
  std::vector<int> Window = field("window"), WindowBlank = field("window_w_blanks");
  std::vector<OrlavinWinningLine> LineWins = field("line_wins");
  Decimal CumulWin = field("cumul_win"), RoundWin = field("round_win");
  int Kept = field("persistent_mult"), FGCount = field("current_chest_FG");
  int Mult = Kept;  // kept through free spins, else what the chest holds by then
  OrlavinCascadesParam();
};

struct PlayOrlavinOutputParam : CascadeOutput {
  std::string ChestPrize = field("chest_prize");  // "Mult" or "FG"
  int Mult = field("persistent_mult");            // kept through the free spins
  int Kept = Mult;                                // after this spin
  PlayOrlavinOutputParam();
  bool HasMultPrize() const { return ChestPrize == "Mult" && !IsFreeSpin(); }
  int LastMultiplier() const { return Cascades.empty() ? Mult : Cascades.back().Multiplier; }
};

class OrlavinWinFeature;

class OrlavinSlotView : public CascadeSlotView {
 public:
  void DestroyGame() override;
  void ResetGame() override;
  Routine CoShowWins(CascadeStep step) override;  // by lines

 protected:
  void StartFreeSpins(int spins) override;
  void EndFreeSpins() override;

 private:
  Ref<CanvasGroup> multCounter = field("multCounter");
  Ref<OrlavinWinFeature> cat = field("cat");
};

// The cat. Each cleared cell sends her a spark.
class OrlavinWinFeature : public Component, public ICascadeModule {
 public:
  void OnSpin(CascadeOutputPtr spin) override;
  Routine CoShowWins(CascadeStep step) override;
  Routine CoBeforeRemove(CascadeStep step) override;
  Routine CoAfterCascades(CascadeOutputPtr spin) override;
  void Finish(CascadeOutputPtr spin) override;
  void Rest();                       // the round is over: back into the chest
  void ComeOut() { Rise(outFrom); }  // for all of the free spins

 private:
  static constexpr int outFrom = 4;  // she shows whole, and what the chest holds
  void Tint(Color color);
  void Rise(int to);
  void Show(int value, bool isSpins = false);  // what the chest holds; 0: it doesn't show yet
  CascadeSlotView& View() const { return *GetInParents<CascadeSlotView>(); }

  Ref<Object> cat = field("cat"), lid = field("lid");
  Ref<TweenAnimation> motion = field("motion");  // "paw", "leap"
  Ref<CanvasGroup> glow = field("glow"), prize = field("prize");
  Ref<Particles> sparks = field("sparks");  // with each light round her
  Ref<Text> prizeText = field("prizeText"), multText = field("multText");
  Ref<Object> trailParent = field("trailParent"), multCounter = field("multCounter");
  Template trail = field("trail");
  Ref<Toast> toast = field("toast");  // why the chest opens
  std::vector<Ref<Image>> stars =
      field("stars");                             // on the chest: one lights up with each win, until it shows its prize
  std::vector<float> heights = field("heights");  // of the cat by level, and how far the lid stands open
  std::vector<float> angles = field("angles");
  float trailDuration = field("trailDuration", 0.5f), leapTime = field("leapTime", 0.45f);
  std::shared_ptr<const PlayOrlavinOutputParam> result;
  int level = 0;
};

class OrlavinTextCounter : public CascadeWinAmountView {
 protected:
  Routine CoMultiply(CascadeOutputPtr spin) override;

 private:
  Ref<Object> cat = field("cat");
};

}  // namespace games::orlavin
