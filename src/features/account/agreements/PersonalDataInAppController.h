/*
 * Matches consent types to form templates, both set in the scene data, and keeps hold of the form
 * built last.
 */
#pragma once
#include <algorithm>
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "features/account/agreements/PersonalDataInAppField.h"
#include "shell/notifications/IPersonalDataForms.h"

namespace features::account {

// Stands in a message and builds the form that it asks for.
class PersonalDataInAppController : public Component, public IPersonalDataForms {
 public:
  bool HasForm(TypeAgreement type) const override { return FormOf(type) != nullptr; }
  void Activate(std::optional<TypeAgreement> type) override;
  // This list is separate from `forms`: a type may be in it and still have no form, so ask
  // `HasForm` as well.
  bool CheckInstaOpen(TypeAgreement type) const override { return std::ranges::count(instaOpenType, type) > 0; }

 private:
  struct Form {
    TypeAgreement typeAgreement = field("typeAgreement", TypeAgreement::INVITE);
    Template form = field("form");
  };
  // The first entry of that type wins; null if there is none. The pointer leads into `forms`.
  const Form* FormOf(TypeAgreement type) const;
  void OnSuccess();

  std::vector<Form> forms = field("forms");
  std::vector<TypeAgreement> instaOpenType = field("instaOpenType");
  Ref<PersonalDataInAppField> instance;
};

}  // namespace features::account
