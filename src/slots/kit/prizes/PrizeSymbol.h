#pragma once
#include <map>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Text.h"
#include "slots/kit/cells/LineSymbol.h"
#include "slots/kit/prizes/Prizes.h"

namespace slots {

class ReelBase;
class SlotView;

// The prize that is written on a symbol.
class PrizeLabel : public Component {
 public:
  void OnCreate() override { place = Host()->Rect().position; }
  virtual void Show(const PrizeLook& look);
  void Hide() { canvasGroup->SetAlpha(0); }
  void Dim(bool on) { canvasGroup->SetAlpha(on ? 0.4f : 1.0f); }
  void Beat(bool full);  // animates the label while its symbol wins; true: for the long win animation
  void Shift(Vec2 by) { Host()->SetPosition(place + by); }
  void Enlarge(float by) {  // scales the parts, since animations scale the whole label
    for (Object* part : Host()->Children()) part->SetScale(by);
  }

 private:
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Text> amount = field("amount"), jackpot = field("jackpot");
  Ref<Image> picture = field("picture");
  Ref<TweenAnimation> animation = field("animation");  // "full" and "short" for wins, "appear" for each new text
  std::string usualStyle = field("usualStyle", "prize"), bigStyle = field("bigStyle", "big prize");
  Vec2 place;
  std::string shown;
};

// A symbol in games whose symbols carry prizes. It shows the prize that the casino has sent for its cell, in the way
// that "prizes" in game.json says. Symbols that only pass by while the reel spins show a random prize.
class PrizeSymbol : public LineSymbol {
 public:
  using LineSymbol::UpdateData;
  void OnCreate() override;
  void UpdateData(const SlotIconWithMeta* data) override;
  void ShowWinAnimation(SlotWinLineAnimationType animationType) override;
  void ApplyVisualEffect(bool isOn) override;
  // Frees its labels and animations until they are needed again, since each costs some ten kilobytes. Call it for cells
  // that aren't visible for a while.
  void Unload();

 protected:
  bool IsOnBoard() const { return isOnBoard; }  // whether it belongs to the board of respins
  bool HasSheet(const SlotIcon& symbol) const override;
  virtual float LabelShift() const { return 0; }  // by how much the label is moved to the right

 private:
  PrizePlace Place() const;
  void ShowLabel(const PrizeLook& look, const SlotIconWithMeta& on);

  Asset<PrizeGame> game = field("gameConfig");
  float othersAlpha = field("othersAlpha", 1.0f);  // for symbols without a prize
  float labelScale = field("labelScale", 1.0f);
  std::map<std::string, Ref<PrizeLabel>> labels;  // by their templates; built when first needed
  Ref<PrizeLabel> label;                          // the one that is visible
  Ref<SlotView> view;
  ReelBase* reel = nullptr;  // nullptr for a twin symbol
  bool isOnBoard = false;
};

}  // namespace slots
