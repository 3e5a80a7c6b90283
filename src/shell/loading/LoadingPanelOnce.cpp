#include "shell/loading/LoadingPanelOnce.h"

#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {
const Component::Known<LoadingPanelOnce> known;
}

void LoadingPanelOnce::Init(const std::vector<int>& tabs) {
  for (int tab : tabs) wasShown[tab] = false;
  if (!text) return;
  std::string translated = Term(translationKey);
  if (translated.empty()) text->SetText(defaultText);
  else text->SetTerm(translationKey);
}

bool LoadingPanelOnce::ShowLoadingPanel(int tab) {
  auto found = wasShown.find(tab);
  if (found == wasShown.end() || found->second) return false;
  found->second = true;
  hiding.Kill();
  SetActive(group, true);
  currentIndex = tab;
  return true;
}

void LoadingPanelOnce::HideLoadingPanel() {
  hiding.Kill();
  if (!group) return;
  hiding = FadeTo(group, 0, durationHide);
  hiding.OnComplete([this] { DeactivateFast(); });
}

void LoadingPanelOnce::DeactivateFast() {
  hiding.Kill();
  SetActive(group, false);
}

void LoadingPanelOnce::ResetLoadingPanel() {
  for (auto& [tab, shown] : wasShown) shown = false;
}

void LoadingPanelOnce::Mark(int tab, bool shown) {
  if (auto found = wasShown.find(tab); found != wasShown.end()) found->second = shown;
}

}  // namespace shell
