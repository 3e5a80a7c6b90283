#pragma once
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace play {

// The button for automatic spins. It opens the list of their numbers. While they run, it shows how many are left, and a
// tap stops them (`AutomaticSpins`).
class ShowHidePanelButton : public Component, public IPointerDown {
 public:
  void OnCreate() override;
  void OnPointerDown(PointerEvent&) override { isStop = counter > 0; }

  void SetButtonInteractable(bool interactable);  // false closes the list; running spins can still be stopped
  void UpdateCounter(int value);
  void UpdateProgress(int spinsLeft, int startSpins);
  void HidePanel() { ShowPanel(false); }
  bool IsInteractable() const;
  bool IsOpen() const { return isPanelShown; }  // the list

 private:
  void OnClicked();
  void ShowPanel(bool show);
  void ShowCounter(bool counts);

  Ref<Text> counterField = field("counterField");
  Ref<CanvasGroup> counterCanvasGroup = field("counterCanvasGroup"), iconCanvasGroup = field("iconCanvasGroup");
  Ref<CanvasGroup> panel = field("panel");
  Ref<engine::Button> autoSpinButton = field("AutoSpinButton");
  Ref<engine::Button> missClickButton = field("missClickButton");  // covers the screen behind the open list
  Ref<Image> progressImage = field("progressImage");
  Ref<Object> arrowsRectTransform = field("arrowsRectTransform");
  Curve rotateEase = ReadEase(raw("rotateEase"));
  float arrowsRotationDuration = field("arrowsRotationDuration", 0.5f);
  static Curve ReadEase(const Json& json) { return json.IsNull() ? Curve(Ease::InOutQuad) : ReadValue<Curve>(json); }

  Ref<engine::Button> button;
  Ref<Image> missClickImg, buttonImg;
  Tween rotation;
  int counter = 0;
  bool isPanelShown = false;
  bool isStop = false;  // his tap has begun while it counted
};

}  // namespace play
