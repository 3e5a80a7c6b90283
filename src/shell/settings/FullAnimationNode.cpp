#include "shell/settings/FullAnimationNode.h"

#include "core/market/CountryContainer.h"
#include "engine/files/Preferences.h"

namespace shell {
namespace {
constexpr const char* key = "UseFullAnimations";  // 0 is on
}

bool FullAnimationNode::NeedFullAnimation() const {
  const CountryData& market = CountryContainer::Current();
  if (market.typeShowAnimation == TypeShowAnimation::AlwaysOn) return true;
  if (market.typeShowAnimation == TypeShowAnimation::AlwaysOff) return false;
  return Preferences::Shared().GetInt(key, market.HasDeviceRestrictions() ? 1 : 0) == 0;
}

void FullAnimationNode::FastChangeUseFullAnimation(bool on) {
  ++choices;
  Preferences::Shared().Set(key, on ? 0 : 1);
  Preferences::Shared().Save();
}

}  // namespace shell
