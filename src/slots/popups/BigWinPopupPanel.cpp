#include "slots/popups/BigWinPopupPanel.h"

#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "slots/popups/BigWinPopup.h"

namespace slots {
namespace {

const Component::Known<BigWinPopupPanelSuperWin> super;
const Component::Known<BigWinPopupPanelMegaWin> mega;
const Component::Known<BigWinPopupPanelUltraWin> ultra;
const Component::Known<BigWinPopupPanelSuperUltraWin> superUltra;
const Component::Known<BigWinPopupPipes> pipesKnown;

constexpr float lightFade = 0.11f, lightDelay = 0.055f;

// Replaces a fade that still runs, as the panel may be shown again meanwhile.
Tween Fade(CanvasGroup* group, float alpha, float duration, float delay = 0) {
  if (!group) return {};
  return FadeAnew(group, alpha, duration).SetDelay(delay);
}
Tween Scale(CanvasGroup* group, float scale, float duration, float delay = 0) {
  if (!group) return {};
  KillTweens(group->Host());
  return ScaleTo(group->Host(), scale, duration).SetDelay(delay);
}
void Enable(Image* image, bool on) {
  if (image) image->SetEnabled(on);
}

}  // namespace

// ---- any panel

void BigWinPopupPanel::OnStart() { HideAnimation(nullptr, 0, {}); }

void BigWinPopupPanel::Follow(BigWinPopup* popup, bool on) {
  if (!popup) return;
  bigWinPopup = popup;
  if (on) popup->SkipClicked.Subscribe(this, &BigWinPopupPanel::OnPopupSkipClicked);
  else popup->SkipClicked.Unsubscribe(this, &BigWinPopupPanel::OnPopupSkipClicked);
}

void BigWinPopupPanel::ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  Follow(popup, true);
  IsActive = true;
  Fade(panelCanvasGroup, 1, duration).OnComplete(std::move(callback));
}

void BigWinPopupPanel::HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  Follow(popup, false);
  Fade(panelCanvasGroup, 0, duration).OnComplete(std::move(callback));
  IsActive = false;
}

void BigWinPopupPanel::OnPopupSkipClicked() {
  Follow(bigWinPopup, false);
  bigWinPopup = nullptr;
}

// ---- the title with all its parts

Curve BigWinPopupPanelSuperWin::ReadCurve(std::string_view key) {
  Json given = raw(key);
  return given.IsNull() ? Curve(Ease::InOutQuad) : ReadValue<Curve>(given);
}

void BigWinPopupPanelSuperWin::OnStart() {
  if (counterRect) {
    counterCanvasGroup = counterRect->Get<CanvasGroup>();
    counterStartPosition = counterRect->Rect().position;
  }
  AddToShake(Host());
  AddToShake(counterRect);
  BigWinPopupPanel::OnStart();
}

void BigWinPopupPanelSuperWin::AddToShake(Object* rect) {
  if (rect && std::find(shakeRectTransforms.begin(), shakeRectTransforms.end(), Ref(rect)) == shakeRectTransforms.end())
    shakeRectTransforms.push_back(rect);
}

void BigWinPopupPanelSuperWin::ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  BigWinPopupPanel::ShowAnimation(popup, duration, {});
  isSkipped = false;
  if (counterBackground && !counterSprite.empty()) counterBackground->SetPictureName(counterSprite);
  if (counterText && !counterFont.empty()) counterText->SetStyle(counterFont);
  Fade(counterCanvasGroup, 1, durationShowCounter, delayCounter);
  Scale(counterCanvasGroup, 1, durationShowCounter, delayCounter);
  Shake({});
  ShowParticles();
  ShowText();
  ShowFrames(std::move(callback));
}

void BigWinPopupPanelSuperWin::ShowText() {
  bool isRu = Localization::Instance().LanguageCode() == "ru";
  for (Tween& tween : lightTweens) tween.Kill();
  lightTweens.clear();
  Enable(stickerRu, isRu);
  Enable(stickerEn, !isRu);
  Enable(stickerLightsRu, isRu);
  Enable(stickerLightsEn, !isRu);
  Blink(isRu ? stickerLightsRu : stickerLightsEn, lightDelay, lightDelay);
  if (!textCanvasGroup) return;
  textCanvasGroup->Host()->SetScale(scaleTextStart);
  textCanvasGroup->SetAlpha(0);
  Scale(textCanvasGroup, scaleTextEnd, durationTextShowScale).SetEase(curveText);
  Fade(textCanvasGroup, 1, durationTextShowFade);
}

void BigWinPopupPanelSuperWin::Blink(Image* light, float delay, float nextDelay) {
  if (!light) return;
  Sequence blink(light);
  blink.Append(FadeTo(light, 0, lightFade))
      .AppendInterval(nextDelay)
      .Append(FadeTo(light, 1, lightFade))
      .AppendInterval(nextDelay);
  blink.SetDelay(delay).SetLoops(-1);
  lightTweens.push_back(blink);
}

void BigWinPopupPanelSuperWin::ShowWithFrames(CanvasGroup* group, std::function<void()> callback) {
  if (!group) return;
  group->Host()->SetScale(0);
  group->SetAlpha(0);
  Scale(group, 1, durationFrameShowScale, delayFrameShow).SetEase(curveFrame);
  Fade(group, 1, durationFrameShowFade, delayFrameShow).OnComplete(std::move(callback));
}

void BigWinPopupPanelSuperWin::ShowFrames(std::function<void()> callback) {
  Blink(frameLights, 0, lightDelay);
  for (size_t i = 0; i < frames.size(); ++i) ShowWithFrames(frames[i], i + 1 == frames.size() ? callback : nullptr);
  if (!skeletonGraphic) return;
  skeletonGraphic->SetAlpha(0);
  Fade(skeletonGraphic, 1, durationFrameShowFade);
}

void BigWinPopupPanelSuperWin::HideWithFrames(CanvasGroup* group, std::function<void()> callback) {
  if (!group) return;
  Fade(group, 0, durationFrameHide);
  Scale(group, scaleFrameHide, durationFrameHide).OnComplete(std::move(callback));
}

void BigWinPopupPanelSuperWin::HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  BigWinPopupPanel::HideAnimation(popup, duration, callback);
  HideOwnParts(std::move(callback));
}

void BigWinPopupPanelSuperWin::HideOwnParts(std::function<void()> callback) {
  for (Tween& tween : lightTweens) tween.Kill();
  lightTweens.clear();
  if (hideCounter) {
    Fade(counterCanvasGroup, 0, durationHideCounter);
    Scale(counterCanvasGroup, scaleHideCounter, durationHideCounter);
  }
  Scale(textCanvasGroup, scaleTextHide, durationTextHide);
  Fade(textCanvasGroup, 0, durationTextHide);
  Fade(skeletonGraphic, 0, durationFrameHide);
  for (size_t i = 0; i < frames.size(); ++i) HideWithFrames(frames[i], i + 1 == frames.size() ? callback : nullptr);
  HideParticles();
}

Routine BigWinPopupPanelSuperWin::CoShowParticles() {
  co_await Seconds(fxDelay);
  SetParticles(true);
}

void BigWinPopupPanelSuperWin::SetParticles(bool on) {
  for (CanvasGroup* group : fxCanvasGroups)
    if (group) group->SetAlpha(on ? 1 : 0);
  for (Particles* one : partSystems)
    if (one) {
      if (on) one->Play();
      else one->Stop();
    }
}

void BigWinPopupPanelSuperWin::HideParticles() {
  particleDelay.Stop();
  SetParticles(false);
}

// ---- the shake

void BigWinPopupPanelSuperWin::Shake(std::function<void()> callback) {
  for (Tween& tween : std::exchange(shakeTweens, {}))
    tween.OnComplete({}).Kill(true);  // this puts the object back in its place
  for (Object* rect : shakeRectTransforms) {
    if (!rect) continue;
    Tween shake = ShakePosition(rect, durationShake, {strengthShake, strengthShake}, vibratoShake).SetDelay(delayShake);
    shake.OnComplete([this, rect = Ref(rect), callback] { OnShaken(rect, callback); });
    shakeTweens.push_back(shake);
  }
}

void BigWinPopupPanelSuperWin::OnShaken(Object* rect, std::function<void()> callback) {
  auto settle = [this, callback = std::move(callback)] {
    if (callback) callback();
    isSkipped = false;
  };
  if (isSkipped) {
    if (counterRect) counterRect->SetPosition(counterStartPosition);
    return settle();
  }
  if (rect && rect == counterRect.Get())
    MoveTo(counterRect, counterStartPosition, 0.1f).SetEase(Ease::OutSine).OnComplete(settle);
}

void BigWinPopupPanelSuperWin::OnPopupSkipClicked() {
  BigWinPopupPanel::OnPopupSkipClicked();
  isSkipped = true;
  for (Tween& tween : std::exchange(shakeTweens, {})) tween.Kill(true);
}

// ---- mega

void BigWinPopupPanelMegaWin::ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  BigWinPopupPanelSuperWin::ShowAnimation(popup, duration, std::move(callback));
  ShowWithFrames(frameCoinsCanvasGroup);
}

void BigWinPopupPanelMegaWin::HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  BigWinPopupPanelSuperWin::HideAnimation(popup, duration, std::move(callback));
  HideWithFrames(frameCoinsCanvasGroup);
}

// ---- epic

void BigWinPopupPanelUltraWin::ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  BigWinPopupPanelSuperWin::ShowAnimation(popup, duration, std::move(callback));
  if (!gemsCounterCanvasGroup) return;
  Object* gems = gemsCounterCanvasGroup->Host();
  Scale(gemsCounterCanvasGroup, 1, durationFrameHide);
  if (counterRect) gems->SetWorldPosition(counterRect->WorldPosition());
  Fade(gemsCounterCanvasGroup, 1, 0, delayShowGems);
  if (anchorGems) MoveWorldTo(gems, anchorGems->WorldPosition(), durationFrameShowScale).SetDelay(delayFrameShow);
}

void BigWinPopupPanelUltraWin::HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  BigWinPopupPanelSuperWin::HideAnimation(popup, duration, std::move(callback));
  HideWithFrames(gemsCounterCanvasGroup);
}

// ---- ultra epic

void BigWinPopupPanelSuperUltraWin::OnStart() {
  BigWinPopupPanelUltraWin::OnStart();
  for (BigWinPopupPipes* one : pipes)
    if (epicWinPanel && one) epicWinPanel->AddToShake(one->Pipes());
}

void BigWinPopupPanelSuperUltraWin::ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  if (panelCanvasGroup) {
    KillTweens(panelCanvasGroup);
    panelCanvasGroup->SetAlpha(1);
  }
  if (epicWinPanel && !epicWinPanel->IsActive) epicWinPanel->ShowAnimation(popup, duration, std::move(callback));
  ShowText();
  ShowParticles();
  for (BigWinPopupPipes* one : pipes)
    one->Show(durationShowPipes, delayShowPipes, pipesMoveCurve, pipesFadeCurve, pipesScaleCurve);
  if (epicWinPanel)
    epicWinPanel->Shake([this] {
      for (BigWinPopupPipes* one : pipes) one->SetToFinalPosition();
    });
}

void BigWinPopupPanelSuperUltraWin::HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) {
  BigWinPopupPanelUltraWin::HideAnimation(popup, duration, callback);
  if (epicWinPanel && epicWinPanel->IsActive) epicWinPanel->HideAnimation(popup, duration, std::move(callback));
  for (BigWinPopupPipes* one : pipes) one->Hide();
}

// ---- its pipes

void BigWinPopupPipes::OnStart() {
  pipesCanvasGroup = Get<CanvasGroup>();
  if (pipes)
    for (auto* one : pipes->GetAll<TweenAnimation>()) tweeners.push_back(one);
  Hide();
}

void BigWinPopupPipes::Show(float duration, float delay, const Curve& moveCurve, const Curve& fadeCurve,
                            const Curve& scaleCurve) {
  if (!pipes || !start || !end) return;
  KillTweens(pipes);
  pipes->SetPosition(start->Rect().position);
  SetCanvasGroupActive(true);
  Fade(pipesCanvasGroup, 1, duration, delay).SetEase(fadeCurve);
  MoveTo(pipes, end->Rect().position, duration).SetDelay(delay).SetEase(moveCurve).OnComplete([this] {
    SetActiveTweenAnimations(true);
  });
  ScaleTo(pipes, 1, duration).SetDelay(delay).SetEase(scaleCurve);
}

void BigWinPopupPipes::Hide() {
  SetCanvasGroupActive(false);
  SetActiveTweenAnimations(false);
}

void BigWinPopupPipes::SetToFinalPosition() {
  if (pipes && end) pipes->SetPosition(end->Rect().position);
}

void BigWinPopupPipes::SetCanvasGroupActive(bool active) {
  if (!pipesCanvasGroup) return;
  KillTweens(pipesCanvasGroup);
  pipesCanvasGroup->SetAlpha(active ? 1 : 0);
}

void BigWinPopupPipes::SetActiveTweenAnimations(bool active) {
  for (TweenAnimation* one : tweeners)
    if (active) one->Play(tweenId);
    else one->StopAll();
}

}  // namespace slots
