/*
 * Applies the decisions of the panel to objects in the scene. One component switches a whole block
 * on or off; the other turns a state into a list of element names, sets the padding for that list
 * and then shows the elements named in it and hides the rest.
 */
#include "shell/toppanel/TopPanelPart.h"

#include "core/IPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"

namespace shell {
namespace {
const Component::Known<TopPanelPart> part;
const Component::Known<TopPanelCommonPart> common;

using Names = std::vector<TopPanelElementName>;
// An empty list and nullopt differ: the empty one hides all elements, while nullopt, as for
// RegisterButton or WithoutOverride, makes ApplyState leave elements and padding as they were.
std::optional<Names> ElementsOf(TopPanelCommonPartState state) {
  using enum TopPanelElementName;
  switch (state) {
    case TopPanelCommonPartState::None:
    case TopPanelCommonPartState::LoginButton:
      return Names{};
    case TopPanelCommonPartState::AllElements:
      // BalanceButton has to stay first, since ApplyPadding looks at names[0] to choose the
      // padding.
      return Names{BalanceButton, BalanceLabel, LoginButton, Tutorial};
    case TopPanelCommonPartState::BalanceField:
      return Names{BalanceLabel};
    default:
      return std::nullopt;
  }
}
}  // namespace

void TopPanelPart::Switch(bool on) {
  isActive = on;
  Host()->SetActive(on);
}

void TopPanelPart::SetButtonInteractable(bool interactable) {
  if (auto* button = Get<Button>()) button->SetInteractable(interactable);
}

void TopPanelCommonPart::ApplyState(TopPanelCommonPartState state) {
  auto names = ElementsOf(state);
  if (!names) return;
  ApplyPadding(*names);
  for (const auto& element : elements)
    if (element.Element) element.Element->SetActive(std::ranges::count(*names, element.Name) > 0);
}

// The layout group is looked for on the object of the first element only, and just its right
// padding changes. With a left padding of 8 and paddingRightDefault 12, AllElements gives 8 on the
// right if IsDemo() holds, or else 12.
void TopPanelCommonPart::ApplyPadding(std::span<const TopPanelElementName> names) {
  Object* first = elements.empty() ? nullptr : elements.front().Element.Get();
  auto* group = first ? first->Get<HorizontalLayoutGroup>() : nullptr;
  if (names.empty() || !group) return;
  Insets padding = group->GetPadding();
  bool isDemo = IsDemo();
  if (names.size() == 1 && names[0] == TopPanelElementName::BalanceLabel)
    padding.right = static_cast<float>(paddingRightBalance);
  else if (names[0] == TopPanelElementName::BalanceButton)
    padding.right = isDemo ? padding.left : static_cast<float>(paddingRightDefault);
  group->SetPadding(padding);
}

}  // namespace shell
