#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollView.h"
#include "features/turbo/text/TurboGameTextModeItem.h"

namespace features::turbo {

class TurboGameManager;

// Lies over the reels while a game is played as text: a row for each spin, the newest on top, and the best great win of
// the visit above them. A tap anywhere brings what moves to its end.
class TurboGameTextModePanel : public Component, public IPointerClick {
 public:
  void Show(bool on);
  void Add(TextModeSpinData spin);
  void Skip();  // what moves is at its end
  void Clear();
  void LetScroll(bool on);  // not while he plays

  Event<> ItemAnimationBegun;     // a row comes
  Event<> ItemAnimationFinished;  // it stands, and the spin can be finished
  Event<const TextModeSpinData&> ReplayClicked;

  void OnStart() override;
  void OnPointerClick(PointerEvent&) override { Skip(); }  // on a row

 private:
  Routine CoAdd(TextModeSpinData spin);
  void OnRowFinished() { CoFinishRow(); }
  Routine CoFinishRow();
  Routine CoChangePlaces();
  Tween Fly(const Object* from, const Object* to, const TextModeSpinData& spin);
  bool CanReplay() const;

  Ref<CanvasGroup> group = field("group"), title = field("title");
  Ref<Text> titleText = field("titleText");
  Ref<Image> cover = field("cover");
  Ref<ScrollView> scroll = field("scroll");
  Ref<Scrollbar> bar = field("bar");
  Ref<Button> missClickButton = field("missClickButton");
  Template row = field("row"), bigRow = field("bigRow");
  Ref<TurboGameTextModeItem> top = field("top");  // the best great win
  Asset<slots::BigWinPopupConfig> bigWinConfig = field("bigWinConfig");
  float fadeDuration = field("fadeDuration", 0.3f), scrollDuration = field("scrollDuration", 0.3f);
  float flyDuration = field("flyDuration", 1.0f);
  float pitch = field("pitch", 72.0f);  // from row to row

  std::vector<Ref<TurboGameTextModeItem>> items;  // the oldest first
  Ref<TurboGameTextModeItem> currentItem;
  std::vector<Ref<Object>> flying;
  Ref<TurboGameManager> turbo;
};

}  // namespace features::turbo
