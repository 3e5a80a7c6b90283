#pragma once
#include "engine/scene/Component.h"
#include "features/account/Account.h"
#include "models/agreements/PersonalData.h"

namespace features::account {

// Changes what the signed-in player agreed to. The casino takes the record as a whole: it is asked for first, or
// consent that he gave elsewhere would be lost. Found in the registry.
class PersonalAgreementsManager : public Component {
 public:
  bool IsEnabledOnRemoteConfig() const;
  void UpdateAgreement(TypeAgreement type, bool value) { changes[type] = value; }
  void UpdateAgreementData(std::string jsonData) { data = std::move(jsonData); }
  void SendPersonalAgreements(std::function<void()> success,
                              std::function<void()> fail);  // one answer, on a later frame

  void OnCreate() override;

 private:
  void SendChanged(PersonalData record, std::function<void()> success, std::function<void()> fail);

  std::map<TypeAgreement, bool> changes;  // not yet sent
  std::optional<std::string> data;
};

}  // namespace features::account
