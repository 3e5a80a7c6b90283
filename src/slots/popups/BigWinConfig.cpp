#include "slots/popups/BigWinConfig.h"

#include "core/ControllersManager.h"
#include "core/names/RemoteConfigParam.h"
#include "core/remote/RemoteConfigParamsMapping.h"

namespace slots {
namespace {
const Component::Known<BigWinRemoteConfig> known;
}

float InBets(Decimal win, Decimal bet) {
  return bet > 0 ? static_cast<float>(win.DividedBy(bet, 8).Rounded(1, Rounding::HalfEven).ToDouble()) : 0;
}

BigWinPopupType GetWinType(const std::vector<BigWinValue>& values, float relWin, BigWinPopupType otherwise) {
  auto reached =
      std::find_if(values.rbegin(), values.rend(), [&](const BigWinValue& one) { return one.value <= relWin; });
  return reached == values.rend() ? otherwise : reached->winType;
}

const BigWinValue* BigWinPopupConfig::Find(BigWinPopupType type) const {
  auto found =
      std::find_if(winValues.begin(), winValues.end(), [&](const BigWinValue& one) { return one.winType == type; });
  return found == winValues.end() ? nullptr : &*found;
}

// Values that the casino doesn't send keep their default.
void BigWinPopupConfig::UpdateData(const BigWinRemoteConfigData& remote) {
  static const auto usual = ReadValue<BigWinRemoteConfigData>(
      Json::Parse(RemoteConfigParamsMapping::GetDefaultValue(RemoteConfigParam::BigWinConfig)).value_or(Json()));
  countSpeed = remote.CountSpeed;
  for (BigWinValue& one : winValues) {
    if (one.winType == BigWinPopupType::Default) continue;
    size_t title = static_cast<size_t>(one.winType) - 1;
    one.value = title < remote.Multipliers.size() ? remote.Multipliers[title] : usual.Multipliers.at(title);
  }
}

void BigWinRemoteConfig::OnStart() { CoWaitForConfig(); }

Routine BigWinRemoteConfig::CoWaitForConfig() {
  while (!(remoteConfig = GetController<RemoteConfig>())) co_await NextFrame();
  remoteConfig->RemoteValuesReceived.Subscribe(this, &BigWinRemoteConfig::OnRemoteValuesReceived);
  remoteConfig->RemoteValuesErrorReceived.Subscribe(this, &BigWinRemoteConfig::OnRemoteValuesReceived);
  OnRemoteValuesReceived();
}

// If the casino has sent nothing, or nothing readable, this is the default.
void BigWinRemoteConfig::OnRemoteValuesReceived() {
  BigWinRemoteConfigData =
      remoteConfig->GetDeserializableJsonValue<slots::BigWinRemoteConfigData>(RemoteConfigParam::BigWinConfig);
  if (config) config->UpdateData(*BigWinRemoteConfigData);
}

}  // namespace slots
