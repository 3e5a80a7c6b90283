/*
 * Turns the scroll offset of the lobby into a page number, and a page number back into an offset.
 * Scroll events raise a page change when the content crosses a multiple of the view's width, while
 * GoToPage moves the content itself and names its page when the tween completes. The two share
 * prevContentLeft, which tells the direction of a movement, and pageTween, which silences the
 * crossing checks while it is alive.
 */
#include "lobby/grid/LobbyScrollController.h"

#include "lobby/grid/LobbyGamePanelController.h"
#include "lobby/interfaces/LobbyInterfaces.h"

namespace lobby {
namespace {
const Component::Known<LobbyScrollController> known;
const Component::Known<LobbyScrollSensitivity> sensitivity;
// Views no wider than this count as having no width, which keeps the divisions below away from
// zero.
constexpr float leastWidth = 0.0001f;
}  // namespace

void LobbyScrollController::OnCreate() {
  if (scroll) scroll->Changed.Subscribe(this, &LobbyScrollController::OnScrolled);
}

float LobbyScrollController::ContentLeft() const {
  // The content's x falls as the player scrolls to the right, so the sign is turned to make the
  // offset grow.
  return scroll && scroll->Content() ? -scroll->Content()->Rect().position.x : 0;
}
float LobbyScrollController::ViewWidth() const { return scroll ? scroll->Viewport()->Size().x : 0; }

int LobbyScrollController::CountPages() const {
  if (ViewWidth() <= leastWidth || !scroll->Content()) return 1;
  // A started page counts: content of 2500 in a view of 1000 gives ceil(2.5), so 3 pages.
  return std::max(1, static_cast<int>(std::ceil(scroll->Content()->Size().x / ViewWidth())));
}

Routine LobbyScrollController::FindFirstPage() {
  while (!grid || grid->ParentCount() == 0) co_await NextFrame();
  co_await NextFrame();
  float pages = ViewWidth() > leastWidth ? std::floor(ContentLeft() / ViewWidth()) : 0;
  prevContentLeft = ContentLeft();
  SetPage(std::clamp(static_cast<int>(pages), 0, CountPages() - 1));
}

void LobbyScrollController::SetPage(int index) {
  page = index;
  PageChanged.Raise(page);
}

void LobbyScrollController::OnScrolled(Vec2 place) {
  Scrolled.Raise(place);
  float left = ContentLeft(), width = ViewWidth();
  if (!pageTween.IsAlive()) {
    // With a width of 1000 and page 1, reaching 2000 leads to page 2 and falling to 999 leads back
    // to page 0. One event moves by one page at most.
    if (left > prevContentLeft && page < CountPages() - 1 && left >= width * static_cast<float>(page + 1))
      SetPage(page + 1);
    else if (left < prevContentLeft && page > 0 && left < width * static_cast<float>(page)) SetPage(page - 1);
  }
  prevContentLeft = left;
}

void LobbyScrollController::GoToPage(int index) {
  if (!scroll || !scroll->Content() || ViewWidth() <= leastWidth) return;
  index = std::clamp(index, 0, CountPages() - 1);
  scroll->StopMovement();
  pageTween.Kill();
  // Content of 2500 in a view of 1000 can scroll to 1500 only, so page 2 stops there and not at
  // 2000.
  float end = std::max(0.0f, scroll->Content()->Size().x - ViewWidth());  // the last page may be a part of one
  pageTween = MoveXTo(scroll->Content(), -std::min(ViewWidth() * static_cast<float>(index), end), 0.33f);
  pageTween.SetEase(Ease::OutCubic);
  pageTween.OnStep([this] {
    prevContentLeft = ContentLeft();
    if (scroll->IsDragging()) pageTween.Kill();  // a finger on the list has the last word
  });
  pageTween.OnComplete([this, index] { SetPage(index); });
}

void LobbyScrollController::SetScrollPosition(Object* target, std::function<void()> callback) {
  // Without a centring component the callback still runs, so a caller that waits for it can go on.
  if (centring) centring->CenterOnItem(target, std::move(callback));
  else if (callback) CallLater(this, 0, std::move(callback));
}

void LobbyScrollSensitivity::OnStart() {
  if (!scroll) return;
  scroll->movement = isWebGl || isWin ? ScrollView::Movement::Clamped : ScrollView::Movement::Elastic;
  scroll->scrollFactor = isWebGl ? scrollFactorWebGl : scrollFactor;
}

}  // namespace lobby
