#pragma once
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "shell/avatar/ViewPersonal.h"

namespace shell {

// Shows a player's avatar and nickname (template `avatars/ProfileWidget`). For a player without an avatar it shows
// `defaultSpriteAvatar`, or nothing.
class ProfileWidget : public Component {
 public:
  void OnCreate() override;
  void Init(std::function<void()> onClickPersonalButton) { clicked = std::move(onClickPersonalButton); }
  void SetWidgetFromData(const AvatarSettingsData& data);
  void SetActiveWidget(bool active);  // does nothing for a player without an avatar
  void SetColorNickNameText(Color color);

 private:
  void OnClick() {
    if (clicked) clicked();
  }
  Ref<Button> personalButton = field("personalButton");
  Ref<CanvasGroup> group = field("group");
  Ref<Text> firstName = field("firstName"), secondName = field("secondName");
  Ref<ViewPersonal> changedViewPersonal = field("changedViewPersonal");
  std::string defaultSpriteAvatar = field("defaultSpriteAvatar");
  std::function<void()> clicked;
  bool hasAvatar = false;
};

}  // namespace shell
