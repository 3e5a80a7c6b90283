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

// Where the player changes how others see him: assets/avatars/Editor.json. A page that wants it builds it and calls
// `Open`. A player who never chose a face gets one at once.
class ContainerPersonal : public Component {
 public:
  void Open(bool mayClose = true);
  bool IsOpen() const { return canvas->IsEnabled(); }
  std::string doneTerm = "g_Contests_Profile_9";  // what "save" says to whoever chooses his first face
  Event<> OnClickSave;
  Event<> Closed;  // saved or not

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
  bool MayChange(ChangeProfileType type);  // says so when no attempt is left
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
  std::optional<AvatarData> firstFace;  // until the casino has it
  bool avatarWasChanged = false, mayClose = true, isSaving = false;
};

}  // namespace shell
