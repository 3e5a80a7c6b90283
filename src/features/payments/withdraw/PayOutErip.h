#pragma once
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "features/payments/widgets/EripBanksScroll.h"
#include "features/payments/widgets/EripInput.h"
#include "features/payments/withdraw/PayOutMethodBase.h"
#include "shell/buttons/ClipboardButtons.h"
#include "shell/fields/ValidatedField.h"
#include "shell/tabs/MarquellRulesPartButton.h"
#include "shell/widgets/RemotePicture.h"

namespace features::payments {

// Where the player chooses the bank to which he withdraws.
class PayOutEripBanksView : public PayOutMethodBase {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  void OnTerms() override;

 private:
  void OnBankClick(const EripBankData& bank);
  void OnClickContinue();
  void ShowNextButton();
  std::optional<EripBankData> selectedBank;
  Ref<EripBanksScroll> banksScroll = field("banksScroll");
  Ref<Button> continueButton = field("continueButton");
};

struct EripPayout {
  TransactionMethod method;
  EripBankData bank;
};

// One line of the form.
class EripInputLine : public Component {
 public:
  void OnCreate() override;
  void Init(const EripBankInputField& field);
  EripTransactionField Entered() const;
  bool IsComplete() const { return IsComplete(input->GetText()); }
  bool IsComplete(const std::string& copied) const;
  bool IsFull() const;  // such as with the date of an expired card, which is no complete one
  bool TakesAnything() const { return !data || (data->form.empty() && !IsPhone()); }  // also a "/"
  const std::string& Title() const { return title->GetText(); }
  void Write(const std::string& text);  // in place of what stands there, as if he had pasted it
  Event<> Changed;
  Event<std::string> Pasted;  // as it was copied

 private:
  bool IsPhone() const { return data && data->inputType == PayOutEripInputType::Phone; }
  const PayOutInputData* data = nullptr;
  std::string name;
  Ref<Text> title = field("title"), placeholder = field("placeholder");
  Ref<InputField> input = field("input");
  Ref<PasteButton> paste = field("paste");
};

// Where the player enters who he is at this bank. The bank checks it first, and the player sees the name that it has
// found before any money leaves.
class PayOutEripDetailsView : public PayOutMethodBase {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;  // an EripPayout
  void Deactivate() override;
  void OnTerms() override;

 private:
  void SelectTab(int index);
  void CheckNextButton();
  void OnPasted(std::string text);
  void OnContinueClick();
  void OnCheckResult(const Json& asked, const ReqEvtArgs& answer);
  Json GetEnteredData() const;
  void ShowFee();
  std::string EnteredText(const Json& asked) const;  // what was asked, for the player
  // If the bank names its fee, the page shows that in place of the casino's words about this way.
  std::string Terms() const override { return bankData->Commission.Text().empty() ? PayOutMethodBase::Terms() : ""; }

  std::optional<EripBankData> bankData;
  int currentTabIndex = 0;
  Question check{this};
  std::vector<Ref<EripInputLine>> lines;
  std::vector<Ref<MarquellRulesPartButton>> tabs;
  Template line = field("line"), tab = field("tab");
  Ref<Object> linesParent = field("linesParent"), tabsParent = field("tabsParent"), choiceText = field("choiceText");
  Ref<Text> bankName = field("bankName"), commissionText = field("commissionText");
  Ref<RemotePicture> logo = field("logo");
  Ref<Button> continueButton = field("continueButton");
  Ref<Object> waiting = field("waiting");  // on that button
};

}  // namespace features::payments
