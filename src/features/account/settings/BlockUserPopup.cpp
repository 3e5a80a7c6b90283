#include "features/account/settings/BlockUserPopup.h"

#include "engine/data/Localization.h"

namespace features::account {
namespace {

const Component::Known<BlockUserPopup> known;

}  // namespace

void BlockUserPopup::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  for (const auto& one : reasons) {
    one->SetOnSilently(false);
    one->Changed.Subscribe(this, &BlockUserPopup::OnReason);
  }
  inputField->SetText("");
}

void BlockUserPopup::OnReason(bool) {
  bool hasReason = std::ranges::any_of(reasons, [](const auto& one) { return one->IsOn(); });
  MakeButtonInteractable(0, hasReason);
  UpdateButtonText(0, Term(hasReason ? "Delete" : "LeaveMissing"));
}

std::string BlockUserPopup::Reason() const {
  auto chosen = std::ranges::find_if(reasons, [](const auto& one) { return one->IsOn(); });
  return chosen == reasons.end() ? "" : (*chosen)->Host()->Parent()->NeedBelow<Text>()->GetText();
}

}  // namespace features::account
