#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "shell/buttons/BackButtons.h"

namespace shell {

// Copies a text and says so for a moment. "copyDataLocKey": a term to copy; "popupCanvasGroup": the hint.
class CopyButton : public ClickComponent {
 public:
  void OnStart() override;
  void SetCopyData(const std::string& text);  // tags become dashes
  void DeactivateFast();

 protected:
  void OnClick() override;

 private:
  void FadeHint(float alpha);
  std::string copyDataLocKey = field("copyDataLocKey"), copyData;
  Ref<CanvasGroup> popupCanvasGroup = field("popupCanvasGroup");
  float popupAnimationDuration = field("popupAnimationDuration", 0.2f),
        popupShowDuration = field("popupShowDuration", 2.0f);
  Tween fade, waiting;
};

// Writes the clipboard into a field, cleaned as the field wants it.
class PasteButton : public ClickComponent {
 public:
  void OnDisable() override { Deactivate(); }
  virtual void SetText(const std::string& text);
  void Deactivate();  // an answer that still comes changes nothing

  Event<std::string> ClipboardRead;  // as it was copied

 protected:
  void OnClick() override;
  static void Write(InputField* field, const std::string& text);
  Ref<InputField> inputField = field("inputField");

 private:
  void OnText(std::string text);
  bool deleteSpaces = field("deleteSpaces", false);
};

}  // namespace shell
