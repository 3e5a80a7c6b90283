#include "shell/menu/LeftPanelButton.h"

#include "core/ControllersManager.h"
#include "engine/base/EnumNames.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {
const Component::Known<LeftPanelButton> known;
constexpr int firstOwn = 1'000'000;  // numbers of rows that no enumeration names
}  // namespace

LeftPanelButtonType TypeOf(core::PageId page) {
  std::string name = NameOf(page);
  if (auto known = ParseEnum<LeftPanelButtonType>(name)) return *known;
  AddToEnum<LeftPanelButtonType>(firstOwn + static_cast<int>(page), name, "the menu");
  return static_cast<LeftPanelButtonType>(firstOwn + static_cast<int>(page));
}

void LeftPanelButton::OnCreate() {
  if (!button) button = Get<Button>();
  if (!button) return;
  button->Clicked.Subscribe(this, &LeftPanelButton::OnClick);
  colors = button->GetColors();
}

void LeftPanelButton::OnStart() {
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &LeftPanelButton::OnPageChanged);
}

void LeftPanelButton::OnPageChanged(IPage* page) {
  if (!button) return;
  isSelect = page->PageIdentifier() == pageid;
  ColorBlock shown = colors;
  // Also under the finger that chose it.
  if (isSelect) shown.normal = shown.selected = shown.pressed = colors.highlighted;
  button->SetEnabled(true);
  button->SetColors(shown);
  button->SetEnabled(!isSelect);
  if (!animation || !animation->Has("hover")) return;
  if (isSelect) animation->Complete("hover");
  else animation->PlayBackwards("hover");
}

void LeftPanelButton::OnPointerEnter(PointerEvent&) { Hover(true); }
void LeftPanelButton::OnPointerExit(PointerEvent&) { Hover(false); }

void LeftPanelButton::Hover(bool on) {
  if (!isSelect && animation && animation->Has("hover")) {
    if (on) animation->Play("hover");
    else animation->PlayBackwards("hover");
  }
  if (isActive && caption) caption->SetBold(on);
}

void LeftPanelButton::SetActiveStatus(bool active) {
  isActive = active;
  if (button) button->SetInteractable(active);
  ShowRow();
}

void LeftPanelButton::Force(bool allowed) {
  isAllowed = allowed;
  ShowRow();
}

// Both may name the same row: then it takes both to show it.
void LeftPanelButton::ShowRow() {
  bool isSame = setActiveObj.Get() == forceSetActiveObj.Get();
  if (forceSetActiveObj) forceSetActiveObj->SetActive(isAllowed && (isActive || !isSame));
  if (setActiveObj && !isSame) setActiveObj->SetActive(isActive);
}

}  // namespace shell
