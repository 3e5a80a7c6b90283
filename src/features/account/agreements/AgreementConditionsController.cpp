#include "features/account/agreements/AgreementConditionsController.h"

#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "engine/data/Localization.h"

namespace features::account {
namespace {

const Component::Known<AgreementConditionTextController> text;
const Component::Known<AgreementCondition> condition;
const Component::Known<AgreementConditionsController> list;

void OpenDocument(const std::string& term) {
  std::string address = term.empty() ? "" : Term(term);
  auto* transport = GetController<INetworkTransportSystem>();
  if (!address.empty() && transport) transport->OpenLink(address);
}

}  // namespace

void AgreementConditionTextController::CollapseText() {
  auto* manager = GetController<PersonalAgreementsManager>();
  textMeshPro->SetTerm(manager && manager->IsEnabledOnRemoteConfig() ? terms.Short : terms.Full);
}

void AgreementConditionTextController::OnPointerClick(PointerEvent& event) {
  std::string link = textMeshPro->LinkAt(event.place);
  if (link == "ID_Collapse") textMeshPro->SetTerm(terms.Short);
  if (link == "ID_Expand") {
    ExpandText.Raise(this);
    textMeshPro->SetTerm(terms.Full);
  }
  if (link == "ID1_link") OpenDocument(terms.Link1);
  if (link == "ID2_link") OpenDocument(terms.Link2);
}

void AgreementCondition::OnCreate() {
  btnAgreement->Changed.Subscribe(this, [this](bool on) { AgreementStateChanged.Raise(typeAgreement, on); });
}

void AgreementCondition::UpdateState(bool state, bool isInteractable) {
  btnAgreement->SetOnSilently(state);
  btnAgreement->SetInteractable(isInteractable);
}

void AgreementConditionsController::OnCreate() {
  for (auto* one : GetAllBelow<AgreementCondition>(Inactive::Include)) {
    conditions.emplace_back(one);
    one->AgreementStateChanged.Subscribe(
        this, [this](TypeAgreement type, bool on) { AgreementStateChanged.Raise(type, on); });
  }
  for (auto* one : GetAllBelow<AgreementConditionTextController>(Inactive::Include)) {
    texts.emplace_back(one);
    one->ExpandText.Subscribe(this, &AgreementConditionsController::OnExpand);
  }
}

void AgreementConditionsController::SetAgreementState(TypeAgreement type, bool value, bool isInteractable,
                                                      bool isActive) {
  for (const auto& one : conditions)
    if (one->Type() == type) {
      one->UpdateState(value, isInteractable);
      one->Host()->SetActive(isActive);
    }
}

bool AgreementConditionsController::GetAgreementState(TypeAgreement type) const {
  return std::ranges::any_of(conditions, [&](const auto& one) { return one->Type() == type && one->IsGiven(); });
}

Choice AgreementConditionsController::Given() const {
  Choice choice;
  for (const auto& one : conditions)
    if (one->Host()->IsActive()) choice[one->Type()] = one->IsGiven();
  return choice;
}

void AgreementConditionsController::CollapseAllTexts() {
  for (const auto& one : texts) one->CollapseText();
}

void AgreementConditionsController::OnExpand(AgreementConditionTextController* opened) {
  for (const auto& one : texts)
    if (one != opened) one->CollapseText();
}

}  // namespace features::account
