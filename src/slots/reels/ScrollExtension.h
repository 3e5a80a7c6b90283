#pragma once
#include "engine/base/LoopList.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {

// A list of any length on a few views: what has left the scroll view at one end comes in again at the other, and
// `OnElementIndexChanged` gives it something new to show. Classic reels and long lists derive from it.
// Place 0 is the view at the top (of a horizontal list: at the right).
class ScrollExtension : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;
  void DuplicateStart() { ScrollExtension::OnStart(); }  // a list that is built again
  void DuplicateDestroy();

  float TemplateHeight() const { return templateSize.y; }
  float TemplateWidth() const { return templateSize.x; }
  ScrollView* ScrollRect() const { return scrollRect; }
  bool ForbidMoveLastToFirst() const { return forbidMoveLastToFirst; }
  bool IsFastSpinsSafeguardEnabled() const { return isFastSpinsSafeguardEnabled; }

  virtual void ResetPositions();
  virtual void OnScrolled(Vec2 position);
  virtual void OnElementIndexChanged(SymbolContainer* moved) {}
  void MoveFirstToLast();
  void MoveLastToFirst();

 protected:
  SymbolContainer* AddElement(int index, bool resetPosition);
  void ResetPositionsQuietly();  // numbers that stay small however long it runs; nothing moves on the screen
  float Along(Vec2 value) const { return isHorizontal ? value.x : value.y; }
  Vec2 At(float place) const { return isHorizontal ? Vec2{place, 0} : Vec2{0, place}; }
  float Padding() const { return padding; }

  Template elementTemplate = field("elementTemplate");
  int countOfContentElement = field("countOfContentElement");
  Ref<Object> contentTransform = field("contentTransform");
  float padding = field("padding", 0.0f);
  Ref<ScrollView> scrollRect = field("scrollRect");
  Vec2 symbolsStartPosition = field("symbolsStartPosition");
  bool forbidMoveLastToFirst = field("forbidMoveLastToFirst", false);
  bool forbidMoveFirstToLast = field("forbidMoveFirstToLast", false);

  LoopList<Ref<SymbolContainer>> elements;
  LoopList<Ref<Object>> elementsRectTransforms;  // in the same order

 private:
  void FitContent();
  void ReuseCells(Vec2 way);
  void OnRemoteValues();

  bool isHorizontal = false;
  Vec2 templateSize, viewSize;
  Vec2 contentPosition{0, 1};
  bool isFastSpinsSafeguardEnabled = true;
};

}  // namespace slots
