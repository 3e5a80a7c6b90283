#include "shell/loading/LoadCommands.h"

#include "api/Asking.h"
#include "api/requests/ServiceRequests.h"
#include "core/IPlayer.h"
#include "models/GameData.h"

namespace shell {

void LobbyInfoCommand::Ask(size_t step) {
  constexpr Route steps[] = {ServiceRequests::promo, ServiceRequests::tiles, ServiceRequests::lobby};
  if (step == std::size(steps)) return End();
  // If another player was signed in meanwhile, his lobby is asked for from the start.
  auto next = WhileAlive(this, [this, step, player = CurrentPlayer()](const ReqEvtArgs&) {
    Ask(player == -1 || player == CurrentPlayer() ? step + 1 : 0);
  });
  api::Ask(steps[step], next);
}

// The lobby also opens without a profile: pages that need it ask again.
void ProfileCommand::Run() {
  if (GetModel<ProfileModel>()->IsLoaded) return End();
  proxy.GetProfileData([this] { End(); }, [this] { End(); });
}

void ModelCommandBase::Run() {
  auto answered = [this, callback = request->callback](const ReqEvtArgs& answer) {
    if (callback) callback(answer);
    End();
  };
  auto copy = std::make_shared<RequestInfo>(*request);
  copy->isQuiet = false;
  Ask(copy, WhileAlive(this, answered));
}

void ParsableLoadCommand::Run() {
  if (!isForceUpdate) source.ModelUpdated.Subscribe(this, &ParsableLoadCommand::OnUpdated);
  source.UpdateModel();
  if (isForceUpdate) End();
}

}  // namespace shell
