#include "features/wheels/WheelProxy.h"

#include "api/requests/AccountRequests.h"
#include "api/requests/GameRequests.h"
#include "core/IPlayer.h"
#include "core/names/GameName.h"
#include "engine/base/Text.h"
#include "features/wheels/WheelRequests.h"

namespace features::wheels {
namespace {

std::string Address(const WheelProxy& wheel, const std::string& step) {
  std::string name = wheel.game == GameName::SecretWheel  ? "secretWheel" + std::to_string(wheel.id)
                     : wheel.game == GameName::SuperWheel ? "superWheel"
                                                          : "wheelOfFortune";
  return "/api/v2/" + name + "/" + step;
}

}  // namespace

// The page itself says what went wrong, and goes on with what the casino has.
Request WheelProxy::ConfirmBonusBalance() const {
  return Quietly(GameRequests::ConfirmBonusBalance(Address(*this, "confirmBonusBalance")));
}
Request WheelProxy::PlayGame() const { return Quietly(GameRequests::PlayGame(1, {}, Address(*this, "play"))); }
Request WheelProxy::RecoverGame() const { return Quietly(GameRequests::RecoverGame(Address(*this, "recover"))); }
Request WheelProxy::FinishGame() const { return Quietly(GameRequests::FinishGame(Address(*this, "finish"))); }
Request WheelProxy::LoadAllWheels() { return Quietly(WheelRequests::LoadAllWheels("/api/v2/lobby/wheels")); }
Request WheelProxy::AskForBalance() { return Quietly(AccountRequests::GetProfile()); }

WheelsGameData WheelsGameData::Read(const Json& answer) {
  WheelsGameData data;
  for (const auto& [key, wheel] : answer.Entries()) {
    if (!wheel.IsObject()) continue;
    auto lobby = [&] { return ReadRecord<LobbyWheelData>(wheel); };
    if (key == "WHEEL_OF_FORTUNE") data.fortune = {{-1, lobby()}};
    if (key == "SUPER_WHEEL") data.super = {{-1, lobby()}};
    if (key.find("SECRET_WHEEL") == key.npos) continue;
    if (auto id = ParseWhole(key.substr(key.rfind('_') + 1))) data.secret.push_back({static_cast<int>(*id), lobby()});
  }
  return data;
}

}  // namespace features::wheels
