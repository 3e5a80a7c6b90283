#pragma once
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "features/account/agreements/AgreementConditionsController.h"
#include "services/popups/PopupUniversal.h"

namespace features::account {

// Lists the consents that are missing. Those that bind can only be accepted; the others bring a bonus, and may wait.
class PopupPersonalData : public PopupUniversal {
 public:
  void Initialize(int variantId) override;
  void Setup(const std::vector<TypeAgreement>& asked, bool isBindingAgreements);
  Choice Given() const { return agreements->Given(); }

 private:
  void CloseOnMissClick() override {}  // a tap beside it doesn't close it: it wants an answer
  void OnAgreementStateChange(TypeAgreement type, bool state);
  void SetButton();
  static std::string NameOf(const PersonalBonuses& bonus);  // with its picture

  Ref<AgreementConditionsController> agreements = field("agreementConditionsController");
  Ref<Text> bonusCount = field("bonusCount");
  Ref<Image> image = field("image");
  bool isBinding = false;
};

}  // namespace features::account
