#include "slots/reels/ScrollFlexExtension.h"

#include <fmt/format.h>

#include "engine/scene/World.h"

namespace slots {

constexpr float hair = 0.01f;  // what counts as having left: sums of many small movements are never exact

void ScrollFlexExtension::OnCreate() {
  contentTransform->SetAnchors({0.5f, 1}, {0.5f, 1});
  contentTransform->SetPosition(symbolsStartPosition);
}

// ---- size

void ScrollFlexExtension::Init() {
  if (std::exchange(isInit, true)) return;
  ReInit(countOfContentElement - 1, templateHeight, false);
}

void ScrollFlexExtension::ReInit(int countElements, float elementHeight, bool setReelHeight) {
  if (!symbols.Length()) AddElement(0);  // tells the size of the template
  PutSpareBelow();                       // while the cells still have the size they moved by
  if (elementHeight > 0) templateHeight = elementHeight;
  SetSize(0, templateHeight, countElements + 1, setReelHeight);
  SetCountElements(countElements);
  SetCellSize(templateHeight);
  ResetPositions();
}

void ScrollFlexExtension::SetSize(float width, float height, int countElements, bool setReelHeight) {
  if (setReelHeight || isRespinReel) Host()->SetSize({Host()->Size().x, height});
  float count = static_cast<float>(countElements);
  contentHeight = count * height + (count - 1) * padding;
  contentTransform->SetSize({contentTransform->Size().x, contentHeight});
}

// Changes how many symbols there are: one more than the rows. A tall symbol counts once, though it has several cells.
void ScrollFlexExtension::SetCountElements(int size) {
  rows = size;
  for (int extra = GetCountHeadElements() - size; extra > 0; --extra) RemoveElement(Last()->Head());
  while (GetCountHeadElements() < size) AddElement(symbols.Length());
}

int ScrollFlexExtension::GetCountHeadElements() const {
  return static_cast<int>(
             std::count_if(symbols.begin(), symbols.end(), [](SymbolFlex* cell) { return !cell->LeftSymbol(); })) -
         1;
}

void ScrollFlexExtension::SetCellSize(float size) {
  PutSpareBelow();
  ApplyCellSize(size);
}

void ScrollFlexExtension::ApplyCellSize(float size) {
  templateHeight = templateWidth = size;
  for (SymbolFlex* cell : symbols) cell->SetCellSize(size);
  if (isRespinReel) SetSize(templateWidth, templateHeight, symbols.Length(), false);
  ResetPositions();
}

void ScrollFlexExtension::SetCellSize(float size, float duration, std::function<void()> callback) {
  PutSpareBelow();
  pendingCellSize = size;
  CoCellSize(size, duration, std::move(callback));
}

Routine ScrollFlexExtension::CoCellSize(float size, float duration, std::function<void()> callback) {
  float before = templateHeight;
  for (float time = 0; time <= duration; time += Time().delta) {
    ApplyCellSize(Lerp(before, size, duration > 0 ? Clamp01(time / duration) : 1));
    co_await NextFrame();
  }
  FinishCellSize();
  if (callback) callback();
}

void ScrollFlexExtension::FinishCellSize() {
  if (auto size = std::exchange(pendingCellSize, std::nullopt)) ApplyCellSize(*size);
}

// ---- cells

SymbolFlex* ScrollFlexExtension::AddElement(int index, SymbolFlex* prev) {
  auto* cell = elementTemplate.Build<SymbolFlex>(contentTransform);
  if (!cell) throw std::runtime_error(Host()->Path() + ": the template of its cells has no symbol");
  cell->Host()->SetName(std::to_string(index));
  if (templateHeight <= 0) {
    templateHeight = cell->Host()->Size().y;
    templateWidth = cell->Host()->Size().x;
  } else {
    cell->SetCellSize(templateHeight);
  }
  if (prev) {
    cell->SetLeftSymbol(prev);
    prev->SetRightSymbol(cell);
  }
  symbols.Insert(index, cell);
  return cell;
}

void ScrollFlexExtension::RemoveTail(SymbolFlex* symbol) {
  SymbolFlex* head = symbol->Head();
  for (SymbolFlex *next = head->RightSymbol(), *cell; (cell = next);) {
    next = cell->RightSymbol();
    symbols.Remove(cell);
    cell->Host()->Destroy();
  }
  head->SetRightSymbol(nullptr);
}

void ScrollFlexExtension::RemoveElement(SymbolFlex* symbol) {
  SymbolFlex* head = symbol->Head();
  RemoveTail(head);
  symbols.Remove(head);
  head->Host()->Destroy();
}

// ---- places

void ScrollFlexExtension::ResetPositions() {
  position = 0;
  LayOut();
}

void ScrollFlexExtension::LayOut() {
  for (int i = 0; i < symbols.Length(); ++i) symbols[i]->Host()->SetPosition({0, PlaceOf(i)});
  // Each symbol is drawn over the one above it; those with "topOverlaySymbols" over all others.
  int order = 0;
  for (bool top : {false, true})
    for (SymbolFlex* cell : symbols)
      if (IsOnTop(cell) == top && contentTransform->ChildAt(order++) != cell->Host())
        cell->Host()->SetSiblingIndex(order - 1);
}

void ScrollFlexExtension::OnScrolled(Vec2 direction) {
  position -= direction.y;
  if (Pitch() <= 0 || !symbols.Length()) return;
  if (direction.y > 0 && !forbidMoveLastToFirst) {
    // The last symbol has left the window once its uppermost cell is below it.
    while (PlaceOf(symbols.Length() - Last()->GetSize()) <= templateHeight - contentHeight + hair) {
      RemoveTail(Last());
      MoveLastToFirst();
    }
  } else if (direction.y < 0) {
    PutSpareBelow();
  }
  LayOut();
}

void ScrollFlexExtension::PutSpareBelow() {
  if (forbidMoveFirstToLast || !symbols.Length() || Pitch() <= 0) return;
  for (int size; PlaceOf((size = symbols[0]->GetSize()) - 1) >= Pitch() - hair;) {
    RemoveTail(symbols[0]);
    MoveFirstToLast(size);
  }
}

void ScrollFlexExtension::MoveLastToFirst() {
  symbols.ToRight();
  SymbolFlex* first = symbols[0];
  OnElementIndexChanged(first);
  RecalculatePositions(first->GetSize());
  LayOut();
  CheckSize(first);
}

void ScrollFlexExtension::MoveFirstToLast(int size) {
  symbols.ToLeft();
  SymbolFlex* last = Last();
  OnElementIndexChanged(last);
  RecalculatePositions(-size);
  LayOut();
  CheckSize(last);
}

void ScrollFlexExtension::CheckSize(SymbolFlex* cell) const {
  int size = cell->GetSize();
  if (static_cast<int>(cell->Type()) != size)
    MQLogger::LogError(
        fmt::format("TYPE != SIZE ({0} != {1}) [{2}]", NameOf(cell->Type()), size, cell->Host()->Name()));
}

}  // namespace slots
