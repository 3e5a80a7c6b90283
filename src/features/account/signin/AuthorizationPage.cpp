#include "features/account/signin/AuthorizationPage.h"

#include "core/market/CountryContainer.h"
#include "core/names/SubPageId.h"
#include "engine/motion/TweenAnimation.h"
#include "services/popups/ShowPopup.h"
#include "shell/fields/PadInput.h"

namespace features::account {

void AuthorizationPage::OnCreate() {
  DefaultSubPage::OnCreate();
  continueBtn->Clicked.Subscribe(this, &AuthorizationPage::Continue);
  does = continueBtn->NeedBelow<Text>(Inactive::Include)->GetTerm();
  for (const Link& link : links) {
    link.button->Clicked.Subscribe(this, [this, page = link.page] { LeadTo(page); });
    if (link.needsEmail) link.button->Host()->SetActive(CountryContainer::Current().isAttachEmailPageAvailable);
  }
  for (auto* one : GetAllBelow<ValidatedField>()) {
    one->Changed.Subscribe(this, &AuthorizationPage::OnChanged);
    one->Field()->Submitted.Subscribe(this, &AuthorizationPage::Continue);
  }
  Wait(false);
}

void AuthorizationPage::Initialize(StepsPage& page) {
  owner = &page;
  ResetFields();
}

void AuthorizationPage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  if (auto* motion = Get<TweenAnimation>()) motion->Play("show");
  Wait(false);
  ShowError({});
}

void AuthorizationPage::Deactivate() {
  ++visit;
  ClosePad();
  DefaultSubPage::Deactivate();
}

void AuthorizationPage::ClosePad() {
  for (auto* one : GetAllBelow<PadInput>()) one->Close();
}

bool AuthorizationPage::StepBack() {
  if (BackPage() == SubPageId::None) return false;
  Owner().ChangeSubPage(BackPage());
  return true;
}

void AuthorizationPage::LeadTo(SubPageId step) {
  for (auto* one : Owner().GetAllBelow<AuthorizationPage>(Inactive::Include))
    if (one->SubPage() == step) one->OpenedFrom(SubPage());
  Owner().ChangeSubPage(step);
}

void AuthorizationPage::OnChanged() {
  ShowError({});
  SetContinueButtonInteractivity();
}

void AuthorizationPage::SetContinueButtonInteractivity() {
  continueBtn->SetInteractable(!isWaiting && CanContinue());
  if (!missing.empty()) continueBtn->NeedBelow<Text>(Inactive::Include)->SetTerm(IsComplete() ? does : missing);
}

void AuthorizationPage::Continue() {
  if (!isActive || isWaiting) return;
  if (CanContinue()) OnContinueClick();
  else OnIncomplete();
}

void AuthorizationPage::CompleteSignIn(std::function<void()> signedIn) {
  NeedController<AuthorizationController>()->CompleteSignIn(std::move(signedIn));
}

void AuthorizationPage::Wait(bool on) {
  isWaiting = on;
  if (waiting) waiting->SetActive(on);
  SetContinueButtonInteractivity();
}

void AuthorizationPage::ShowError(std::string_view term) {
  if (!errorText) return;
  errorText->SetTerm(term);
  errorText->Host()->SetActive(!term.empty());
}

AuthorizationProxy::Fail AuthorizationPage::Refused(std::function<void(ServerError)> handler, const char* unexplained) {
  Wait(true);
  ShowError({});
  ClosePad();
  return WhileAlive(this, [this, handler, unexplained, asked = visit](const Refusal& refusal) {
    if (asked != visit) return;
    Wait(false);
    auto known = std::ranges::find(errorsLocalizationKeys, refusal.error, &ErrorMainText::Error);
    const bool isKnown = known != errorsLocalizationKeys.end();
    bool isBare = unexplained && !refusal.isExplained && !refusal.isLost;
    if (isKnown && !known->IsInLine) ShowPopup(PopupData::Universal, "Error", known->Key.c_str(), {"Close"});
    else ShowError(isKnown ? known->Key : isBare ? unexplained : refusal.term);
    if (handler) handler(refusal.error);
  });
}

AuthorizationProxy::Success AuthorizationPage::Done(std::function<void()> next) {
  return WhileAlive(this, [this, next, asked = visit] {
    if (asked != visit) return;
    Wait(false);
    next();
  });
}

}  // namespace features::account
