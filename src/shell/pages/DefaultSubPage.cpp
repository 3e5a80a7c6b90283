#include "shell/pages/DefaultSubPage.h"

namespace shell {
namespace {
const Component::Known<DefaultSubPage> known;
}

void DefaultSubPage::OnCreate() {
  if (!disabledCanvas) disabledCanvas = Get<Canvas>();
  elements.Collect(*this);
  if (disabledCanvas) disabledCanvas->SetEnabled(false);
}

void DefaultSubPage::Activate(const Param&) {
  if (disabledCanvas) disabledCanvas->SetEnabled(true);
  isActive = true;
  onActivated.Run();
  Activated.Raise();
}

void DefaultSubPage::Deactivate() {
  if (disabledCanvas) disabledCanvas->SetEnabled(false);
  isActive = false;
  onDeactivated.Run();
  Deactivated.Raise();
}

void DefaultSubPage::ChangeStatePage() {
  if (disabledCanvas) disabledCanvas->SetEnabled(isActive);
  elements.Tell(isActive);
}

}  // namespace shell
