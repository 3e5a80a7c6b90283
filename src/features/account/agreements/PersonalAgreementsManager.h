#pragma once
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "api/PatientOrder.h"
#include "core/Manager.h"
#include "features/account/Account.h"
#include "models/agreements/PersonalData.h"

namespace shell {
class IPage;
}

namespace features::account {

// What the player decides about his consents in one go.
using Choice = std::map<TypeAgreement, bool>;

// Knows what the signed-in player agreed to, and changes it. The casino takes the record as a whole: it is asked for
// first, or a consent that was given on another device would be lost. A ticked box counts once it is sent. Found in the
// registry.
class PersonalAgreementsManager : public Manager {
 public:
  using Done = std::function<void()>;

  bool IsEnabledOnRemoteConfig() const;
  bool IsEnablePopupOnRemoteConfig() const;
  const std::vector<TypeAgreement>& BindingAgreements() const { return bindingAgreements; }  // nobody plays without
  const PersonalData& PersonalAgreements() const { return record; }                          // as the casino last said
  PersonalData Chosen() const;              // the same with what the player has changed and the casino hasn't taken yet
  bool IsKnown() const { return isKnown; }  // it has said what this player agreed to
  bool CheckBindingAgreements() const { return record.CheckAgreements(bindingAgreements); }
  bool CheckRequiredAgreements() const;
  bool IsBonusesOrRequired() const;

  // Each gets one answer, on a later frame.
  void GetPersonalAgreements(Done success, Done fail);
  void SendPersonalAgreements(Choice choice, std::optional<std::string> data, Done success, Done fail);

  // Of a new player, or of one whose account stays after all: kept until the casino has them.
  void SendPersonalAgreementsRegistration(const Choice& choice);
  void SetRegistrationOrRestoreState(bool on);  // that page asks for them: no popup meanwhile
  void SetLocalStorageShowPopupDateTime();      // he has closed the popup now
  void SetShowAgainState() {                    // the popup led the player to another page before it was answered
    showAgain = true;
    popupShown = false;
  }

  Event<> AgreementsChanged;

  void OnStart() override;

 private:
  struct Task {
    Choice choice;
    std::optional<std::string> data;
    Done success, fail;
  };
  void Run();  // the next one: two at once would undo each other
  void Change(const Task& task);
  void End(bool success);
  void Take(PersonalData taken);

  void OnPlayerChanged();
  void OnPageChanged(shell::IPage* page);
  Routine Follow();
  void LookForPopup();
  void SendUnsent();
  bool IsPopupDue() const;

  std::vector<TypeAgreement> bindingAgreements = field("bindingAgreements");
  PersonalData record = Default<PersonalData>();
  std::deque<Task> tasks;  // the first one is under way
  Question asking{this};
  PatientOrder changing{this};
  bool isKnown = false, isRegistrationOrRestore = false, showAgain = false, popupShown = false;
};

}  // namespace features::account
