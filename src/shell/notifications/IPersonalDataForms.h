#pragma once
#include <optional>

#include "engine/base/Event.h"
#include "models/agreements/PersonalData.h"

namespace shell {

// The forms that a message can hold: the player agrees to something and writes what the casino needs for it.
class IPersonalDataForms {
 public:
  virtual ~IPersonalDataForms() = default;

  virtual bool HasForm(TypeAgreement type) const = 0;
  virtual void Activate(std::optional<TypeAgreement> type) = 0;  // opens a form; without a value closes the open one
  virtual bool CheckInstaOpen(TypeAgreement type) const = 0;     // whether the form is open from the beginning

  Event<> InvitationAccepted;  // raised when the casino has stored the answer
};

}  // namespace shell
