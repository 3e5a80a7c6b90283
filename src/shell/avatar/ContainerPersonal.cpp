/*
 * Runs the profile editor: clicks send requests to the ProfileAvatarManager, and its events bring
 * the answers that refresh the fields and buttons. Open clears the state of the last visit and
 * shows saved settings or asks for them. avatarWasChanged tells whether there is something to save
 * or undo, firstFace holds a generated face that the casino hasn't confirmed, and isSaving lets an
 * answer start the next step of saving. Hide ends a visit and raises Closed.
 */
#include "shell/avatar/ContainerPersonal.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "engine/motion/TweenAnimation.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {

const Component::Known<ContainerPersonal> known;

using Type = ChangeProfileType;

ProfileAvatarManager& Manager() { return *Ref<ProfileAvatarManager>(GetController<ProfileAvatarManager>()); }

}  // namespace

void ContainerPersonal::OnCreate() {
  getRandomView->Clicked.Subscribe(this, &ContainerPersonal::OnClickGetRandomView);
  male->Clicked.Subscribe(this, [this] { OnClickSexChange(Sex::male); });
  female->Clicked.Subscribe(this, [this] { OnClickSexChange(Sex::female); });
  changeFirstName->Clicked.Subscribe(this, [this] { OnChangeNickname(NicknamePartType::FirstName); });
  changeSecondName->Clicked.Subscribe(this, [this] { OnChangeNickname(NicknamePartType::SecondName); });
  saveButton->Clicked.Subscribe(this, &ContainerPersonal::OnClickSaveButton);
  closeButton->Clicked.Subscribe(this, &ContainerPersonal::OnClickCloseButton);
  canvas->SetEnabled(false);
}

void ContainerPersonal::OnStart() {
  Manager().ProfileAvatarChanged.Subscribe(this, &ContainerPersonal::OnGetChangeProfileAvatar);
  Manager().ChangeFailed.Subscribe(this, &ContainerPersonal::OnFailed);
  Manager().TempProfileReset.Subscribe(this, &ContainerPersonal::Hide);
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, [this](IPage*) { Leave(); });
}

// ---- opening and leaving

void ContainerPersonal::Open(bool allowsClosing) {
  mayClose = allowsClosing;
  avatarWasChanged = isSaving = false;
  firstFace.reset();
  canvas->SetEnabled(true);
  if (auto* motion = Get<TweenAnimation>()) motion->Play("show");
  Say({});
  // Emptied before SetButtons, so that nothing can be changed until settings are there.
  currentData.reset();
  SetButtons();
  // Without saved settings the answer comes later as GetProfile and reaches Set from there.
  if (Manager().Saved()) Set(*Manager().Saved());
  else Manager().GetProfileSettings();
}

void ContainerPersonal::Hide() {
  // Several events may lead here; this lets Closed be raised once for each opening.
  if (!IsOpen()) return;
  canvas->SetEnabled(false);
  // A special label for the save button lasts for one opening.
  doneTerm = usualDone;
  Closed.Raise();
}

// The player has gone to another page: he finds nothing half done when he comes back.
void ContainerPersonal::Leave() {
  // While saving, a reset would undo what is being sent.
  if (!IsOpen() || isSaving) return;
  if (avatarWasChanged) Manager().PostResetTempProfile();
  Hide();
}

void ContainerPersonal::OnClickSaveButton() {
  Analytic::Send({"mq_contest_save_profile"});
  SaveClicked.Raise();
  // Set before Save, so that the answer carries the saving on.
  isSaving = true;
  Save();
}

// The first face must reach the casino before the editor closes: it is sent again if need be, and then the changes.
void ContainerPersonal::Save() {
  // With both a face and changes, the face goes first. Its SaveAvatar answer clears firstFace and
  // calls Save again, which then sends the changes; a SaveAvatarEmpty answer closes the editor.
  if (firstFace) Manager().SaveAvatarData(*firstFace);
  else if (avatarWasChanged) Manager().SaveAvatarData();
  else return Hide();
  SetButtons();
}

void ContainerPersonal::OnClickCloseButton() {
  Analytic::Send({"mq_contest_close_profile"});
  if (!avatarWasChanged) return Hide();
  // The editor stays open until TempProfileReset arrives or the reset fails; both hide it.
  Manager().PostResetTempProfile();
  SetButtons();
}

// ---- changes

void ContainerPersonal::OnClickGetRandomView() {
  // MayChange comes first because it also makes sure that currentData is set.
  if (MayChange(Type::Avatar))
    Manager().GetAvatarData(changedViewPersonal->GenerateRandomAvatar(currentData->avatarData.Sex));
  SetButtons();
}

void ContainerPersonal::OnClickSexChange(Sex sex) {
  if (MayChange(Type::Sex)) Manager().ChangeSex(sex);
  SetButtons();
}

void ContainerPersonal::OnChangeNickname(NicknamePartType type) {
  if (MayChange(Type::NickName)) Manager().ChangeNicknameType(type);
  SetButtons();
}

bool ContainerPersonal::MayChange(Type type) {
  // Refuses silently while there is no data or a request is running; only a lack of attempts is
  // explained to the player.
  if (!currentData || Manager().IsBusy()) return false;
  Say(currentData->attempts > 0 ? "" : "AvatarNoAttempts");
  if (currentData->attempts < 1) {
    // Must come after Say, which kills running fades and restores the alpha. The text is gone
    // after 2.5 + 0.5 = 3 seconds.
    FadeTo(attention, 0, 0.5f).SetDelay(2.5f);  // he has read it
    KillTweens(amountAttempt->Host(), true);
    PunchScale(amountAttempt->Host(), {0.12f, 0.12f}, 0.4f);
    return false;
  }
  Analytic::Send({"mq_contest_profile_change_avatar", {{"change_type", type}}});
  return true;
}

// ---- answers

void ContainerPersonal::OnGetChangeProfileAvatar(const ProfileSettingsData& data, Type type) {
  if (!IsOpen()) return;
  if (type == Type::SaveAvatarEmpty) return Hide();
  // Settings that were merely fetched don't count as a change.
  if (type == Type::GetProfile || type == Type::CheckEmptyAvatar) return Set(data);
  // Once true it stays so for this opening: a later SaveAvatar answer doesn't clear it.
  avatarWasChanged |= type != Type::SaveAvatar;
  if (type == Type::SaveAvatar || data.avatarData.Avatar) firstFace.reset();  // the casino has another by now
  Show(data);
  // Where the casino leaves the face to us, another sex needs another one: he sees it, and it is what "save" sends.
  if (type == Type::Sex && !data.avatarData.Avatar)
    firstFace = changedViewPersonal->GenerateRandomAvatar(data.avatarData.Sex);
  if (isSaving) Save();
}

void ContainerPersonal::OnFailed(Type type) {
  if (!IsOpen()) return;
  if (type == Type::Reset) return Hide();
  // Otherwise the answer to a later change would go on with the saving that failed.
  isSaving = false;
  mayClose = true;                      // whom the casino refuses isn't kept here
  if (currentData) Show(*currentData);  // what was tried on didn't count
  Say("SomethingGoesWrong");
  SetButtons();
}

void ContainerPersonal::Set(const ProfileSettingsData& data) {
  Show(data);
  nickNameCurrent->SetText(data.avatarData.FirstName + " " + data.avatarData.SecondName);
  titleText->SetTerm(data.needSetup ? "g_Contests_Profile_1" : "g_Contests_Profile_2");
  // A profile that is already set up gets the ordinary save label, unless a special one was chosen
  // for this opening.
  saveButtonText->SetTerm(data.needSetup || doneTerm != usualDone ? doneTerm : "g_Contests_Profile_10");
  if (data.needSetup || !data.avatarData.Avatar) {
    // Both views get the same generated face, and it is sent at once. firstFace keeps it until an
    // answer shows that the casino has one, so that Save can send it again.
    firstFace = viewPersonal->GenerateRandomAvatar(data.avatarData.Sex);
    changedViewPersonal->SetFromData(*firstFace, data.avatarData.Sex);
    Manager().SaveAvatarData(*firstFace);
    SetButtons();
  } else {
    viewPersonal->SetFromData(data.avatarData);
  }
}

void ContainerPersonal::Show(const ProfileSettingsData& data) {
  currentData = data;
  // Without a face from the casino the one on view stays.
  if (data.avatarData.Avatar) changedViewPersonal->SetFromData(data.avatarData);
  firstName->SetText(data.avatarData.FirstName);
  secondName->SetText(data.avatarData.SecondName);
  // A negative count is shown as 0.
  amountAttempt->SetParameters({std::max(0, data.attempts)});
  SetButtons();
}

void ContainerPersonal::SetButtons() {
  bool isReady = currentData && !Manager().IsBusy();
  for (const auto& one : {getRandomView, changeFirstName, changeSecondName, saveButton}) one->SetInteractable(isReady);
  for (auto [button, sex] : {std::pair(male, Sex::male), std::pair(female, Sex::female)}) {
    bool isChosen = currentData && currentData->avatarData.Sex == sex;
    // The button of the present sex is off and marked as chosen, so only the other one can be
    // clicked.
    button->SetInteractable(isReady && !isChosen);
    if (Object* plate = button->Host()->Child("Chosen")) plate->SetActive(isChosen);
  }
  closeButton->Host()->SetActive(mayClose);
  for (const auto& one : before) one->SetActive(avatarWasChanged);  // until then it is the same face
}

void ContainerPersonal::Say(std::string_view term) {
  // A fade still waiting from an earlier message would otherwise hide this one, and a finished one
  // has left the alpha at 0.
  KillTweens(attention.Get());
  attention->SetAlpha(1);
  attention->SetTerm(term);
  attention->Host()->SetActive(!term.empty());
}

}  // namespace shell
