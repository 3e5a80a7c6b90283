#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/ui/Image.h"
#include "features/account/agreements/PersonalDataInvitationInApp.h"
#include "services/uploads/FileUploader.h"

namespace features::account {

// For those who are 18 or older, which their birth date tells.
class PersonalDataDiamondInApp : public PersonalDataInvitationInApp {
 public:
  void OnCreate() override;
  static bool IsOldEnough(DateTime birth, DateTime today);

 protected:
  bool IsComplete() const override;
  Json Answers() const override;

 private:
  void OnDate(std::string text);
  std::optional<DateTime> Birth() const;

  Ref<InputField> date = field("date");
  Ref<Text> dateError = field("dateError");
};

// With a companion or without.
class PersonalDataInvitationToEventInApp : public PersonalDataInvitationInApp {
 protected:
  Json Answers() const override;

 private:
  Ref<Toggle> toggleYes = field("toggleYes");
};

// With a photo or a document, which is uploaded first.
class PersonalDataPhoneShareInApp : public PersonalDataInvitationInApp {
 public:
  void OnCreate() override;
  void OnDestroy() override;

 protected:
  bool IsComplete() const override { return isPhotoValid && PersonalDataInvitationInApp::IsComplete(); }
  Json Answers() const override;
  void Prepare() override;

 private:
  void OnPicked(std::string name, bool isPdf);
  void OnUploaded(const UploadFileData& file, bool isPdf);
  void OnUploadError();
  void ShowError(const char* term);
  void ShowFile(const std::string& name, bool isPdf);
  void RemoveFile();
  void OnTakenBack();

  Ref<FileUploader> fileUploader;
  Ref<Button> addAttachmentButton = field("addAttachmentButton"),
              removeAttachmentButton = field("removeAttachmentButton");
  Ref<Text> fileName = field("fileName"), uploadError = field("uploadError");
  Ref<Image> fileIcon = field("fileIcon");
  std::optional<UploadFileData> uploaded;
  bool isPhotoValid = false;
};

}  // namespace features::account
