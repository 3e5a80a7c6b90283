#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "features/tutorials/TutorialRecords.h"
#include "services/popups/PopupBase.h"

namespace features::tutorials {

// A control that tutorials can point at, under a name.
class TutorialTarget : public Component {
 public:
  static std::vector<Ref<TutorialTarget>>& Targets();  // that are switched on
  void OnEnable() override;
  void OnDisable() override;
  std::string target = field("target");
};

// Darkens the screen but for the control that it explains: a tap there presses that control and ends the hint. A button
// ends it too, and so does a control that goes away: nobody is ever held. Data: "shades" (left, right, above, below),
// "frame", "bubble", "text", "close", "action", "arrow" (points down), "gap".
class TutorialHint : public PopupBase {
 public:
  Event<bool> Closed;  // true: he followed it, or read it; the next may come at once

  void UpdateData(const Param& data) override;  // a TutorialStaticData
  void Show(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;
  void Hide(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;
  void OnFrame() override;
  void Close() { End(true); }
  void FollowAction();

  void UpdateMainText(const std::string& words) override { text->SetText(words); }

 private:
  Object* FindTarget() const;
  void Point(Object* at);
  void OnTargetClicked() { End(true); }
  void End(bool isNormal);
  void Withdraw();

  std::vector<Ref<Object>> shades = field("shades");
  Ref<Object> frame = field("frame"), bubble = field("bubble"), arrow = field("arrow");
  Ref<Text> text = field("text");
  Ref<Button> action = field("action");
  float gap = field("gap", 12.0f);
  TutorialStaticData data = Default<TutorialStaticData>();
  Ref<Object> target;
  Ref<Button> targetButton;
  double missingSince = 0;
  bool isOpen = false, wasThere = false;
};

}  // namespace features::tutorials
