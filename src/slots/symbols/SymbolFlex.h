#pragma once
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {

// A cell of a flex reel. A tall symbol covers several cells: the uppermost, its head, shows it, and placeholders
// follow.
class SymbolFlex : public SymbolContainer {
 public:
  using SymbolContainer::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;

  SymbolFlex* LeftSymbol() const { return leftSymbol; }
  SymbolFlex* RightSymbol() const { return rightSymbol; }
  void SetLeftSymbol(SymbolFlex* symbol) { leftSymbol = symbol; }
  void SetRightSymbol(SymbolFlex* symbol) { rightSymbol = symbol; }
  SymbolFlex* Head();
  SymbolFlex* Tail();
  int GetSize();  // how many cells the symbol covers
  SlotSymbolSizeFlexType Type() const { return type; }

  void SetIconSprite(std::string_view picture);
  void UpdateAnchor(Vec2 newAnchor) { PlacePictures(newAnchor); }

  // Games may override this.
  virtual void SetSymbolMaskEnabled(bool enabled) {}
  virtual void SetGameConfig(Asset<SlotGameConfig> slotGameConfig) {}

 protected:
  Place PicturePlace(const SlotIconWithMeta& data) const override;
  bool PlayLow(bool full);  // plays the tweens of low symbols; returns false if the template has none

  Ref<TweenAnimation> lowAnimation = field("lowAnimation");
  std::string lowFullId = field("lowFullId", "lowFullTween");
  std::string lowShortId = field("lowShortId", "lowShortTween");

 private:
  Ref<SymbolFlex> leftSymbol, rightSymbol;
  SlotSymbolSizeFlexType type = SlotSymbolSizeFlexType::None;
};

// A symbol that stands still.
class SymbolImlFlex : public SymbolFlex {
 public:
  void ShowAnticipationAnimation() override {}
  void ShowWinAnimation(SlotWinLineAnimationType) override {}
  void ShowSpecialAnimation(const Param&) override {}
  void StopSpecialAnimation(const Param&) override {}
};

}  // namespace slots
