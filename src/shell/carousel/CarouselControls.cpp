/*
 * Ties arrow buttons, indicator dots and the swipe to a PagesCarousel. Taps and swipes call its
 * step methods, and its PageChanges event comes back to refresh arrows and dots and to slide the
 * panels in. The controls don't know each other; the carousel's page index is what keeps them in
 * step. Buttons and dots look for the carousel among their parents, the swipe on its own object.
 */
#include "shell/carousel/CarouselControls.h"

#include "engine/ui/CanvasGroup.h"
#include "shell/carousel/PagesCarousel.h"

namespace shell {
namespace {
const Component::Known<NavCarouselButton> button;
const Component::Known<NavCarouselIndicators> indicators;
const Component::Known<NavIndicator> indicator;
const Component::Known<CarouselSwipe> swipe;

constexpr float slideTime = 0.25f;
constexpr float edgeResistance = 0.25f;  // where there is nothing to turn to
}  // namespace

void NavCarouselButton::OnStart() {
  carousel = GetInParents<PagesCarousel>();
  if (!carousel) return;
  carousel->PageChanges.Subscribe(this, &NavCarouselButton::OnPageChanged);
  // The event tells only of later changes, so the first state is set by hand.
  OnPageChanged(carousel->CurrentPageIndex());
}

void NavCarouselButton::OnPageChanged(int index) {
  // Arrows ask the carousel whether a step is possible; the other types count as leading somewhere
  // from the second panel on.
  bool leads = buttonType == NavCarouselButtonType::NextButton   ? carousel->CanStep(1)
               : buttonType == NavCarouselButtonType::PrevButton ? carousel->CanStep(-1)
                                                                 : index > 0;
  auto* group = Get<CanvasGroup>();
  // With stayVisible a button that leads nowhere is left as it is, neither faded nor switched off.
  if (!group || (stayVisible && !leads)) return;
  group->SetAlpha(leads ? 1 : 0);
  group->SetInteractable(leads);
}

void NavCarouselButton::OnClick() {
  // Needs no carousel, so it is handled before the check for one.
  if (buttonType == NavCarouselButtonType::GoToGlobalPageButton) return OpenPage(globalPageId);
  if (!carousel) return;
  if (buttonType == NavCarouselButtonType::GoToPageButton) return carousel->GoToPage(pageId);
  if (buttonType == NavCarouselButtonType::NextButton) carousel->NextPage();
  else carousel->PrevPage();
}

void NavCarouselIndicators::OnStart() {
  auto* carousel = GetInParents<PagesCarousel>();
  if (!carousel) return;
  carousel->PageChanges.Subscribe(this, &NavCarouselIndicators::OnPageChanged);
  OnPageChanged(carousel->CurrentPageIndex());
}

void NavCarouselIndicators::Fill(int amount) {
  // Dots are taken from the end, because each remaining dot's tap handler holds its own index:
  // going from 5 to 3 removes 4, then 3.
  for (; std::ssize(indicators) > amount; indicators.pop_back())
    if (auto* dot = dynamic_cast<Component*>(indicators.back().Get())) dot->Host()->Destroy();
  while (std::ssize(indicators) < amount) {
    auto* dot = indicator.Build<IActivatable>(Host());
    auto* button = dynamic_cast<Component*>(dot) ? dynamic_cast<Component*>(dot)->Get<Button>() : nullptr;
    // The index is captured before the dot joins the list, so the size is its number: the third
    // dot gets 2.
    if (button)
      button->Clicked.Subscribe(this, [this, panel = static_cast<int>(indicators.size())] {
        if (auto* carousel = GetInParents<PagesCarousel>()) carousel->GoToPage(panel);
      });
    indicators.push_back(dot);
  }
}

void NavCarouselIndicators::OnPageChanged(int index) {
  auto* carousel = GetInParents<PagesCarousel>();
  // The amount is read anew at each change, so the dots follow a carousel whose panels have
  // changed.
  if (carousel) Fill(carousel->PageAmount());
  for (int i = 0; const auto& dot : indicators) {
    int panel = i++;
    if (!dot) continue;
    if (panel == index) dot->Activate({});
    else dot->Deactivate();
    // An excluded panel keeps its dot, only hidden, so that dot numbers still match panel numbers.
    if (auto* component = dynamic_cast<Component*>(dot.Get()))
      component->Host()->SetActive(!carousel || !carousel->IsExcluded(panel));
  }
}

void NavIndicator::Show(bool on) {
  isActive = on;
  if (defaulImage) defaulImage->SetActive(!on);
  if (activeImage) activeImage->SetActive(on);
  ActiveStateChanged.Raise(on);
}

// ---- under the finger

void CarouselSwipe::OnStart() {
  carousel = Get<PagesCarousel>();
  if (!carousel) return;
  shown = carousel->CurrentPageIndex();
  carousel->PageChanges.Subscribe(this, &CarouselSwipe::OnPageChanged);
}

void CarouselSwipe::OnDrag(PointerEvent& event) {
  if (!panels || !carousel) return;
  // A slide still running would pull the panels away from the finger.
  slide.Kill();
  float way = event.place.x - event.pressPlace.x;
  // A drag to the left is negative and asks for the next page. Where no step is possible, the
  // panels follow at a quarter: 80 to the right moves them 20.
  bool leads = carousel->CanStep(way < 0 ? 1 : -1);
  panels->Host()->SetPosition({leads ? way : way * edgeResistance, panels->Host()->Rect().position.y});
}

void CarouselSwipe::OnEndDrag(PointerEvent& event) {
  if (!panels || !carousel) return;
  float way = event.place.x - event.pressPlace.x;
  // NextPage and PrevPage reach OnPageChanged through the event, which updates `shown` and starts
  // the slide. If `shown` is the same afterwards, no page was turned, and the panels slide back
  // from where the finger left them. This needs the event to be raised within the call.
  int before = shown;
  if (way < -turnDistance) carousel->NextPage();
  if (way > turnDistance) carousel->PrevPage();
  if (shown == before) SlideIn(panels->Host()->Rect().position.x);
}

void CarouselSwipe::OnPageChanged(int index) {
  int before = std::exchange(shown, index);
  if (index == before || !panels) return;
  // A later page comes in from the right, an earlier one from the left.
  SlideIn(index > before ? slideDistance : -slideDistance);
  panels->SetAlpha(0);
  fade.Kill();
  fade = FadeTo(panels, 1, slideTime);
}

// The resting place is x = 0; y is kept. Killing the old slide first leaves one tween to move the
// panels.
void CarouselSwipe::SlideIn(float from) {
  Object* moved = panels->Host();
  slide.Kill();
  moved->SetPosition({from, moved->Rect().position.y});
  slide = MoveXTo(moved, 0, slideTime);
  slide.SetEase(Ease::OutCubic);
}

}  // namespace shell
