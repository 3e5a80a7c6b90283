#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

namespace shell {

// Covers each tab of a page the first time it opens, until its data are there: `shell/LoadingPanel`.
class LoadingPanelOnce : public Component {
 public:
  void OnCreate() override { DeactivateFast(); }

  void Init(const std::vector<int>& tabs);  // none of them was shown yet
  bool ShowLoadingPanel(int tab);           // false: that one needs none
  void HideLoadingPanel();
  void DeactivateFast();
  void KillHideTween() { hiding.Kill(); }

  void ResetLoadingPanel();  // as when another player plays: every tab shows it again
  void ResetLoadingPanelByIndex(int tab) { Mark(tab, false); }
  void MarkAsLoaded(int tab) { Mark(tab, true); }
  int CurrentIndex() const { return currentIndex; }

 private:
  void Mark(int tab, bool shown);
  Ref<CanvasGroup> group = field("group");
  Ref<Text> text = field("text");
  float durationHide = field("durationHide", 0.5f);
  std::string translationKey = field("translationKey", "NowLoading"), defaultText = field("defaultText", "Loading...");
  std::map<int, bool> wasShown;
  int currentIndex = -1;
  Tween hiding;
};

}  // namespace shell
