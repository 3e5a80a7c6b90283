#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "shell/avatar/ProfileAvatarManager.h"
#include "shell/avatar/ViewPersonal.h"

namespace shell {

// The editor for the player's avatar and nickname (assets/avatars/Editor.json). A page builds it and calls `Open`. A
// player without an avatar gets a random one.
class ContainerPersonal : public Component {
 public:
  void Open(bool mayClose = true);
  bool IsOpen() const { return canvas->IsEnabled(); }
  static constexpr const char* usualDone = "g_Contests_Profile_9";
  // Of the "save" button for the player's first avatar; another than the usual one also later. Until the editor closes.
  std::string doneTerm = usualDone;
  Event<> SaveClicked;
  Event<> Closed;  // raised whether the player has saved or not

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnClickGetRandomView();
  void OnClickSexChange(Sex sex);
  void OnChangeNickname(NicknamePartType type);
  void OnClickSaveButton();
  void Save();
  void OnClickCloseButton();

  void Set(const ProfileSettingsData& data);
  void Show(const ProfileSettingsData& data);
  void OnGetChangeProfileAvatar(const ProfileSettingsData& data, ChangeProfileType type);
  void OnFailed(ChangeProfileType type);
  bool MayChange(ChangeProfileType type);  // returns false, and tells the player, if no attempt is left
  void SetButtons();
  void Say(std::string_view term);
  void Hide();
  void Leave();

  Ref<Canvas> canvas = field("canvas");
  std::vector<Ref<Object>> before = field("before");
  Ref<ViewPersonal> viewPersonal = field("viewPersonal"), changedViewPersonal = field("changedViewPersonal");
  Ref<Text> nickNameCurrent = field("nickNameCurrent"), firstName = field("firstName"),
            secondName = field("secondName");
  Ref<Button> getRandomView = field("getRandomView"), changeFirstName = field("changeFirstName"),
              changeSecondName = field("changeSecondName"), male = field("male"), female = field("female"),
              saveButton = field("saveButton"), closeButton = field("closeButton");
  Ref<Text> amountAttempt = field("amountAttempt"), attention = field("attention"), titleText = field("titleText"),
            saveButtonText = field("saveButtonText");
  std::optional<ProfileSettingsData> currentData;
  std::optional<AvatarData> firstFace;  // the player's first avatar, until the casino has stored it
  bool avatarWasChanged = false, mayClose = true, isSaving = false;
};

}  // namespace shell
