#pragma once
#include <string>

#include "engine/ui/InputField.h"
#include "features/account/agreements/PersonalDataInAppField.h"

namespace features::account {

// What the player writes, and the key under which the casino wants it.
struct InvitationDataTextPair {
  InvitationType type = field("type", InvitationType::FullName);
  Ref<InputField> textField = field("textField");
};

// A form for an invitation: the guest's name, and the town to come from.
class PersonalDataInvitationInApp : public PersonalDataInAppField {
 public:
  void OnCreate() override;

 protected:
  bool IsComplete() const override;
  Json Answers() const override;

 private:
  void OnWritten(std::string);

  InvitationDataTextPair fullName = field("fullName"), city = field("city");
};

}  // namespace features::account
