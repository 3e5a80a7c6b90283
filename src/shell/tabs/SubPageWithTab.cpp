/*
 * Shows and hides the contents of a tab through the enabled state of their canvas.
 */
#include "shell/tabs/SubPageWithTab.h"

namespace shell {
namespace {
const Component::Known<SubPageWithTab> contents;
const Component::Known<DefaultSubPageWithTab> subPage;
}  // namespace

void SubPageWithTab::Init(Canvas* own) {
  canvas = own;
  Show(isOpen);
}

void SubPageWithTab::Show(bool on) {
  isOpen = on;
  if (canvas) canvas->SetEnabled(on);
}

void DefaultSubPageWithTab::OnCreate() {
  elements.Collect(*this);
  if (!canvas) canvas = Get<Canvas>();
  if (canvas) canvas->SetEnabled(false);
}

void DefaultSubPageWithTab::Switch(bool on) {
  Show(on);
  // Set before the event, so that a listener that asks IsActive gets the new state.
  isActive = on;
  TabStateChanged.Raise(on, this);
}

}  // namespace shell
