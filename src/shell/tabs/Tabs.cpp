/*
 * Connects tab buttons with their contents and moves the plate that marks the selected button.
 * DefaultTabSubPage passes a tap to the page navigator and then raises TabClicked; SubPageTab only
 * raises TabClicked, and its canvas changes when SetTab is called. TabPlate depends on neither: it
 * looks for the selected button itself, late in the frame.
 */
#include "shell/tabs/Tabs.h"

#include "core/names/SubPageId.h"

namespace shell {
namespace {
const Component::Known<DefaultTabSubPage> subPageTab;
const Component::Known<SubPageTab> localTab;
const Component::Known<TabPlate> tabPlate;
constexpr float slideTime = 0.2f;

// The button that a tab was given, or the one on its object.
void Listen(Component* tab, Ref<MarquellRulesPartButton>& button) {
  if (!button) button = tab->GetBelow<MarquellRulesPartButton>(Inactive::Include);
  // Index 0 will do for each tab, because the OnClick handlers ignore the number. The button keeps
  // its look until the first Select.
  if (button) button->Init(0, false);
}
}  // namespace

void DefaultTabSubPage::Init(IPageNavigator* navigator) {
  pageNavigator = navigator;
  Listen(this, partButton);
  if (partButton) partButton->Click.Subscribe(this, &DefaultTabSubPage::OnClick);
}

void DefaultTabSubPage::OnClick(int) {
  if (pageNavigator) pageNavigator->TryActivateSubPage(SubPageId());
  TabClicked.Raise(this);
}

void DefaultTabSubPage::SetSelected(bool selected) {
  if (partButton) partButton->Select(selected);
}

void DefaultTabSubPage::RecycleObjects() {
  if (defaultSubPageWithTab) defaultSubPageWithTab->RecycleObjects();
}

SubPageId DefaultTabSubPage::SubPageId() const {
  return defaultSubPageWithTab ? defaultSubPageWithTab->SubPage() : core::SubPageId::None;
}

void SubPageTab::Init() {
  Listen(this, partButton);
  if (partButton) partButton->Click.Subscribe(this, &SubPageTab::OnClick);
  if (subPageWithTab) subPageWithTab->Init(canvas);
}

void SubPageTab::SetTab(TypeTabsSubPage shown) {
  bool on = shown == type;
  // The canvas serves as the memory of the state. If it already matches, or there is none, the
  // button is not touched either.
  if (!canvas || canvas->IsEnabled() == on) return;
  canvas->SetEnabled(on);
  if (partButton) partButton->Select(on);
}

void SubPageTab::SetData(const Param& data) {
  if (subPageWithTab) subPageWithTab->SetData(data);
}

void SubPageTab::SelectTab(bool select) {
  isSelected = select;
  if (partButton) partButton->Select(select);
}

void TabPlate::OnLateFrame() {
  if (!plate || !Host()->IsShown()) return;
  MarquellRulesPartButton* selected = nullptr;
  for (auto* tab : GetAllBelow<MarquellRulesPartButton>())
    if (tab->IsSelected()) selected = tab;
  plate->SetActive(selected != nullptr);
  // `shown` is left as it is here, so the next selection can slide from the last place.
  if (!selected) return;
  std::pair target{selected->Host()->LocalPosition(), selected->Host()->Size()};
  bool wasShown = shown;
  // The place is stored on each pass that gets here, which also catches a selected button that was
  // moved or resized. In that case the plate jumps after it; it slides only from one button to
  // another.
  if (std::exchange(place, target) == target && shown == selected) return;
  bool slides = wasShown && shown != selected;
  shown = selected;
  move.Kill();
  size.Kill();
  // A local position refers to the pivot, so the plate needs the button's pivot to cover it
  // exactly.
  plate->SetPivot(selected->Host()->Rect().pivot);
  if (!slides) {
    plate->SetLocalPosition(target.first);
    return plate->SetSize(target.second);
  }
  move = MoveLocalTo(plate, target.first, slideTime);
  size = SizeTo(plate, target.second, slideTime);
  for (const Tween& one : {move, size}) one.SetEase(Ease::OutCubic);
}

}  // namespace shell
