#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "shell/widgets/Shiny.h"

namespace shell {

// How far the player is, as a bar and in words: "120 of 500". `shell/ProgressBar`. "fromLocalizeKey": the word between;
// "content": the whole bar.
class ProgressBarWithText : public Component {
 public:
  void OnCreate() override { HideProgressBar(); }

  void ShowProgressBar(const Decimal& current, const Decimal& max, bool animated);
  void ShowMoney(const Decimal& current, const Decimal& max);
  void ShowProgressBar(int percentages, bool showText);
  void HideProgressBar(bool animated = false);
  void SetProgressData(const Decimal& current, const Decimal& max);  // the same as plain numbers, without showing it
  void SetProgressLine(const Decimal& current, const Decimal& max, bool animated = false);
  void PlayCompleteAnimation();
  bool IsEnabled() const { return isShown; }

 private:
  void SetCaption(const std::string& text);
  void Empty();
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Text> progressTextField = field("progressTextField");
  std::string fromLocalizeKey = field("fromLocalizeKey", "ProgressOf");
  Ref<Object> content = field("content"), progressLine = field("progressLine");
  float minWidth = field("minWidth", 9.0f), animationDuration = field("animationDuration", 0.5f);
  Ref<Shiny> shinyAnimation = field("shinyAnimation");
  Tween fade, growth;
  bool isShown = false;
};

// Dims everything behind what is brought to the front. `shell/Fog`, one a scene: `FoggingNode::Instance()`. "content":
// a place above the fog for what stays in sight.
class FoggingNode : public Component {
 public:
  static FoggingNode* Instance();
  void OnCreate() override;
  void SetActiveFog(bool active, float newDuration = 0, float newEndValueAlpha = 0, bool letsTouchesThrough = false);
  Object* Content() const { return content; }
  void Click() { Clicked.Raise(); }

  Event<> Clicked;

 private:
  float duration = field("duration", 0.25f), endValueAlpha = field("endValueAlpha", 0.6f);
  Ref<Object> content = field("content");
  Ref<CanvasGroup> group = field("canvasGroup");
  Tween fade;
};

}  // namespace shell
