#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Particles.h"
#include "slots/kit/cells/ReelOverlay.h"
#include "slots/kit/round/LineRound.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

// Keldrovin, a hall in the north that the frost comes into: wilds freeze where they have landed.
namespace games::keldrovin {
using namespace slots;

// The field, four rows high, after one of its turns.
struct Respin : LineOutput {
  std::vector<int> NewWilds = field("new_wild_poses");
};

struct PlayKeldrovinOutputParam : LineOutput {
  struct Begin {
    int Turns = field("respins_triggered");
  };
  std::optional<Begin> RespinSpecial = maybe("respin_special");
  std::vector<Respin> Respins = field("respins");
  std::vector<int> WindowAfterRespins = field("window_after_respins");  // with what the first reel brought in the end
  std::vector<LineWin> RespinsLineWins = field("respin_line_wins");
  Decimal RespinsSumLineWin = field("respin_sum_line_win");
  std::vector<int> WildPoses = field("wild_poses");  // cells whose multipliers show
  // Of each cell: "" no frozen wild, "1" one, else its multiplier.
  std::vector<std::string> Watermarks = field("watermarks");

  PlayKeldrovinOutputParam();
};

// Wilds under ice: they stay through a series of free spins, and while the field is open. The reels turn below them.
class Frost : public ReelOverlay {
 public:
  void OnRecover(const LineOutput& result) override;
  void OnReelStop(int reel) override;
  Routine CoPlay(LineOutputPtr result) override;  // all multipliers show

  void Restore(const PlayKeldrovinOutputParam& result);  // a series that goes on
  void FreezeAll(const std::vector<int>& window);        // its wilds
  bool isFieldOpen = false;

 private:
  bool Freeze(int cell, const std::string& mark, bool isNew = true);  // whether the multiplier is new

  int wild = field("wild");
  std::set<int> multiplied;  // cells whose multipliers came with this spin
};

class KeldrovinRules : public LineRules {
 public:
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override;
  std::vector<float> Stops(const LineOutput& output, std::vector<float> usual) const override;
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override;
};

// Free spins run a little quicker than paid ones.
class KeldrovinRound : public LineRound {
  Routine CoKeepSpinning() override;
  float freeTurnTime = field("freeTurnTime", 0.35f);
};

class KeldrovinSlotView : public LineSlotView {
 public:
  void DestroyGame() override;
  void OnReelStop(int index) override;
  void SkipWinLineAnimation(bool isFast) override;
  void ShowWinLines(const std::vector<LineWin>& wins, SlotWinLineAnimationType type,
                    std::function<void()> callback) override;

  static constexpr int lastScatterReel = 2;  // none stands further right

 protected:
  std::string StripsOf(const LineOutput& output) const override;
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  void StartFreeSpins(int spins) override;
  void EndFreeSpins() override;
  void OnFreeSpinsAdded(int left) override;
  void OnScatterAnimation(int reel, int row) override;
  void OnScatterPopup() override;

 private:
  static void Light(const Ref<CanvasGroup>& frame, bool on);

  Ref<Frost> frost = field("frost");
  Ref<CanvasGroup> icicles = field("icicles");  // on the frame during free spins
  Ref<CanvasGroup> embers = field("embers");    // around the reels that may still bring fire
  Ref<CanvasGroup> aurora = field("aurora");    // around all of them while free spins win
  bool isRetriggered = false;                   // free spins were added to this series
};

// Fires count also where they have landed below the ice.
class FireAward : public FreeSpinAward {
  Routine CoScatters() override;
};

// Enough wilds open a fourth row. The first reel freezes over, the others turn, and each new wild brings one turn more.
// Then the ice breaks, and the first reel says what it was all worth.
class FrostRespins : public SpinFeature {
 public:
  FrostRespins() : SpinFeature(When::AfterLines) {}
  Decimal WinAmount(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  using Play = std::shared_ptr<const PlayKeldrovinOutputParam>;
  Routine CoOpen(Play play);
  Routine CoBreak(Play play);  // the ice; the first reel lands
  Routine CoClose(Play play);
  void SetRows(int rows, float seconds);
  void ShowField(bool on);

  Ref<Frost> frost = field("frost");
  Ref<TweenAnimation> glacier = field("glacier");  // on the first reel
  Ref<Particles> shards = field("shards"), snow = field("snow");
  Ref<Object> lines = field("lines");
  Ref<CanvasGroup> storm = field("storm"), freeSpins = field("freeSpins");  // behind the reels; the other counter
  Ref<SlotGameSpinCounter> counter = field("counter");
  Ref<Toast> banner = field("banner");  // says that respins begin
  float turnTime = field("turnTime", 0.9f);
  bool isOpen = false;
};

}  // namespace games::keldrovin
