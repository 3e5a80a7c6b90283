#pragma once
#include <string>
#include <vector>

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "slots/cascade/CascadeSlotView.h"
#include "slots/cascade/CascadeSymbol.h"
#include "slots/cascade/CascadeWinAmountView.h"

// Galvessin, above the clouds: orbs hold multipliers, and a god strikes each of them with lightning. During free spins
// they are kept for all spins to come.
namespace games::galvessin {
using namespace slots;

struct PlayGalvessinOutputParam : CascadeOutput {
  int GlobalMultiplier = field("global_multiplier");  // of the whole series, after this spin
};

// The larger what an orb holds, the hotter it looks.
class GalvessinCascadeSymbol : public CascadeSymbol {
 public:
  using CascadeSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;

 protected:
  const SlotSpriteAnimation* Sheet(SlotWinLineAnimationType type) const override;

 private:
  mutable SlotSpriteAnimation sized = Default<SlotSpriteAnimation>();  // of an orb: as it looks
  std::vector<std::pair<int, std::string>> tiers = field("tiers");     // pictures, each from a multiplier on
};

// When nothing falls any more all orbs give what they hold.
class GalvessinMultipliers : public CascadeWinAmountView {
 public:
  void ShowGlobal(int value);  // 0: it isn't kept
  void Finish(CascadeOutputPtr spin) override;
  Routine CoAfterCascades(CascadeOutputPtr spin) override;

 protected:
  Routine CoMultiply(CascadeOutputPtr spin) override;

 private:
  Ref<CanvasGroup> badge = field("badge");
  Ref<Text> badgeText = field("badgeText");
  Tween counting;
  int global = 0;
};

class GalvessinCascadeSlotView : public CascadeSlotView {
 public:
  Routine CoShowWins(CascadeStep step) override;
  void SpinReels() override;
  void SetReelsStopped() override;
  void ResetGame() override;
  void DestroyGame() override;

 protected:
  void StartFreeSpins(int spins) override;
  void EndFreeSpins() override;

 private:
  void Slide(float to);
  void GreyOut(bool on);  // orbs that still hold a number: they have multiplied nothing

  Ref<GalvessinMultipliers> multipliers = field("multipliers");
  Ref<Object> art = field("art");                     // beside the board: it makes way for free spins
  Vec2 artPlaces = field("artPlaces", Vec2{-18, 6});  // from the left: usually, and during free spins
};

// He stands beside the board, raises his arm when an orb is coming, and strikes where it lands.
class CascadeZeusMultiplierView : public Component, public ICascadeModule {
 public:
  void OnSpin(CascadeOutputPtr spin) override;
  void OnRefill(const CascadeStep& step) override;
  void OnSymbolLanded(int cell, bool isNew) override;
  void Finish(CascadeOutputPtr spin) override;

 private:
  void Announce();
  Routine CoStrike(Vec2 place);
  CascadeSlotView& View() const { return *GetInParents<CascadeSlotView>(); }

  Ref<ClipPlayer> body = field("body");                           // "idle", "lightning"
  Ref<Particles> hand = field("hand"), thrown = field("thrown");  // sparks; what bursts as he throws
  float throwTime = field("throwTime", 0.36f);
  Tween throwing;
  Template lightning = field("lightning");  // its motion is called "strike"
  Ref<Object> trailParent = field("trailParent");
};

}  // namespace games::galvessin
