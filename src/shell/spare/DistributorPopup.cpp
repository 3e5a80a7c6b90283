/*
 * Passes the calls of a popup on to one of several designs found below it. OnCreate collects the
 * designs, Initialize picks one by its id and links them all to this popup, and Show, Hide and
 * UpdateData then go to the picked one. A design closes by raising ClickHide, which the popup
 * hands on as its own.
 */
#include "shell/spare/DistributorPopup.h"

#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Action.h"

namespace shell {
namespace {
const Component::Known<DistributorPopup> distributor;
const Component::Known<StandardPopupVariant> standard;
const Action::Known close("Close", &StandardPopupVariant::Close);
}  // namespace

void DistributorPopup::OnCreate() {
  // Inactive designs are included, since all but one are inactive after Initialize.
  for (StandardPopupVariant* variant : GetAllBelow<StandardPopupVariant>(Inactive::Include))
    popupsVariant.push_back(variant);
}

StandardPopupVariant* DistributorPopup::Current() const {
  // Looks for the wanted id first and then for 0: if 3 is asked for and no design has it, design 0
  // is used. Without that one too, the result is null.
  for (int id : {currentVariantId, 0})
    for (const auto& variant : popupsVariant)
      if (variant && variant->StateId() == id) return variant;
  return nullptr;
}

void DistributorPopup::Initialize(int variantId) {
  PopupBase::Initialize(variantId);
  // Set before the loop, as Current depends on it.
  currentVariantId = variantId;
  for (const auto& variant : popupsVariant) {
    if (!variant) continue;
    variant->SetActiveVariant(variant.Get() == Current());
    variant->Initialize();
    variant->SetPopup(this);
    variant->ClickHide.Subscribe(this, &DistributorPopup::OnClickHide);
  }
}

void DistributorPopup::Show(Vec2 show, Vec2 hide, PopupBackgroundController* background) {
  Host()->SetActive(true);
  Host()->SetLocalPosition({});
  NoteSeen();
  StandardPopupVariant* variant = Current();
  // Logged even when design 0 can stand in, so a missing design is noticed.
  if (!variant || variant->StateId() != currentVariantId)
    MQLogger::LogError("No popup found for variant " + std::to_string(currentVariantId));
  if (variant) return variant->Show(show, hide, background);
  CallLater(this, 0, [this] { InvokeClickHide(); });  // otherwise the popups behind it would wait for ever
}

void DistributorPopup::Hide(Vec2 show, Vec2 hide, PopupBackgroundController* background) {
  if (StandardPopupVariant* variant = Current()) variant->Hide(show, hide, background);
}

void DistributorPopup::UpdateData(const Param& data) {
  if (StandardPopupVariant* variant = Current()) variant->UpdateData(data);
}

void StandardPopupVariant::Show(Vec2 show, Vec2 hide, PopupBackgroundController* background) {
  if (background) background->Darkened();
  // An earlier Hide may still be moving the panel, and two tweens would fight over its position.
  KillTweens(this);
  KillTweens(Panel());
  Host()->SetActive(true);
  // Starts from the hidden place, so that the panel slides in.
  Panel()->SetLocalPosition(hide);
  MoveLocalTo(Panel(), show, PopupBase::AnimTime).SetEase(Ease::OutBack);
}

void StandardPopupVariant::Hide(Vec2, Vec2 hide, PopupBackgroundController* background) {
  if (background) background->Undarkened(false);
  KillTweens(Panel());
  MoveLocalTo(Panel(), hide, PopupBase::AnimTime).SetEase(Ease::InCubic);
  // The object stays active until the slide is over, or the way out would not be seen.
  CallLater(this, PopupBase::AnimTime, [this] { Host()->SetActive(false); });
}

}  // namespace shell
