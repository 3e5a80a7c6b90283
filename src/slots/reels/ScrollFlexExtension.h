#pragma once
#include <functional>
#include <optional>

#include "engine/base/LoopList.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "slots/symbols/SymbolFlex.h"

namespace slots {

// The list of cells in a flex reel. A symbol may cover several cells: the uppermost, its head, shows it, and
// placeholders keep the room below. While the reel spins, the number of heads stays the same, but the number of cells
// changes.
class ScrollFlexExtension : public Component {
 public:
  void OnCreate() override;

  void Init();  // once
  void ReInit(int countElements, float elementHeight, bool setReelHeight);
  virtual void SetSize(float width, float height, int countElements, bool setReelHeight);
  void SetCountElements(int size);  // sets the number of visible rows; there is always one cell more
  void SetCellSize(float size);
  void SetCellSize(float size, float duration, std::function<void()> callback);
  int GetCountHeadElements() const;
  int Rows() const { return rows; }

  virtual void ResetPositions();
  virtual void RecalculatePositions(int addElements) { position += Pitch() * static_cast<float>(addElements); }
  virtual void OnScrolled(Vec2 direction);  // down by y
  virtual void MoveLastToFirst();
  virtual void OnElementIndexChanged(SymbolFlex* movedElement) {}

  SymbolFlex* AddElement(int index, SymbolFlex* prev = nullptr);
  void RemoveElement(SymbolFlex* symbol);

  Object* GetContentTransform() const { return contentTransform; }
  float Padding() const { return padding; }
  float TemplateHeight() const { return templateHeight; }
  float TemplateWidth() const { return templateWidth; }

  // ---- no game calls these yet
  void RemoveAllElements() { SetCountElements(0); }
  int GetCountElements() const { return symbols.Length() - 1; }
  const Template& ElementTemplate() const { return elementTemplate; }
  bool IsRespinReel() const { return isRespinReel; }

 protected:
  void MoveFirstToLast(int size);
  void RemoveTail(SymbolFlex* symbol);
  void LayOut();
  void PutSpareBelow();   // what waits above the window, so that there is something to draw back to
  void FinishCellSize();  // ends a running change of the cells' height at once
  float Pitch() const { return padding + templateHeight; }
  virtual bool IsOnTop(SymbolFlex* symbol) const { return false; }  // drawn above its neighbours
  SymbolFlex* Last() const { return symbols[symbols.Length() - 1]; }
  float PlaceOf(int index) const { return position - Pitch() * static_cast<float>(index); }

  Template elementTemplate = field("elementTemplate");
  int countOfContentElement = field("countOfContentElement");
  Ref<Object> contentTransform = field("contentTransform");
  float padding = field("padding", 0.0f);
  Ref<Object> scrollRect = field("scrollRect");
  Vec2 symbolsStartPosition = field("symbolsStartPosition");
  bool forbidMoveLastToFirst = field("forbidMoveLastToFirst", false);
  bool forbidMoveFirstToLast = field("forbidMoveFirstToLast", false);

  LoopList<Ref<SymbolFlex>> symbols;  // all cells, the uppermost first
  float position = 0;                 // the y of the first cell
  float contentHeight = 0;

 private:
  void CheckSize(SymbolFlex* cell) const;
  void ApplyCellSize(float size);
  Routine CoCellSize(float size, float duration, std::function<void()> callback);

  float templateHeight = 0, templateWidth = 0;
  int rows = 0;
  bool isRespinReel = false, isInit = false;
  std::optional<float> pendingCellSize;
};

}  // namespace slots
