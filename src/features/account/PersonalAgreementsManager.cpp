/*
 * Sends the player's changed agreements to the casino in two requests: the first fetches the
 * record as the server has it, the second returns it with the changes laid over it. The changes
 * wait in `changes` and `data` until the server has accepted them.
 */
#include "features/account/PersonalAgreementsManager.h"

#include "api/INetworkTransportSystem.h"
#include "api/requests/AccountRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "engine/scene/World.h"

namespace features::account {
namespace {

const Component::Known<PersonalAgreementsManager> known("PersonalAgreementsManager");

// Whoever asked tells the player himself what went wrong.
void Ask(Request request) {
  request->ignoreErrorHandler = true;
  GetController<INetworkTransportSystem>()->SendRequest(std::move(request));
}

}  // namespace

void PersonalAgreementsManager::OnCreate() { ControllersManager::Instance().AddController(this); }

// Without a remote config the agreements count as switched off.
bool PersonalAgreementsManager::IsEnabledOnRemoteConfig() const {
  auto* remote = GetController<RemoteConfig>();
  return remote && remote->GetJsonValue(RemoteConfigParam::PersonalAgreements)["enabled"].Bool();
}

void PersonalAgreementsManager::SendPersonalAgreements(std::function<void()> success, std::function<void()> fail) {
  if (!IsEnabledOnRemoteConfig() || !GetController<INetworkTransportSystem>()) {
    LogError("the casino takes no agreements now");
    // Fails later rather than inside this call, so the caller can finish its own work first, as
    // with an answer from the network.
    return World::Current().Later(std::move(fail));
  }
  // The record is fetched anew for each sending, so agreements the player hasn't touched go back
  // as the server gave them. If it holds SMS and PUSH as true and only PUSH was changed to false,
  // SMS is still sent as true.
  Ask(AccountRequests::GetPersonalAgreements(
      CurrentToken(), WhileAlive(this, [this, success, fail](const ReqEvtArgs& answer) {
        if (!answer.IsSuccessResponse()) return fail();
        SendChanged(ReadRecord<PersonalData>(answer.parsedContent), success, fail);
      })));
}

void PersonalAgreementsManager::SendChanged(PersonalData record, std::function<void()> success,
                                            std::function<void()> fail) {
  for (auto [type, value] : changes) record.UpdateAgreement(type, value);
  // Absent data leaves that part of the fetched record as it is.
  if (data) record.UpdateAgreementData(*data);
  Ask(AccountRequests::SendPersonalAgreements(CurrentToken(), record.ToJson(),
                                              WhileAlive(this, [this, success, fail](const ReqEvtArgs& answer) {
                                                // On failure the changes stay, and the next sending
                                                // tries them again.
                                                if (!answer.IsSuccessResponse()) return fail();
                                                // Emptied before `success` runs, so that changes
                                                // made from within it aren't lost.
                                                changes.clear();
                                                data.reset();
                                                success();
                                              })));
}

}  // namespace features::account
