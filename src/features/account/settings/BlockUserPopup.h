#pragma once
#include <string>
#include <vector>

#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "features/account/Account.h"
#include "services/popups/PopupUniversal.h"

namespace features::account {

// Asks why the player leaves, before he can. "reasons": toggles of one group, each with its words below it.
class BlockUserPopup : public PopupUniversal {
 public:
  void Initialize(int variantId) override;
  std::string Reason() const;  // in the words of the popup
  std::string Comment() const { return inputField->GetText(); }

 private:
  void OnReason(bool);
  std::vector<Ref<Toggle>> reasons = field("reasons");
  Ref<InputField> inputField = field("inputField");
};

}  // namespace features::account
