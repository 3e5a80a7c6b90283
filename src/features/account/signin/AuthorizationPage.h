#pragma once
#include <functional>
#include <string>
#include <vector>

#include "api/ServerErrorConverter.h"
#include "engine/ui/Button.h"
#include "features/account/signin/AuthorizationController.h"
#include "shell/fields/ValidatedField.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/pages/IStepBack.h"

namespace features::account {

// One step on the way to an account: fields, and one button that sends them. While an answer is awaited the button
// sleeps; a refusal is said below the fields, and what was typed stays. "waiting": shown meanwhile; "errors": the term
// of each reason; "missing": what the button says while it waits for the fields; "links": buttons that lead to other
// steps.
class AuthorizationPage : public DefaultSubPage, public IStepBack {
 public:
  void Initialize(StepsPage& owner);
  void Activate(const Param& param) override;
  void Deactivate() override;
  bool StepBack() override;
  virtual void ResetFields() { ShowError({}); }
  virtual void OpenedFrom(SubPageId) {}   // that step has led here
  void ShowError(std::string_view term);  // nothing: hides it

  void OnCreate() override;

 protected:
  virtual bool CanContinue() const = 0;
  virtual bool IsComplete() const { return CanContinue(); }  // false: the button says what is missing
  virtual void OnContinueClick() = 0;
  virtual void OnIncomplete() {}  // the player pressed "Return" before the fields were complete
  void OnChanged();               // something was written: the button follows
  void SetContinueButtonInteractivity();
  void Continue();  // as if the button had been pressed
  void LeadTo(SubPageId step);
  void ClosePad();

  void Wait(bool on);
  bool IsWaiting() const { return isWaiting; }
  // Waits, and gives what a refusal does: ends the waiting, runs `handler` and tells the reason, or `unexplained` where
  // the casino named none; nothing once the player is elsewhere.
  AuthorizationProxy::Fail Refused(std::function<void(ServerError)> handler = {}, const char* unexplained = {});
  // The same for success that leads on.
  AuthorizationProxy::Success Done(std::function<void()> next);

  StepsPage& Owner() const { return *owner; }
  static void CompleteSignIn(std::function<void()> signedIn);
  const AuthorizationProxy& Proxy() const { return owner->Proxy(); }
  AuthData& Data() const { return owner->Data; }

 private:
  struct Link {
    Ref<Button> button = field("button");
    SubPageId page = field("page");
    bool needsEmail = field("needsEmail");  // only in markets where accounts have an address
  };

  Ref<StepsPage> owner;
  Ref<Button> continueBtn = field("continueBtn");
  Ref<Text> errorText = field("errorText");
  Ref<Object> waiting = field("waiting");
  std::vector<ErrorMainText> errorsLocalizationKeys = field("errors");
  std::vector<Link> links = field("links");
  std::string missing = field("missing"), does;  // terms of the button
  bool isWaiting = false;
  int visit = 0;
};

}  // namespace features::account
