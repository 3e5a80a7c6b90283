#include "features/account/agreements/MoreForms.h"

#include "core/ControllersManager.h"

namespace features::account {
namespace {

const Component::Known<PersonalDataDiamondInApp> diamond;
const Component::Known<PersonalDataInvitationToEventInApp> event;
const Component::Known<PersonalDataPhoneShareInApp> phoneShare;

constexpr const char* dateFormat = "dd/MM/yyyy";
constexpr size_t maxSizeDateField = 10;

}  // namespace

// ---- old enough

void PersonalDataDiamondInApp::OnCreate() {
  date->Changed.Subscribe(this, &PersonalDataDiamondInApp::OnDate);
  PersonalDataInvitationInApp::OnCreate();
  OnDate("");
}

void PersonalDataDiamondInApp::OnDate(std::string) {
  bool isWhole = date->GetText().size() == maxSizeDateField;
  auto birth = Birth();
  dateError->Host()->SetActive(isWhole && !(birth && IsOldEnough(*birth, DateTime::Today())));
  dateError->SetTerm(birth ? "ConsentTooYoung" : "ConsentNoDate");
  CheckSendBtnInteractable();
}

std::optional<DateTime> PersonalDataDiamondInApp::Birth() const { return DateTime::Parse(date->GetText(), dateFormat); }

bool PersonalDataDiamondInApp::IsOldEnough(DateTime birth, DateTime today) { return birth.AddMonths(18 * 12) <= today; }

bool PersonalDataDiamondInApp::IsComplete() const {
  auto birth = Birth();
  return birth && IsOldEnough(*birth, DateTime::Today()) && PersonalDataInvitationInApp::IsComplete();
}

Json PersonalDataDiamondInApp::Answers() const {
  return PersonalDataInvitationInApp::Answers().Set(NameOf(InvitationType::BirthDate), date->GetText());
}

// ---- a companion

Json PersonalDataInvitationToEventInApp::Answers() const {
  const char* answer = toggleYes->IsOn() ? "ДА" : "НЕТ";
  return PersonalDataInvitationInApp::Answers().Set(NameOf(InvitationType::PlusOne), answer);
}

// ---- a file

void PersonalDataPhoneShareInApp::OnCreate() {
  fileUploader = GetController<FileUploader>();
  fileUploader->FileSelected.Subscribe(this, &PersonalDataPhoneShareInApp::OnPicked);
  fileUploader->UploadFinished.Subscribe(this, &PersonalDataPhoneShareInApp::OnUploaded);
  fileUploader->UploadError.Subscribe(this, &PersonalDataPhoneShareInApp::OnUploadError);
  addAttachmentButton->Clicked.Subscribe(this, [this] {
    if (!fileUploader->PickImage()) ShowError("NothingPicksFiles");
  });
  removeAttachmentButton->Clicked.Subscribe(this, &PersonalDataPhoneShareInApp::OnTakenBack);
  PersonalDataInvitationInApp::OnCreate();
  RemoveFile();
}

void PersonalDataPhoneShareInApp::OnDestroy() {
  if (fileUploader) fileUploader->ClearUploadData();
}

void PersonalDataPhoneShareInApp::ShowFile(const std::string& name, bool isPdf) {
  isPhotoValid = !name.empty();
  addAttachmentButton->Host()->SetActive(!isPhotoValid);
  removeAttachmentButton->Host()->SetActive(isPhotoValid);
  fileName->SetText(name);
  fileIcon->SetPictureName(isPdf ? "icons/rules" : "icons/camera");
  uploadError->Host()->SetActive(false);
  CheckSendBtnInteractable();
}

void PersonalDataPhoneShareInApp::RemoveFile() {
  fileUploader->ClearUploadData();
  uploaded.reset();
  ShowFile("", false);
}

void PersonalDataPhoneShareInApp::OnTakenBack() {
  bool isFormOnItsWay = uploaded.has_value();
  RemoveFile();
  if (!isFormOnItsWay) Rest();
}

void PersonalDataPhoneShareInApp::OnPicked(std::string name, bool isPdf) {
  uploaded.reset();
  ShowFile(name, isPdf);
}

void PersonalDataPhoneShareInApp::Prepare() {
  if (uploaded) return Send();  // only the form failed the last time
  fileUploader->UploadFile();
}

void PersonalDataPhoneShareInApp::OnUploaded(const UploadFileData& file, bool) {
  uploaded = file;
  Send();
}

void PersonalDataPhoneShareInApp::OnUploadError() {
  RemoveFile();
  ShowError("ConsentPhotoFailed");
  Fail();
}

void PersonalDataPhoneShareInApp::ShowError(const char* term) {
  uploadError->SetTerm(term);
  uploadError->Host()->SetActive(true);
}

Json PersonalDataPhoneShareInApp::Answers() const {
  Json answers = PersonalDataInvitationInApp::Answers();
  answers.Set(NameOf(InvitationType::ImageURL), uploaded ? uploaded->Url : "");
  return answers.Set(NameOf(InvitationType::ImageUploadID), uploaded ? uploaded->ImageUploadId : -1);
}

}  // namespace features::account
