/*
 * Keeps an element clear of the screen's insets, either by a tween that shifts it or by changing
 * its offsets at once. OnStart stores the original geometry, and each later pass starts from that,
 * so repeated changes of orientation do not add up. A routine waits for the SafeAreaHelper, whose
 * event then calls for a new pass.
 */
#include "shell/spare/SafeAreaPositioner.h"

#include "core/ControllersManager.h"
#include "engine/motion/Tween.h"

namespace shell {
namespace {
const Component::Known<SafeAreaPositioner> positioner;
}  // namespace

void SafeAreaPositioner::OnStart() {
  elementCurrPos = Host()->Rect().position;
  currLeftOffSet = Host()->OffsetMin();
  currRightOffSet = Host()->OffsetMax();
  FindHelper();
  ChangeScreenOrientation();
}

void SafeAreaPositioner::OnEnable() {
  // Catches up with a change that came while the element was off. Offsets that differ show that
  // OnStart has already stored them, so the search is taken up again here.
  if (safeAreaHelper) ChangeScreenOrientation();
  else if (currRightOffSet != currLeftOffSet) FindHelper();  // it was switched off while it searched
}

Routine SafeAreaPositioner::FindHelper() {
  while (!(safeAreaHelper = GetController<SafeAreaHelper>())) co_await NextFrame();
  safeAreaHelper->ChangScreenOrientation.Subscribe(this, &SafeAreaPositioner::ChangeScreenOrientation);
}

void SafeAreaPositioner::ChangeScreenOrientation() {
  if (useStretchAnimation) return Stretch();
  float inset = !xShouldMove ? 0 : needRightMove ? SafeAreaInfo::CanvasRight : SafeAreaInfo::CanvasLeft;
  // An inset above the threshold counts by half: 80 shifts the element by 40.
  float shift = inset > xOffsetThreshold ? inset / 2 : inset;
  // An earlier move still under way would pull against the new one.
  KillTweens(Host());
  MoveTo(Host(), elementCurrPos + Vec2{needRightMove ? -shift : shift, 0}, animTime);
}

void SafeAreaPositioner::Stretch() {
  auto half = [](float inset) { return inset < 0.1f ? 0 : inset / 2; };
  float left = half(SafeAreaInfo::CanvasLeft), right = half(SafeAreaInfo::CanvasRight);
  // The override is a lower bound, and applies only where there is an inset: with 80, an inset of
  // 100 gives 80 instead of 50, one of 200 gives 100.
  if (useOverrideLeftOffset && left > 0) left = std::max(left, overrideLeftOffsetValue);
  // Both edges go inwards, hence plus on the left and minus on the right.
  Host()->SetOffsets(currLeftOffSet + Vec2{useLeftStretch ? left : 0, 0},
                     currRightOffSet - Vec2{useRightStretch ? right : 0, 0});
}

}  // namespace shell
