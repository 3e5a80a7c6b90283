#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"

namespace slots {

class BigWinPopup;

// The title of a big win. The popup shows and hides it; a tap on the popup cuts its motion short.
class BigWinPopupPanel : public Component {
 public:
  void OnStart() override;
  virtual void ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback);
  virtual void HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback);
  void DisablePanel(BigWinPopup* popup, float duration, std::function<void()> callback) {
    HideAnimation(popup, duration, std::move(callback));
  }
  virtual void OnPopupSkipClicked();

  bool IsActive = false;

 protected:
  void Follow(BigWinPopup* popup, bool on);
  Ref<CanvasGroup> panelCanvasGroup = field("panelCanvasGroup");
  Ref<BigWinPopup> bigWinPopup;
};

// A title text that drops in, shakes the counter, and lights up, with frames and particles around it.
class BigWinPopupPanelSuperWin : public BigWinPopupPanel {
 public:
  void OnStart() override;
  void ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;
  void HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;
  void OnPopupSkipClicked() override;
  void AddToShake(Object* rect);
  void Shake(std::function<void()> callback);

 protected:
  void ShowParticles() { particleDelay = CoShowParticles(); }
  void HideParticles();
  // Something that grows and fades in with the frames, and leaves with them.
  void ShowWithFrames(CanvasGroup* group, std::function<void()> callback = {});
  void HideWithFrames(CanvasGroup* group, std::function<void()> callback = {});
  void HideOwnParts(std::function<void()> callback);
  void ShowText();

  Ref<Object> counterRect = field("counterRect");
  float delayFrameShow = field("delayFrameShow", 0.5f), durationFrameShowScale = field("durationFrameShowScale", 0.38f);
  float durationFrameHide = field("durationFrameHide", 0.3f), scaleFrameHide = field("scaleFrameHide", 0.0f);

 private:
  static Curve ReadCurve(std::string_view key);
  Routine CoShowParticles();
  void SetParticles(bool on);
  void ShowFrames(std::function<void()> callback);
  void Blink(Image* light, float delay, float nextDelay);
  void OnShaken(Object* rect, std::function<void()> callback);

  Ref<Text> counterText = field("counterText");
  Ref<Image> counterBackground = field("counterBackground");
  std::string counterSprite = field("counterSprite"), counterFont = field("counterFont");  // a picture, a text style
  float delayCounter = field("delayCounter", 0.5f), durationShowCounter = field("durationShowCounter", 0.38f);
  bool hideCounter = field("hideCounter", false);
  float scaleHideCounter = field("scaleHideCounter", 0.0f), durationHideCounter = field("durationHideCounter", 0.5f);

  Ref<CanvasGroup> textCanvasGroup = field("textCanvasGroup");
  Ref<Image> stickerRu = field("stickerRu"), stickerEn = field("stickerEn");
  Ref<Image> stickerLightsRu = field("stickerLightsRu"), stickerLightsEn = field("stickerLightsEn");
  float scaleTextStart = field("scaleTextStart", 20.0f), scaleTextEnd = field("scaleTextEnd", 1.0f);
  float durationTextShowScale = field("durationTextShowScale", 0.88f),
        durationTextShowFade = field("durationTextShowFade", 0.88f);
  Curve curveText = ReadCurve("curveText");
  float durationTextHide = field("durationTextHide", 0.3f), scaleTextHide = field("scaleTextHide", 0.5f);

  std::vector<Ref<CanvasGroup>> frames = field("frames");
  Ref<Image> frameLights = field("frameLights");
  Ref<CanvasGroup> skeletonGraphic = field("skeletonGraphic");
  float durationFrameShowFade = field("durationFrameShowFade", 0.38f);
  Curve curveFrame = ReadCurve("curveFrame");

  std::vector<Ref<Particles>> partSystems = field("partSystems");
  std::vector<Ref<CanvasGroup>> fxCanvasGroups = field("fxCanvasGroups");
  float fxDelay = field("fxDelay", 0.5f);
  float delayShake = field("delayShake", 0.5f), durationShake = field("durationShake", 0.38f),
        strengthShake = field("strengthShake", 40.0f);
  int vibratoShake = field("vibratoShake", 20);

  Ref<CanvasGroup> counterCanvasGroup;
  std::vector<Ref<Object>> shakeRectTransforms;
  Vec2 counterStartPosition;
  std::vector<Tween> shakeTweens, lightTweens;
  Routine particleDelay;
  bool isSkipped = false;
};

class BigWinPopupPanelMegaWin : public BigWinPopupPanelSuperWin {
 public:
  void ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;
  void HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;

 private:
  Ref<CanvasGroup> frameCoinsCanvasGroup = field("frameCoinsCanvasGroup");
};

// Gems fly from the counter to their place.
class BigWinPopupPanelUltraWin : public BigWinPopupPanelSuperWin {
 public:
  void ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;
  void HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;

 private:
  Ref<CanvasGroup> gemsCounterCanvasGroup = field("gemsCounterCanvasGroup");
  Ref<Object> anchorGems = field("anchorGems");
  float delayShowGems = field("delayShowGems", 0.3f);
};

// Horns that slide in from the sides, and go on moving there.
class BigWinPopupPipes : public Component {
 public:
  void OnStart() override;
  void Show(float duration, float delay, const Curve& moveCurve, const Curve& fadeCurve, const Curve& scaleCurve);
  void Hide();
  void SetToFinalPosition();
  void SetCanvasGroupActive(bool active);
  void SetActiveTweenAnimations(bool active);
  Object* Pipes() const { return pipes; }

 private:
  Ref<Object> pipes = field("pipes"), start = field("start"), end = field("end");
  std::string tweenId = field("tweenId", "play");
  Ref<CanvasGroup> pipesCanvasGroup;
  std::vector<Ref<TweenAnimation>> tweeners;
};

// Stands over the epic title, which stays.
class BigWinPopupPanelSuperUltraWin : public BigWinPopupPanelUltraWin {
 public:
  void OnStart() override;
  void ShowAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;
  void HideAnimation(BigWinPopup* popup, float duration, std::function<void()> callback) override;

 private:
  std::vector<Ref<BigWinPopupPipes>> pipes = field("pipes");
  float durationShowPipes = field("durationShowPipes", 0.28f), delayShowPipes = field("delayShowPipes", 0.3f);
  Curve pipesMoveCurve = field("pipesMoveCurve"), pipesFadeCurve = field("pipesFadeCurve"),
        pipesScaleCurve = field("pipesScaleCurve");
  Ref<BigWinPopupPanelUltraWin> epicWinPanel = field("epicWinPanel");
};

}  // namespace slots
