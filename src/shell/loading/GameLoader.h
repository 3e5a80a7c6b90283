#pragma once
#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "shell/loading/IGameLoader.h"

namespace shell {

// A game's own look of the loading screen; stands below the loader.
class ICustomSkinSwapper {
 public:
  virtual ~ICustomSkinSwapper() = default;
  virtual void ShowPreloader(const GameLoaderData& loaderData) = 0;  // and sets up its way back
  virtual bool IsCustomProgressBar() const = 0;                      // it shows the progress itself
  virtual void ChangeProgressBar(float value) = 0;
};

// Covers the screen while a page gets ready. The code that shows it also reports the progress, and hides it.
class GameLoader : public Manager, public IGameLoader {
 public:
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;
  void Deactivate() override;  // once the player has answered whether he wants to leave
  void ChangeProgress(float part) override;
  void HideIn(float seconds) override;
  void ChangeProgress(int percent);

  bool BackToLobbyPopupShowed = false;
  Event<bool> ActuallyChanged;  // only when it really did

  void OnCreate() override;

 private:
  void Begin();
  void Show();
  static void ShowMoving(CanvasGroup* group, bool on);
  void HideMotion();
  Routine Close();
  void SetActiveState(bool on);
  bool SkinShowsProgress() const { return customSkinSwapper && customSkinSwapper->IsCustomProgressBar(); }

  float fadeTime = field("fadeTime", 0.25f);
  Ref<CanvasGroup> canvas = field("canvas");
  Ref<Canvas> disabledCanvas = field("disabledCanvas");
  Ref<CanvasGroup> dotsCanvasGroup = field("dotsCanvasGroup");
  Ref<CanvasGroup> statusCanvasGroup = field("statusCanvasGroup");
  Ref<Text> statusText = field("statusText");
  Ref<Object> preloaderHolder = field("preloaderHolder");
  Ref<Slider> slider = field("slider");
  float fillDuration = field("fillDuration", 2.0f);

  bool isActive = false, showPercents = false;
  Ref<ICustomSkinSwapper> customSkinSwapper;
  Tween filling, hiding;
  Routine closing;
};

// One more picture behind the loading screen.
class GameLoaderHelper : public Component {
 public:
  void UpdateAdditionalBackStatus(bool isActive) {
    if (additionalBackImage) additionalBackImage->SetAlpha(isActive ? 1 : 0);
  }

 private:
  Ref<Image> additionalBackImage = field("additionalBackImage");
};

}  // namespace shell
