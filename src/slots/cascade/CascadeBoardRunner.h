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

// Symbols that are animated once more at some moment of the cascades, if there are enough of them on the board.
struct CascadePhaseAnimationRule {
  CascadePhase Phase = field("phase", CascadePhase::CascadeLanded);
  SlotSymbolType SymbolType = field("type", SlotSymbolType::Scatter);
  SlotWinLineAnimationType Animation = field("animation", SlotWinLineAnimationType::Short);
  int MinBoardCount = field("min", 1);
  bool Blocking = field("blocking", false);  // whether the next step waits for the animation
};

// Plays the cascades of a spin: winning symbols are shown and disappear, the others fall down, and new ones come from
// above, until nothing wins any more. A tap on the board ends the animation that runs.
class CascadeBoardRunner : public SpinFeature {
 public:
  void OnCreate() override;
  void OnSpin() override;
  void Begin(CascadeOutputPtr spin);  // call it before the symbols of the spin fall
  Routine CoPlay(LineOutputPtr result) override;
  void Finish();  // shows the final board at once, also if the cascades haven't begun
  void Stop() override;

 protected:
  virtual Routine CoRemove(CascadeStep step);
  void Burst(int cell);  // the effect when the symbol on this cell disappears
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
  std::vector<CascadePhaseId> skippable = field("skippable");  // the phases that a tap can end
  Ref<Button> board = field("board");
  // The effect for a symbol that disappears: by its number, or its type, or "Any". A child "Pieces" shows parts of the
  // symbol's own picture.
  std::map<std::string, Template> bursts = field("bursts");
  std::map<std::string, std::unique_ptr<ObjectPool>> restingBursts;
  float reelStagger = field("reelStagger", 0.04f);  // the delay between two columns when they are refilled

  Ref<SlotGameSecretsAnalytic> analytic;
  std::vector<Ref<ICascadeModule>> modules;
  Routine playing;
  CascadePhaseId phase = CascadePhaseId::InitialDrop;
  bool isOpen = false, isSkipping = false, isFinished = false;
  double celebratedUntil = 0;  // the game time until which symbols that have landed are animated
  std::set<int> heard;         // the columns whose landing sound has played in this phase
  int scatters = 0;            // how many scatters have landed in this spin; each sounds higher
};

}  // namespace slots
