#pragma once
#include "engine/base/LoopList.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {

// A list of any length that needs only a few objects. An object that leaves the scroll view at one end comes in again
// at the other, and `OnElementIndexChanged` is called, so that it can show another entry. Classic reels and long lists
// derive from it. Place 0 is at the top, or at the right in a horizontal list.
class ScrollExtension : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  float TemplateHeight() const { return templateSize.y; }
  float TemplateWidth() const { return templateSize.x; }
  bool IsFastSpinsSafeguardEnabled() const { return isFastSpinsSafeguardEnabled; }

  virtual void ResetPositions();
  virtual void OnScrolled(Vec2 position);
  virtual void OnElementIndexChanged(SymbolContainer* moved) {}
  void MoveFirstToLast();
  void MoveLastToFirst();

  // ---- no game calls these yet
  void DuplicateStart() { ScrollExtension::OnStart(); }  // builds the list again
  void DuplicateDestroy();
  ScrollView* ScrollRect() const { return scrollRect; }
  bool ForbidMoveLastToFirst() const { return forbidMoveLastToFirst; }

 protected:
  SymbolContainer* AddElement(int index, bool resetPosition);
  // Keeps positions small, however long the list has run. Nothing moves on the screen.
  void ResetPositionsQuietly();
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
