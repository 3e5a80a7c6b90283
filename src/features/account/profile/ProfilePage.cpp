/*
 * Ties the account page together: tabs switch the contents, the profile model feeds `ProfileView`,
 * and the avatar manager feeds the face and name. `Activate` shows what is already known and then
 * asks for fresh data, whose arrival comes through the subscriptions made in `OnStart`.
 */
#include "features/account/profile/ProfilePage.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"

namespace features::account {
namespace {

const Component::Known<ProfilePage> known;

constexpr float duration = 0.5f;

}  // namespace

void ProfilePage::OnStart() {
  for (size_t i = 0; i < partButtons.size(); ++i) {
    partButtons[i]->Init(static_cast<int>(i), i > 0);
    partButtons[i]->Click.Subscribe(this, &ProfilePage::OnPartButtonClick);
  }
  editFace->Clicked.Subscribe(this, [this] { editor->Open(); });
  GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &ProfilePage::OnProfileLoad);
  NeedController<ProfileAvatarManager>()->ProfileAvatarChanged.Subscribe(this, &ProfilePage::OnFace);
  // The next player must not see the name and face of the one before.
  IPlayer::Changed.Subscribe(this, &ProfilePage::ForgetFace);
}

void ProfilePage::ForgetFace() {
  nickname->SetText("");
  face->SetAvatarNull("icons/profile");
}

void ProfilePage::Activate(const Param& param) {
  DefaultPage::Activate(param);
  OnProfileLoad();
  // This also raises `PartButtonClicked` with 0, so listeners start from the first tab at each
  // opening.
  OnPartButtonClick(0);
  if (IsDemo() || !GetController<INetworkTransportSystem>()) return;
  profileView->Refresh();
  auto* faces = GetController<ProfileAvatarManager>();
  // Saved settings are shown without a request. `GetProfile` is passed because `OnFace` ignores
  // the types that stand for trying things on.
  if (faces->Saved()) OnFace(*faces->Saved(), ChangeProfileType::GetProfile);
  else faces->GetProfileSettings();
}

void ProfilePage::OnPartButtonClick(int index) {
  for (size_t i = 0; i < partButtons.size(); ++i) {
    bool isChosen = static_cast<int>(i) == index;
    partButtons[i]->Select(isChosen);
    // Button and contents share an index, so `contents` needs an entry for each button.
    contents[i]->Host()->SetActive(isChosen);
    if (isChosen) {
      contents[i]->SetAlpha(0);
      FadeTo(contents[i], 1, duration);
    }
  }
  // Raised last, when the chosen contents are already active for those who fill them.
  PartButtonClicked.Raise(index);
}

void ProfilePage::OnProfileLoad() {
  // An update that comes while the page is closed is skipped; `Activate` catches up by calling
  // this itself.
  if (isActive) profileView->UpdateData(GetModel<ProfileModel>()->ProfileData);
}

// Only what others see: the editor shows what is being tried on.
void ProfilePage::OnFace(const ProfileSettingsData& settings, ChangeProfileType type) {
  if (type == ChangeProfileType::Avatar || type == ChangeProfileType::Sex || type == ChangeProfileType::NickName)
    return;
  const AvatarSettingsData& data = settings.avatarData;
  // Without a face there is no name either: other players see none.
  nickname->SetText(data.Avatar ? data.FirstName + " " + data.SecondName : Term("Sparks_Feature_41"));
  if (data.Avatar) face->SetFromData(*data.Avatar, data.Sex);
  else face->SetAvatarNull("icons/profile");
}

}  // namespace features::account
