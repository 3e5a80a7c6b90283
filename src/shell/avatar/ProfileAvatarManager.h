#pragma once
#include <optional>

#include "api/Asking.h"
#include "core/Manager.h"
#include "models/profile/AvatarSettingsData.h"

namespace shell {

NAMED_ENUM(ChangeProfileType, NickName = 0, Avatar = 1, SaveAvatar = 2, Sex = 3, Reset = 4, GetProfile = 5,
           SaveAvatarEmpty = 6, CheckEmptyAvatar = 7)
NAMED_ENUM(NicknamePartType, FirstName = 0, SecondName = 1)

// The player's avatar and nickname at the casino. Changes are temporary at first, and the casino counts them.
// `SaveAvatarData()` saves them, and `PostResetTempProfile` discards them. One request runs at a time.
class ProfileAvatarManager : public Manager {
 public:
  const std::optional<ProfileSettingsData>& Saved() const { return saved; }  // no value until the casino has answered
  bool IsBusy() const { return question.IsUnderway(); }

  void GetProfileSettings();
  void CheckEmptyAvatar();
  void SaveAvatarData(const AvatarData& avatar);  // for the player's first avatar
  void SaveAvatarData();
  void GetAvatarData(const AvatarData& avatar);
  void ChangeSex(Sex sex);
  void ChangeNicknameType(NicknamePartType type);
  void PostResetTempProfile();

  Event<const ProfileSettingsData&, ChangeProfileType> ProfileAvatarChanged;
  Event<ChangeProfileType> ChangeFailed;
  Event<> TempProfileReset;

  void OnCreate() override;

 private:
  void Ask(Request request, ChangeProfileType type);
  void OnAnswer(const ReqEvtArgs& answer, ChangeProfileType type);

  std::optional<ProfileSettingsData> saved;
  int attempts = 0;
  Question question{this};
};

}  // namespace shell
