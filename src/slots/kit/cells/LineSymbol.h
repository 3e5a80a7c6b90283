#pragma once
#include "engine/ui/Particles.h"
#include "slots/symbols/FrameAnimation.h"
#include "slots/symbols/SymbolFlex.h"

namespace slots {

NAMED_ENUM(SpecialAnimationType, Scatter = 0, SubstitutionSymbol = 1)

// The parameter of `ShowSpecialAnimation`: a scatter flies to `Target`, a wild shows the symbol that it substitutes.
struct SpecialAnimationData {
  SpecialAnimationType AnimationType = SpecialAnimationType::Scatter;
  Ref<Object> Target;
};

// A symbol in a slot with win lines. When it wins, a low symbol is moved by tweens and a bright copy of its picture.
// Any other symbol plays a series of pictures, if it has one.
class LineSymbol : public SymbolFlex {
 public:
  LineSymbol();
  ~LineSymbol() override;
  void OnCreate() override;
  void ShowAnticipationAnimation() override {}
  void ShowWinAnimation(SlotWinLineAnimationType animationType) override;
  void ShowSpecialAnimation(const Param& param) override;
  void StopSpecialAnimation(const Param& param) override;
  void StopAnimation() override;
  void ApplyVisualEffect(bool isOn) override;  // makes the symbol grey

  void PlayTweenAnimation(SlotWinLineAnimationType animationType);
  void StopTweenAnimation();
  void PlayBurst() override;
  void Outline(bool on);  // draws a golden line around the symbol

 protected:
  virtual bool HasSheet(const SlotIcon& symbol) const { return symbol.SymbolType != SlotSymbolType::Low; }
  virtual const SlotSpriteAnimation* Sheet(SlotWinLineAnimationType animationType) const;  // the pictures of its win

 private:
  bool PlaySheet(SlotWinLineAnimationType animationType);
  void Fly(const SpecialAnimationData& data);
  static void Start(const Ref<TweenAnimation>& animation);

  Ref<Object> iconRoot = field("iconRoot");
  Ref<FrameAnimation> highSymbolAnimation = field("highSymbolAnimation");
  Ref<Image> additiveSymbol = field("additiveSymbol");
  Ref<TweenAnimation> glowingAnimation = field("glowingAnimation");
  Ref<TweenAnimation> substitutionAnimation = field("substitutionAnimation");
  float specialAnimScale = field("specialAnimScale", 1.3f);
  float specialAnimMoveDuration = field("specialAnimMoveDuration", 0.5f);
  float specialAnimScaleDuration = field("specialAnimScaleDuration", 0.2f);
  Curve specialAnimCurve = field("specialAnimCurve");
  Ref<Particles> burstFX = field("burstFX");

  Ref<Image> spriteAnimImage;
  bool isTweenAnimationForced = false;  // since its pictures are missing
};

}  // namespace slots
