#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "features/vip/VipManager.h"
#include "shell/tabs/SubPageWithTab.h"

namespace features::vip {

// What a word of the table means, for a few seconds, beside the button that asked.
class InfoCloudTableVipClub : public Component {
 public:
  void OnCreate() override;
  void ShowInfoCloud(const std::string& term, Vec2 place);

 private:
  Ref<Text> text = field("text");
  Ref<CanvasGroup> group = field("group");
  float timeShow = field("timeShow", 3.0f), timeFade = field("timeFade", 0.3f);
  Tween fade;
};

class InfoCloudButton : public Component {
 public:
  void OnCreate() override;

 private:
  void OnClick();
  std::string term = field("term");
};

// What is shown for the player's own status alone: the light column of the table.
class ItsMeVipContainer : public Component {
 public:
  void SetActiveByStatus(VipStatus mine) { Host()->SetActive(mine == status); }

 private:
  VipStatus status = field("status", VipStatus::None);
};

// The tab that lays the statuses side by side.
class VipTableSubPage : public DefaultSubPageWithTab {
 public:
  void Activate(const Param& param) override;
};

}  // namespace features::vip
