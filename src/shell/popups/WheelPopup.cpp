#include "shell/popups/WheelPopup.h"

#include "core/IPlayer.h"
#include "engine/base/Text.h"

namespace shell {
namespace {
const Component::Known<WheelPopup> known;
}

void WheelPopup::Initialize(int variantId) {
  PopupStandard::Initialize(variantId);
  callback = nullptr;
}

void WheelPopup::Spread(const std::string& list, const std::vector<Ref<Text>>& rows) {
  auto parts = Split(list, ",");
  for (size_t i = 0; i < rows.size(); ++i) {
    if (!rows[i]) continue;
    std::string part = i < parts.size() ? parts[i] : "";
    rows[i]->SetText(part);
    rows[i]->Host()->SetActive(!part.empty());
  }
}

void WheelPopup::UpdateImage(bool haveSecretWheel, bool haveSuperWheel, bool haveFortuneWheel) {
  const bool have[] = {haveSecretWheel, haveSuperWheel, haveFortuneWheel};
  for (size_t i = 0; i < icons.size() && i < std::size(have); ++i)
    if (icons[i]) icons[i]->SetActive(have[i]);
}

void WheelPopup::Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  PopupStandard::Hide(showPosition, hidePosition, background);
  auto missed = std::exchange(callback, nullptr);
  bool isHis = shownTo == -1 || shownTo == CurrentPlayer();  // the next player's wheels are his own matter
  if (missed && isHis) missed();
}

void WheelPopup::OnClickOk() {
  callback = nullptr;
  PopupStandard::OnClickOk();
}

}  // namespace shell
