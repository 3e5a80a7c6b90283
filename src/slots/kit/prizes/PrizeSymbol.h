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

// What a symbol holds, written on it.
class PrizeLabel : public Component {
 public:
  void OnCreate() override { place = Host()->Rect().position; }
  virtual void Show(const PrizeLook& look);
  void Hide() { canvasGroup->SetAlpha(0); }
  void Dim(bool on) { canvasGroup->SetAlpha(on ? 0.4f : 1.0f); }
  void Beat(bool full);
  void Shift(Vec2 by) { Host()->SetPosition(place + by); }
  void Enlarge(float by) {  // its motions leave the parts alone
    for (Object* part : Host()->Children()) part->SetScale(by);
  }

 private:
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Text> amount = field("amount"), jackpot = field("jackpot");
  Ref<Image> picture = field("picture");
  Ref<TweenAnimation> animation = field("animation");  // "full", "short", and "appear" with each new text
  std::string usualStyle = field("usualStyle", "prize"), bigStyle = field("bigStyle", "big prize");
  Vec2 place;
  std::string shown;
};

// A cell of a game whose symbols hold something: prizes, and whatever else came as text beside them, as game.json says.
// A prize that the casino gave none shows one by chance: it only passes by.
class PrizeSymbol : public LineSymbol {
 public:
  using LineSymbol::UpdateData;
  void OnCreate() override;
  void UpdateData(const SlotIconWithMeta* data) override;
  void ShowWinAnimation(SlotWinLineAnimationType animationType) override;
  void ApplyVisualEffect(bool isOn) override;
  void Unload();  // its labels and motions, until they are needed again: each costs some ten kilobytes

 protected:
  bool IsOnBoard() const { return isOnBoard; }  // of respins
  bool HasSheet(const SlotIcon& symbol) const override;
  virtual float LabelShift() const { return 0; }  // to the right of its usual place

 private:
  PrizePlace Place() const;
  void ShowLabel(const PrizeLook& look, const SlotIconWithMeta& on);

  Asset<PrizeGame> game = field("gameConfig");
  float othersAlpha = field("othersAlpha", 1.0f);  // of symbols that are no prizes
  float labelScale = field("labelScale", 1.0f);    // where cells are small
  std::map<std::string, Ref<PrizeLabel>> labels;   // by their templates, made when the first comes
  Ref<PrizeLabel> label;                           // that shows
  Ref<SlotView> view;
  ReelBase* reel = nullptr;  // none for a twin
  bool isOnBoard = false;
};

}  // namespace slots
