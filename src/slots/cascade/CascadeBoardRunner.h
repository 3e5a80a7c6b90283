#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/ObjectPool.h"
#include "engine/ui/Button.h"
#include "slots/cascade/ICascadeModule.h"
#include "slots/config/SlotAnimationConfig.h"
#include "slots/kit/round/SpinFeature.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

namespace slots {

class CascadeSlotView;

NAMED_ENUM(CascadePhaseId, InitialDrop = 0, WinShow = 1, PreCascadeFeature = 2, Remove = 3, Refill = 4, PostCascade = 5)
NAMED_ENUM(CascadePhase, InitialLanded = 0, BeforeRefill = 1, CascadeLanded = 2)

// Symbols that move again at some moment, when there are enough of them on the board.
struct CascadePhaseAnimationRule {
  CascadePhase Phase = field("phase", CascadePhase::CascadeLanded);
  SlotSymbolType SymbolType = field("type", SlotSymbolType::Scatter);
  SlotWinLineAnimationType Animation = field("animation", SlotWinLineAnimationType::Short);
  int MinBoardCount = field("min", 1);
  bool Blocking = field("blocking", false);  // what follows waits for them
};

// Plays a spin whose symbols fall, step by step: what has won shows and vanishes, the rest falls. A tap on the board
// ends what just moves.
class CascadeBoardRunner : public SpinFeature {
 public:
  void OnCreate() override;
  void OnSpin() override;
  void Begin(CascadeOutputPtr spin);  // its symbols are about to fall
  Routine CoPlay(LineOutputPtr result) override;
  void Finish();  // shows what it leads to, also when it has yet to begin
  void Stop() override;

 protected:
  virtual Routine CoRemove(CascadeStep step);
  void Burst(int cell);  // its symbol vanishes
  virtual Routine CoRefill(CascadeStep step);
  Routine CoPause(float seconds);  // a tap ends it
  Ref<CascadeSlotView> view;

 private:
  Routine CoCascades(CascadeOutputPtr spin);
  Routine CoShowWins(CascadeStep step);
  Routine CoLanded(CascadePhase phase);
  void OnSymbolLanded(int reel, int row, bool isNew);
  void Enter(CascadePhaseId next);
  void Leave();
  void OnTap();
  void CountTap(const char* what);
  void SetSkipping(bool on);

  struct Gaps {  // seconds
    float beforeFirstCascade = field("beforeFirstCascade", 0.15f), afterWins = field("afterWins", 0.0f);
    float remove = field("remove", 0.3f), afterRefill = field("afterRefill", 0.1f);
  };
  Gaps gaps = field("gaps");
  std::vector<CascadePhaseAnimationRule> animations = field("animations");
  std::vector<CascadePhaseId> skippable = field("skippable");  // what a tap ends
  Ref<Button> board = field("board");
  // What flies when a symbol vanishes: by its number, else its type, else "Any". "Pieces" in it are made of the symbol.
  std::map<std::string, Template> bursts = field("bursts");
  std::map<std::string, std::unique_ptr<ObjectPool>> restingBursts;
  float reelStagger = field("reelStagger", 0.04f);  // from the refill of one column to that of the next

  Ref<SlotGameSecretsAnalytic> analytic;
  std::vector<Ref<ICascadeModule>> modules;
  Routine playing;
  CascadePhaseId phase = CascadePhaseId::InitialDrop;
  bool isOpen = false, isSkipping = false, isFinished = false;
  double celebratedUntil = 0;  // game time, of those that have just landed
  std::set<int> heard;         // columns that have landed in this phase
  int scatters = 0;            // that have landed in this spin: each sounds higher
};

}  // namespace slots
