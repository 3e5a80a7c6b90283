#pragma once
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "shell/avatar/ViewPersonal.h"

namespace shell {

// How a player looks to others: his face and his two words: `avatars/ProfileWidget`. Who never chose them is shown by
// `defaultSpriteAvatar`; without that, not at all.
class ProfileWidget : public Component {
 public:
  void OnCreate() override;
  void Init(std::function<void()> onClickPersonalButton) { clicked = std::move(onClickPersonalButton); }
  void SetWidgetFromData(const AvatarSettingsData& data);
  void SetActiveWidget(bool active);  // a face that nobody chose stays hidden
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
