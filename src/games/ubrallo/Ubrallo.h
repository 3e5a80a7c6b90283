#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "slots/kit/cells/CellStep.h"
#include "slots/kit/cells/ReelOverlay.h"
#include "slots/reels/FlexReelsSpinner.h"

// Ubrallo, a vault deep in a mountain. Its reels have another height with each spin. Three runes wake one of four free
// games: a multiplier that grows, wilds that stay, clocks that make reels taller, or the vault itself.
namespace games::ubrallo {
using namespace slots;

constexpr int width = 6, mostRows = 6, usualRows = 3, cells = width * mostRows;
constexpr int wild = 0, gold = 9, rune = 10, niche = 11, hourglass = 12, tool = 13;
constexpr const char *growing = "FG0", *sticking = "FG1", *clocks = "FG2", *vault = "FG3";
using Texts = std::vector<std::string>;

// What gold is worth, in hundredths of the bet; nothing where there is none.
std::optional<long long> WorthOf(const std::string& text);

// The vault after one of its respins, before its tools have worked.
struct VaultStep {
  Texts Window = field("respin_window"), Tools = field("special_reel");
  std::vector<int> Fresh = field("new_prizes_pos");  // gold that came with it
  int UnlockReel = field("unlock_reel"), Multiplier = field("multiplier"), Left = field("respin_left");
  Decimal Collect = field("collect");

  VaultStep();
  int ColumnOf(std::string_view tool) const;  // -1: none
  bool IsOpen(int cell) const;
  int RowsOf(int column) const;
  Texts After() const;  // once they have
};

struct PlayUbralloOutputParam : LineOutput {
  std::vector<int> ReelsDim = field("reels_dim");  // rows of each reel
  std::vector<int> Expand = field("expand");       // reels that grow
  // A reel for each; so many on each.
  std::vector<int> NewWilds = field("reels_for_wild"), HeldWilds = field("sticky_wilds_count");
  int Multiplier = field("multiplier"), FsWin = field("fs_win"), FGType = field("fg_type", -1);
  Decimal ScatterWin = field("scatter_win");
  std::vector<VaultStep> Steps = field("respins");

  PlayUbralloOutputParam();
  std::string Kind() const;  // of its series: the one it belongs to, or begins
  int NextMultiplier() const { return Multiplier + (Mode == growing && FsWin > 0); }  // it grows with a win
};

// A reel takes another height once it runs so fast that nobody sees it happen, and never later than it stops.
class UbralloReelsSpinner : public FlexReelsSpinner {
 public:
  void Expect(std::vector<int> rows) {
    planned = std::move(rows);
    isReady.assign(reels.size(), false);
  }
  void Grow(int reel, int rows, float seconds);  // of one that stands; what is new in it shows nothing yet

  void SpinReels() override;
  void SetFinalSymbols(const std::vector<int>& window) override;
  void SetSymbolMeta(const std::vector<std::string>& texts) override;
  Event<int> Ready;  // this reel has the height it will land with
  // Of all rows together: upright there is room for more.
  float Height() const { return FlexReel(0)->Host()->Size().y; }
  float CellSize(int, int rows) const override { return Height() / static_cast<float>(std::max(1, rows)); }

 protected:
  void OnUpdate() override;
  bool MayStop(int reel) override {
    Prepare(reel);
    return true;
  }

 private:
  void Prepare(int reel);
  template <class T> std::vector<T> ColumnOf(const std::vector<T>& window, int reel) const;
  std::vector<int> planned;
  std::vector<bool> isReady;
};

// By how much wins of a series count, beside the reels.
class UbralloMultiplier : public Component {
 public:
  void Show(int times);
  void Glow(bool on);
  void Hide(bool fades = true);

 private:
  Ref<Text> text = field("text");
  Ref<TweenAnimation> motion = field("motion");  // "show", "beat", "hide"
  Ref<CanvasGroup> group = field("group"), glow = field("glow");
  int shown = 0;
};

// Wilds that stay. The reels turn below them, and where a reel changes its height they find their rows anew.
class UbralloSeals : public ReelOverlay {
 public:
  void OnStart() override;
  Routine CoPlay(LineOutputPtr result) override;  // those that came with this spin
  void Restore(const PlayUbralloOutputParam& result);

 private:
  void OnReady(int reel);
  float moveTime = field("moveTime", 0.7f);
};

class UbralloRules : public LineRules {
 public:
  std::vector<float> Stops(const LineOutput& output, std::vector<float>) const override;
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override;
};

class UbralloSlotView : public LineSlotView {
 public:
  using LineSlotView::SetFinalSymbols;
  void SetFinalSymbols(const Param& output, std::function<void(int)> reelStopCallback) override;
  void UpdateDataOnRecover() override;
  void UpdateFsCounter(int value) override;
  void DestroyGame() override;
  void SkipWinLineAnimation(bool isFast) override;
  std::string FreeSpinKindOf(const LineOutput& output) const override {
    return Of<PlayUbralloOutputParam>(output).Kind();
  }
  std::string Money(const std::string& worth) const;  // as symbols show it
  UbralloReelsSpinner& Reels() const { return dynamic_cast<UbralloReelsSpinner&>(*reelsSpinner); }

 protected:
  std::string StripsOf(const LineOutput& output) const override {
    return (output.Mode.empty() ? "BG" : output.Mode) + "_Reels";
  }
  std::vector<int> Landing(const LineOutput& output) const override;
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  void StartFreeSpins(int spins) override;
  void EndFreeSpins() override;

 private:
  std::shared_ptr<const PlayUbralloOutputParam> Grown();  // the result, while wins make the multiplier grow

  Ref<UbralloMultiplier> multiplier = field("multiplier");
  Ref<UbralloSeals> seals = field("seals");
  Template spark = field("spark");
  Ref<Object> trailParent = field("trailParent");
  float flight = field("flight", 0.7f), arc = field("arc", 140.0f);
};

}  // namespace games::ubrallo
