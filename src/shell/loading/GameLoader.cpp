#include "shell/loading/GameLoader.h"

#include "engine/ui/UIExtensions.h"
#include "shell/loading/NavigationButtonPreloader.h"

namespace shell {
namespace {
const Component::Known<GameLoader> known;
const Component::Known<GameLoaderHelper> helper;
}  // namespace

void GameLoader::OnCreate() {
  if (disabledCanvas) disabledCanvas->SetEnabled(false);
  HideMotion();
}

// Hidden, it would draw every frame anew.
void GameLoader::HideMotion() {
  for (CanvasGroup* group : {dotsCanvasGroup.Get(), statusCanvasGroup.Get()}) ShowMoving(group, false);
}

void GameLoader::ShowMoving(CanvasGroup* group, bool on) {
  if (group) group->Host()->SetActive(on);
}

void GameLoader::Activate(const Param& param) {
  hiding.Kill();
  closing.Stop();
  if (!isActive) Begin();
  if (const bool* percents = param.Find<bool>()) showPercents = *percents;
  else if (const auto* data = param.Get<GameLoaderData>()) {
    showPercents = data->IsRemote;
    customSkinSwapper = canvas ? canvas->GetBelow<ICustomSkinSwapper>() : nullptr;
    if (customSkinSwapper) customSkinSwapper->ShowPreloader(*data);
    else if (auto* back = GetBelow<NavigationButtonPreloader>()) back->SetupCancelButton(*data, false);
  }
  SetActiveState(true);
  Show();
}

void GameLoader::Begin() {
  filling.Kill();
  customSkinSwapper = nullptr;  // the last game's may still fade
  if (slider) {
    slider->SetNormalized(0);
    filling = TweenValue(slider, 0, 1, fillDuration, [this](float part) {
      slider->SetNormalized(part);
      if (SkinShowsProgress() && !showPercents) customSkinSwapper->ChangeProgressBar(part);
    });
    filling.SetEase(Ease::OutQuad);
  }
  if (preloaderHolder) preloaderHolder->SetActive(true);
  showPercents = BackToLobbyPopupShowed = false;
}

void GameLoader::Show() {
  SetActiveWithInteractable(canvas, true);
  bool standard = !SkinShowsProgress();
  ShowMoving(dotsCanvasGroup, standard && !showPercents);
  ShowMoving(statusCanvasGroup, standard && showPercents);
  if (statusText) statusText->SetText("");
  if (disabledCanvas) disabledCanvas->SetEnabled(true);
}

void GameLoader::SetActiveState(bool on) {
  bool changed = std::exchange(isActive, on) != on;
  ActiveStateChanged.Raise(on);
  if (changed) ActuallyChanged.Raise(on);
}

void GameLoader::ChangeProgress(float part) {
  if (SkinShowsProgress()) return customSkinSwapper->ChangeProgressBar(part);
  ChangeProgress(static_cast<int>(std::nearbyint(part * 100)));
}

void GameLoader::ChangeProgress(int percent) {
  if (statusText) statusText->SetText(percent == 0 ? "" : std::to_string(percent) + "%");
}

void GameLoader::HideIn(float seconds) {
  hiding.Kill();
  hiding = CallLater(this, seconds, [this] { Deactivate(); });
}

void GameLoader::Deactivate() {
  hiding.Kill();
  filling.Kill();
  closing.Stop();
  closing = Close();
}

Routine GameLoader::Close() {
  while (BackToLobbyPopupShowed) co_await NextFrame();
  SetActiveState(false);
  if (SkinShowsProgress() && preloaderHolder) preloaderHolder->SetActive(false);
  for (float part = 0; part < 1 && canvas; canvas->SetAlpha(1 - part)) {
    co_await NextFrame();
    part = std::min(1.0f, part + Time().delta / std::max(fadeTime, 0.001f));
  }
  customSkinSwapper = nullptr;
  SetActiveWithInteractable(canvas, false);
  if (preloaderHolder) preloaderHolder->SetActive(true);
  if (disabledCanvas) disabledCanvas->SetEnabled(false);
  HideMotion();
}

}  // namespace shell
