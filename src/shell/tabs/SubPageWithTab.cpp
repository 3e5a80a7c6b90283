#include "shell/tabs/SubPageWithTab.h"

namespace shell {
namespace {
const Component::Known<SubPageWithTab> contents;
const Component::Known<DefaultSubPageWithTab> subPage;
}  // namespace

void SubPageWithTab::Init(Canvas* own) {
  canvas = own;
  Show(isWanted);
}

void SubPageWithTab::Show(bool on) {
  isWanted = on;
  if (canvas) canvas->SetEnabled(on);
}

void DefaultSubPageWithTab::OnCreate() {
  elements.Collect(*this);
  if (!canvas) canvas = Get<Canvas>();
  if (canvas) canvas->SetEnabled(false);
}

void DefaultSubPageWithTab::Switch(bool on) {
  if (canvas) canvas->SetEnabled(on);
  isActive = on;
  OnActiveStateChangedWithTab.Raise(on, this);
}

}  // namespace shell
