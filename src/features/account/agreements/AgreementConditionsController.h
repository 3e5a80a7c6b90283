#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "features/account/agreements/PersonalAgreementsManager.h"

namespace features::account {

// What the player agrees to in a few words, and the whole of it once he taps there. Links in it lead to documents.
// "terms": "short", "full", "link1", "link2".
class AgreementConditionTextController : public Component, public IPointerClick {
 public:
  void CollapseText();
  Event<AgreementConditionTextController*> ExpandText;

  void OnStart() override { CollapseText(); }
  void OnPointerClick(PointerEvent& event) override;

 private:
  struct Terms {
    std::string Short = field("short"), Full = field("full"), Link1 = field("link1"), Link2 = field("link2");
  };
  Ref<Text> textMeshPro = field("text");
  Terms terms = field("terms");
};

// One consent: a box to tick, and its text.
class AgreementCondition : public Component {
 public:
  TypeAgreement Type() const { return typeAgreement; }
  bool IsGiven() const { return btnAgreement->IsOn(); }
  void UpdateState(bool state, bool isInteractable);  // raises nothing
  Event<TypeAgreement, bool> AgreementStateChanged;   // the player's own changes

  void OnCreate() override;

 private:
  TypeAgreement typeAgreement = field("typeAgreement", TypeAgreement::PUBLIC_CONTRACT);
  Ref<Toggle> btnAgreement = field("btnAgreement");
};

// The list of consents. It only shows them; whoever owns it decides what a change means.
class AgreementConditionsController : public Component {
 public:
  void SetAgreementState(TypeAgreement type, bool value, bool isInteractable, bool isActive);
  bool GetAgreementState(TypeAgreement type) const;
  Choice Given() const;  // each that is shown, ticked or not
  void CollapseAllTexts();
  void SetVisibleTitleSmsPushEmail(bool on) { Show(titleSmsPushEmail, on); }
  void SetVisibleTitleAdditional(bool on) { Show(titleAdditional, on); }
  Event<TypeAgreement, bool> AgreementStateChanged;

  void OnCreate() override;

 private:
  static void Show(const Ref<Object>& title, bool on) {
    if (title) title->SetActive(on);
  }
  void OnExpand(AgreementConditionTextController* opened);

  Ref<Object> titleSmsPushEmail = field("titleSmsPushEmail"), titleAdditional = field("titleAdditional");
  std::vector<Ref<AgreementCondition>> conditions;
  std::vector<Ref<AgreementConditionTextController>> texts;
};

}  // namespace features::account
