/*
 * Fills the widget from a player's data and remembers in hasAvatar whether there is a face to
 * show. SetActiveWidget depends on that flag, so SetWidgetFromData sets it first. The tap on the
 * button is passed on to the callback given to Init.
 */
#include "shell/avatar/ProfileWidget.h"

#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {
const Component::Known<ProfileWidget> known;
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
  std::string nobody = Term("Sparks_Feature_41");  // "Mystery player": two words, as everybody has
  size_t gap = nobody.find(' ');
  // "Mystery player" gives "Mystery" and "player"; a term without a space goes whole into the
  // first name and leaves the second empty.
  firstName->SetText(hasAvatar ? data.FirstName : nobody.substr(0, gap));
  secondName->SetText(hasAvatar ? data.SecondName : gap == nobody.npos ? "" : nobody.substr(gap + 1));
}

void ProfileWidget::SetActiveWidget(bool active) { SetActiveWithInteractable(group, active && hasAvatar); }

void ProfileWidget::SetColorNickNameText(Color color) {
  firstName->SetColor(color);
  secondName->SetColor(color);
}

}  // namespace shell
