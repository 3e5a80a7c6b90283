/*
 * Moves the film's frame between its place in the message and a darkened stage over the page.
 * Animate flips the direction and starts the motion; on the way back the frame changes its parent
 * only when the motion ends. Hide breaks off the motion and puts everything back at once, as it
 * also does when the display changes.
 */
#include "features/inbox/InboxVideoUIAnimator.h"

#include "engine/device/Display.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Action.h"

namespace features::inbox {
namespace {
const Component::Known<InboxVideoUIAnimator> known;
const Action::Known animate("Animate", &InboxVideoUIAnimator::Animate);
constexpr float margin = 24;
}  // namespace

void InboxVideoUIAnimator::OnCreate() {
  // The parent at creation is remembered as the place to return to, so the frame must still be in
  // it here.
  home = film->Host()->Parent();
  Place();
  Display::Shared().Changed.Subscribe(this, &InboxVideoUIAnimator::Hide);
}

void InboxVideoUIAnimator::Animate() {
  // A tap during the motion is ignored; the flag falls when the motion completes or Hide is
  // called.
  if (std::exchange(isMoving, true)) return;
  isAtTarget = !isAtTarget;
  Object *frame = film->Host(), *page = stage->Host();
  page->SetActive(true);
  // The home's centre is converted to page coordinates, so the flight starts or ends exactly over
  // the frame's place.
  Vec2 place = page->ToLocal(home->WorldCenter()), size = home->Size();
  if (isAtTarget) {
    frame->SetParent(page);
    frame->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    frame->SetRectSize(size);
    frame->SetPosition(place);
    place = {0, 0};
    // The margin counts on both sides: a page of 1000 by 600 leaves 952 by 552 for the film.
    size = page->Size() - Vec2{2 * margin, 2 * margin};
  } else {
    film->FullScreenSubButton();
  }
  FadeTo(stage, isAtTarget ? 0.94f : 0, animationDuration);
  SizeTo(frame, size, animationDuration).SetEase(Ease::InOutQuad);
  MoveTo(frame, place, animationDuration).SetEase(Ease::InOutQuad).OnComplete([this] {
    isMoving = false;
    if (!isAtTarget) Place();
  });
}

void InboxVideoUIAnimator::Hide() {
  // The motion has to stop first, or it would go on moving a frame that is already back home.
  KillTweens(film->Host());
  isAtTarget = isMoving = false;
  Place();
}

void InboxVideoUIAnimator::Place() {
  Object* frame = film->Host();
  if (frame->Parent() != home) {
    frame->SetParent(home);
    // Anchors at opposite corners with zero size make the frame fill its home again.
    frame->SetAnchors({0, 0}, {1, 1});
    frame->SetPosition({0, 0});
    frame->SetRectSize({0, 0});
  }
  stage->SetAlpha(0);
  stage->Host()->SetActive(false);
}

}  // namespace features::inbox
