#include "shell/avatar/ProfileWidget.h"

#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {
const Component::Known<ProfileWidget> known("ProfileWidget");
}

void ProfileWidget::OnCreate() {
  if (personalButton) personalButton->Clicked.Subscribe(this, &ProfileWidget::OnClick);
}

void ProfileWidget::SetWidgetFromData(const AvatarSettingsData& data) {
  hasAvatar = data.Avatar.has_value();
  if (hasAvatar) {
    SetActiveWidget(true);
    changedViewPersonal->SetFromData(data);
  } else if (defaultSpriteAvatar.empty()) {
    SetActiveWidget(false);
  } else {
    changedViewPersonal->SetAvatarNull(defaultSpriteAvatar);
  }
  firstName->SetText(hasAvatar ? data.FirstName : Term("Sparks_Feature_41"));
  secondName->SetText(hasAvatar ? data.SecondName : "");
}

void ProfileWidget::SetActiveWidget(bool active) { SetActiveWithInteractable(group, active && hasAvatar); }

void ProfileWidget::SetColorNickNameText(Color color) {
  firstName->SetColor(color);
  secondName->SetColor(color);
}

}  // namespace shell
