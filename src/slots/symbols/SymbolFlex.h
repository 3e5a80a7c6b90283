#pragma once
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {

// A cell of a flex reel. A tall symbol is a chain of cells: the head shows it, placeholders follow below.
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
  int GetSize();  // cells of its chain
  SlotSymbolSizeFlexType Type() const { return type; }

  void SetIconSprite(std::string_view picture);
  void UpdateAnchor(Vec2 newAnchor) { PlacePictures(newAnchor); }

  // For games to fill.
  virtual void SetSymbolMaskEnabled(bool enabled) {}
  virtual void SetGameConfig(Asset<SlotGameConfig> slotGameConfig) {}

 protected:
  Place PicturePlace(const SlotIconWithMeta& data) const override;
  bool PlayLow(bool full);  // the tweens of simple symbols; false when the template has none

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
