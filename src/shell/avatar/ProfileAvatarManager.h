#pragma once
#include <optional>

#include "api/Asking.h"
#include "core/Manager.h"
#include "models/profile/AvatarSettingsData.h"

namespace shell {

NAMED_ENUM(ChangeProfileType, NickName = 0, Avatar = 1, SaveAvatar = 2, Sex = 3, Reset = 4, GetProfile = 5,
           SaveAvatarEmpty = 6, CheckEmptyAvatar = 7)
NAMED_ENUM(NicknamePartType, FirstName = 0, SecondName = 1)

// How the player shows himself to others, as the casino keeps it. Changes are tried on first, and the casino counts
// them; `SaveAvatarData()` makes them real, `PostResetTempProfile` drops them. One question at a time. Found in the
// registry.
class ProfileAvatarManager : public Manager {
 public:
  const std::optional<ProfileSettingsData>& Saved() const { return saved; }  // what others see, once it was asked for
  bool IsBusy() const { return question.IsUnderway(); }

  void GetProfileSettings();
  void CheckEmptyAvatar();
  void SaveAvatarData(const AvatarData& avatar);  // his first one
  void SaveAvatarData();
  void GetAvatarData(const AvatarData& avatar);
  void ChangeSex(Sex sex);
  void ChangeNicknameType(NicknamePartType type);
  void PostResetTempProfile();

  Event<const ProfileSettingsData&, ChangeProfileType> OnChangeProfileAvatar;
  Event<ChangeProfileType> OnChangeFailed;
  Event<> OnGetResetTempProfile;

  void OnCreate() override;

 private:
  void Ask(Request request, ChangeProfileType type);
  void OnAnswer(const ReqEvtArgs& answer, ChangeProfileType type);

  std::optional<ProfileSettingsData> saved;
  int attempts = 0;
  Question question{this};
};

}  // namespace shell
