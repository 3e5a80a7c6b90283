// No page uses it yet.
#pragma once
#include "shell/screen/SafeArea.h"

namespace shell {

// Moves or stretches one element away from the unsafe edge of the screen.
class SafeAreaPositioner : public Component {
 public:
  bool xShouldMove = field("xShouldMove", false);
  void ChangeScreenOrientation();

  void OnStart() override;
  void OnEnable() override;

 private:
  Routine FindHelper();
  void Stretch();
  bool needRightMove = field("needRightMove", false);
  bool useStretchAnimation = field("useStretchAnimation", false);
  bool useLeftStretch = field("useLeftStretch", true), useRightStretch = field("useRightStretch", true);
  bool useOverrideLeftOffset = field("useOverrideLeftOffset", false);
  float overrideLeftOffsetValue = field("overrideLeftOffsetValue", 80.0f);
  float animTime = field("animTime", 1.0f);
  float xOffsetThreshold = field("xOffsetThreshold", 0.05f);

  Vec2 elementCurrPos, currLeftOffSet, currRightOffSet;  // as the template has them
  Ref<SafeAreaHelper> safeAreaHelper;
};

}  // namespace shell
