#include "slots/reels/ScrollExtension.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"

namespace slots {

void ScrollExtension::OnCreate() {
  isHorizontal = scrollRect->horizontal;
  viewSize = scrollRect->Host()->Size();
  Vec2 anchor = isHorizontal ? Vec2{1, 0.5f} : Vec2{0.5f, 1};
  contentTransform->SetAnchors(anchor, anchor);
  contentTransform->SetPosition(symbolsStartPosition);
  for (int i = 0; i < countOfContentElement; ++i) AddElement(i, false);
  FitContent();
}

// Makes the content as long as all of its cells together.
void ScrollExtension::FitContent() {
  float count = static_cast<float>(elements.Length());
  Vec2 size = contentTransform->Size();
  (isHorizontal ? size.x : size.y) = Along(templateSize) * count + padding * (count - 1);
  contentTransform->SetSize(size);
}

SymbolContainer* ScrollExtension::AddElement(int index, bool resetPosition) {
  Object* view = elementTemplate.Build(contentTransform);
  if (!view) return nullptr;
  view->SetName(std::to_string(index));
  if (!elements.Length()) templateSize = view->Size();
  view->SetPosition(At(-(Along(view->Size()) + padding) * static_cast<float>(index)));
  auto* element = view->Get<SymbolContainer>();
  elements.Insert(index, element);
  elementsRectTransforms.Insert(index, view);
  if (resetPosition) ResetPositions();
  return element;
}

void ScrollExtension::OnStart() {
  if (auto* remote = core::GetController<core::RemoteConfig>()) {
    remote->RemoteValuesReceived.Subscribe(this, &ScrollExtension::OnRemoteValues);
    OnRemoteValues();
  }
  scrollRect->Changed.Subscribe(this, &ScrollExtension::OnScrolled);
}

void ScrollExtension::OnRemoteValues() {
  if (auto* remote = core::GetController<core::RemoteConfig>())
    isFastSpinsSafeguardEnabled = remote->GetBoolValue(core::RemoteConfigParam::IsFastSpinsSafeguardEnabled);
}

void ScrollExtension::OnDestroy() {
  if (auto* remote = core::GetController<core::RemoteConfig>())
    remote->RemoteValuesReceived.Unsubscribe(this, &ScrollExtension::OnRemoteValues);
  if (scrollRect) scrollRect->Changed.Unsubscribe(this, &ScrollExtension::OnScrolled);
}

void ScrollExtension::DuplicateDestroy() {
  for (Object* child : contentTransform->Children()) child->Destroy();
  ScrollExtension::OnDestroy();
}

// Puts all cells in their places. Call it again when their size has changed.
void ScrollExtension::ResetPositions() {
  if (elements.Length()) templateSize = elementsRectTransforms[0]->Size();
  viewSize = scrollRect->Host()->Size();
  FitContent();
  contentTransform->SetPosition(symbolsStartPosition);
  for (int i = 0; i < elements.Length(); ++i)
    elementsRectTransforms[i]->SetPosition(At(-(Along(templateSize) + padding) * static_cast<float>(i)));
}

void ScrollExtension::ResetPositionsQuietly() {
  if (!isFastSpinsSafeguardEnabled) return;
  Vec2 way = contentTransform->Rect().position - symbolsStartPosition;
  contentTransform->SetPosition(symbolsStartPosition);
  for (Object* view : elementsRectTransforms) view->SetPosition(view->Rect().position + way);
  contentPosition = scrollRect->GetNormalizedPosition();  // this doesn't count as movement
}

// ---- recycling

void ScrollExtension::OnScrolled(Vec2 position) {
  ReuseCells(position - contentPosition);
  contentPosition = position;
}

void ScrollExtension::ReuseCells(Vec2 way) {
  if (!elements.Length() || Along(templateSize) <= 0) return;
  auto place = [&](int index) { return Along(elementsRectTransforms[index]->Rect().position); };
  auto content = [&] { return Along(contentTransform->Rect().position); };
  if (!forbidMoveLastToFirst && Along(way) > 0) {
    while (content() + Along(viewSize) <= -place(elements.Length() - 1)) MoveLastToFirst();
  } else if (!forbidMoveFirstToLast && Along(way) < 0) {
    while (content() >= Along(templateSize) - place(0)) MoveFirstToLast();
  }
}

void ScrollExtension::MoveLastToFirst() {
  Object *first = elementsRectTransforms[0], *last = elementsRectTransforms[elements.Length() - 1];
  last->SetPosition(At(Along(first->Rect().position) + padding + Along(first->Size())));
  last->SetAsFirst();
  elements.ToRight();
  elementsRectTransforms.ToRight();
  OnElementIndexChanged(elements[0]);
}

void ScrollExtension::MoveFirstToLast() {
  Object *first = elementsRectTransforms[0], *last = elementsRectTransforms[elements.Length() - 1];
  first->SetPosition(At(Along(last->Rect().position) - padding - Along(last->Size())));
  first->SetAsLast();
  elements.ToLeft();
  elementsRectTransforms.ToLeft();
  OnElementIndexChanged(elements[elements.Length() - 1]);
}

}  // namespace slots
