#pragma once
#include <string>
#include <vector>

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "slots/cascade/CascadeSlotView.h"
#include "slots/cascade/CascadeSymbol.h"
#include "slots/cascade/CascadeWinAmountView.h"

// Galvessin, above the clouds. Orbs hold multipliers, and a god strikes each of them with lightning as it lands. Their
// sum multiplies what the spin has won. During free spins it is kept, and grows from spin to spin.
namespace games::galvessin {
using namespace slots;

struct PlayGalvessinOutputParam : CascadeOutput {
  int GlobalMultiplier = field("global_multiplier");  // the sum that free spins have kept, including this spin
};

// An orb. The larger its multiplier, the hotter it looks.
class GalvessinCascadeSymbol : public CascadeSymbol {
 public:
  using CascadeSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;

 protected:
  const SlotSpriteAnimation* Sheet(SlotWinLineAnimationType type) const override;

 private:
  mutable SlotSpriteAnimation sized = Default<SlotSpriteAnimation>();  // the animation for the picture that it has
  // Pairs: from this multiplier on, an orb has this picture.
  std::vector<std::pair<int, std::string>> tiers = field("tiers");
};

// When nothing falls any more, the multipliers fly out of the orbs and multiply the win.
class GalvessinMultipliers : public CascadeWinAmountView {
 public:
  void ShowGlobal(int value);  // shows the multiplier that free spins have kept; 0: hides it
  void Finish(CascadeOutputPtr spin) override;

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
  void SetReelsStopped() override;
  void DestroyGame() override;

 protected:
  BigWinGroup GroupOfScatters() const override { return BigWinGroup::Own; }
  void StartFreeSpins(int spins) override;
  void EndFreeSpins() override;

 private:
  void Slide(float to);

  Ref<GalvessinMultipliers> multipliers = field("multipliers");
  Ref<Object> art = field("art");                     // the scenery beside the board
  Vec2 artPlaces = field("artPlaces", Vec2{-18, 6});  // its horizontal place: usually, and during free spins
};

// The god beside the board. He raises his arm when an orb is coming, and lightning strikes where it lands.
class CascadeZeusMultiplierView : public Component, public ICascadeModule {
 public:
  void OnSpin(CascadeOutputPtr spin) override;
  void OnRefill(const CascadeStep& step) override;
  void OnSymbolLanded(int cell, bool isNew) override;
  void Finish(CascadeOutputPtr spin) override;

 private:
  void Announce();
  Routine CoStrike(Vec2 place);
  CascadeSlotView& View() const { return *NeedInParents<CascadeSlotView>(); }

  Ref<ClipPlayer> body = field("body");                           // "idle", "lightning"
  Ref<Particles> hand = field("hand"), thrown = field("thrown");  // sparks around his hand, and when he throws
  float throwTime = field("throwTime", 0.36f);
  Tween throwing;
  Template lightning = field("lightning");  // its animation is called "strike"
  Ref<Object> trailParent = field("trailParent");
};

}  // namespace games::galvessin
