#include "shell/carousel/SnapCarousel.h"

#include "engine/base/Lists.h"
#include "engine/ui/CanvasGroup.h"

namespace shell {
namespace {
const Component::Known<SnapCarousel> known;

constexpr float slideTime = 0.35f;
constexpr float throwTime = 0.15f;  // how far ahead a swipe reaches
constexpr float edgeResistance = 0.3f;
constexpr float shortestFlick = 30;  // of the screen's 720
constexpr double longestFlick = 0.3;
}  // namespace

void SnapCarousel::Init() {
  // Who stands in front is the last child: the cards keep the order in which they came.
  auto panels = GetAllBelow<ICarouselPage>(Inactive::Include);
  SortBy(panels, [this](const ICarouselPage* panel) { return static_cast<unsigned>(GetPageIndex(panel)); });
  Arrange(std::move(panels), 0, 0);
}

void SnapCarousel::Arrange(std::vector<ICarouselPage*> cards, int chosen, float from) {
  place = from;
  Take(std::move(cards), chosen);
  Place();
}

Object* SnapCarousel::CardAt(int index) const {
  auto* card = dynamic_cast<Component*>(pages[index].Get());
  return card ? card->Host() : nullptr;
}

int SnapCarousel::Beside(int way) const {
  int next = PagesCarousel::Beside(way), amount = PageAmount();
  return next == currentPageIndex && endless && amount > 1 ? (currentPageIndex + way + amount) % amount : next;
}

float SnapCarousel::Offset(int index) const {
  float offset = static_cast<float>(index) - place, all = static_cast<float>(PageAmount());
  return endless && all > 2 ? offset - all * std::round(offset / all) : offset;
}

void SnapCarousel::ActivatePage() {
  PagesCarousel::ActivatePage();
  slide.Kill();
  slide = TweenValue(this, place, place + Offset(currentPageIndex), slideTime, [this](float now) {
    place = now;
    Place();
  });
  slide.SetEase(Ease::OutCubic);
}

// The nearest in front.
void SnapCarousel::Place() {
  std::vector<std::pair<float, Object*>> order;
  for (int i = 0; i < PageAmount(); ++i) {
    Object* card = CardAt(i);
    if (!card) continue;
    float offset = Offset(i), away = std::abs(offset);
    card->SetPosition({offset * distance, card->Rect().position.y});
    card->SetScale(std::max(smallest, 1 - smaller * std::min(away, 3.0f)));
    if (auto* group = card->Get<CanvasGroup>()) group->SetAlpha(std::max(0.0f, 1 - fainter * away));
    order.emplace_back(-away, card);
  }
  SortBy(order, &std::pair<float, Object*>::first);
  for (auto [away, card] : order) card->SetAsLast();
}

void SnapCarousel::OnLateFrame() {
  dragSpeed *= dragging ? 0.8f : 0;  // a finger that rests throws nothing
}

void SnapCarousel::OnBeginDrag(PointerEvent&) {
  slide.Kill();
  dragging = true;
  dragPlace = place;
  chosen = place + Offset(currentPageIndex);
  dragStart = Time().real;
}

void SnapCarousel::OnDrag(PointerEvent& event) {
  float before = place, last = static_cast<float>(PageAmount() - 1);
  place = dragPlace - (event.place.x - event.pressPlace.x) / distance;
  if (!endless)
    place = place < 0 ? place * edgeResistance : place > last ? last + (place - last) * edgeResistance : place;
  if (Time().delta > 0) dragSpeed = std::lerp(dragSpeed, (place - before) / Time().delta, 0.5f);
  Place();
}

void SnapCarousel::OnEndDrag(PointerEvent& event) {
  dragging = false;
  const int amount = PageAmount();
  if (!amount) return;
  const float ahead = std::clamp(dragSpeed * throwTime, -1.0f, 1.0f), way = event.pressPlace.x - event.place.x;
  int target = static_cast<int>(std::lround(place + ahead));
  if (oneByOne) {
    const int from = static_cast<int>(std::lround(chosen)), nearest = static_cast<int>(std::lround(place));
    const bool isFlick = Time().real - dragStart <= longestFlick && std::abs(way) >= shortestFlick;
    if (isFlick) target = from + (way > 0 ? 1 : -1);
    else target = nearest == from ? std::clamp(target, from - 1, from + 1) : nearest;
  }
  Show(endless ? (target % amount + amount) % amount : target, "swipe");
}

void SnapCarousel::OnPointerClick(PointerEvent& event) {
  for (int i = 0; i < PageAmount(); ++i)
    if (Object* card = CardAt(i);
        card && i != currentPageIndex && card->LocalArea().Contains(card->ToLocal(event.place)))
      return GoToPage(i);
}

}  // namespace shell
