#include "games/jossamir/Window.h"

#include "engine/base/Random.h"

namespace games::jossamir {
namespace {
const Component::Known<JossamirMiniWheel> wheel;
const Component::Known<JossamirSash> sash;
}  // namespace

Routine JossamirMiniWheel::CoTurn(int colour, Shine call) {
  Settle();
  shine = std::move(call);
  float pane = static_cast<float>(std::ranges::find(panes, colour) - panes.begin());
  float from = disc->Rect().rotation, to = step * (pane + Random::Shared().Range(-0.4f, 0.4f));
  to -= 360 * (std::ceil((to - from) / 360) + static_cast<float>(spinCount));
  lastClick = std::floor(from / clickStep);
  co_await Seconds(delayBeforeSpin);
  Curve ease = Random::Shared().Pick(spinCurves, Curve(Ease::OutCubic));
  RotateTo(disc, to, duration).SetEase(ease).OnStep([this] { Follow(); });
  co_await Seconds(duration);  // a tap may end it
  KillTweens(disc);
  disc->SetRotation(to);
  Follow();
  disc->SetRotation(std::fmod(to, 360.0f));
  shine = nullptr;
  View()->PlaySound("Wheel_Last");
}

void JossamirMiniWheel::Rest() {
  StopRoutines();
  Settle();
}

void JossamirMiniWheel::Settle() {
  KillTweens(disc);
  shine = nullptr;
  shown = none;
  Light(none);
}

void JossamirMiniWheel::Follow() {
  float turned = disc->Rect().rotation;
  if (float now = std::floor(turned / clickStep); std::exchange(lastClick, now) != now) View()->PlaySound("Clicks");
  int pane = static_cast<int>(std::lround(turned / step)) % 4;
  if (pane < 0) pane += 4;
  if (std::exchange(shown, pane) == pane) return;
  int colour = panes[pane];
  Light(pane);
  View()->PlaySound(std::string("Color_") + colourNames[colour]);
  if (shine) shine(colour);
}

void JossamirMiniWheel::Light(int pane) {
  for (size_t i = 0; i < additionalImages.size(); ++i) {
    Ref one = additionalImages[i];
    KillTweens(one);
    if (bool isLit = static_cast<int>(i) == pane; isLit || one->GetAlpha() > 0)
      FadeTo(one, isLit ? additiveAlphaValue : 0, 0.3f);
  }
}

void JossamirSash::Show(const Kind& kind, const std::string& value) {
  picture->SetEnabled(!kind.picture.empty());
  if (!kind.picture.empty()) picture->SetPictureName(kind.picture);
  if (value.empty()) text->SetTerm(kind.text);
  else text->SetText(value);
}

void JossamirSash::Stand(float above, float cell, bool lies) {  // on an upright phone the reel lies above the others
  auto at = [&](float up) { return lies ? Vec2{-up * cell, 0} : Vec2{0, up * cell}; };
  Host()->SetPosition(at(above));
  frame->SetRotation(lies ? 90 : 0);
  picture->Host()->SetPosition(at(1));
  text->Host()->SetPosition(at(-1));
}

}  // namespace games::jossamir
