/*
 * Declares the account page, which owns the tabs and tells others of a change through an event, so
 * that it needn't know who fills the second tab.
 */
#pragma once
#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "features/account/Account.h"
#include "features/account/profile/ProfileView.h"
#include "shell/avatar/ContainerPersonal.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace features::account {

// The player's account, and in a second tab his best wins.
class ProfilePage : public DefaultPage {
 public:
  void Activate(const Param& param) override;
  // Carries the index of the tab, counted from 0, and is raised when the page opens too, not just
  // on a click.
  Event<int> PartButtonClicked;

  void OnStart() override;

 private:
  void OnPartButtonClick(int index);
  void OnProfileLoad();
  void ForgetFace();
  void OnFace(const ProfileSettingsData& settings, ChangeProfileType type);

  Ref<ProfileView> profileView = field("profileView");
  // Goes in step with `contents`: button 1 shows entry 1.
  std::vector<Ref<MarquellRulesPartButton>> partButtons = field("partButtons");
  std::vector<Ref<CanvasGroup>> contents = field("contents");
  Ref<ViewPersonal> face = field("face");
  Ref<Text> nickname = field("nickname");
  Ref<Button> editFace = field("editFace");
  Ref<ContainerPersonal> editor = field("editor");
};

}  // namespace features::account
