/*
 * Owns the models and hands each network answer to all of them in the order in which they were
 * added. Init ties the store to the present transport, and OnResponseReceived then passes on
 * whatever has an object as its content. A change of player empties the models through
 * OnPlayerChanged, while ResetModels empties the whole set itself.
 */
#include "models/GameData.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/MaskSecrets.h"
#include "engine/base/Log.h"
#include "engine/base/LogMask.h"
#include "models/AchievementsModel.h"
#include "models/AlbumsModel.h"
#include "models/InboxModel.h"
#include "models/JackpotModel.h"
#include "models/LobbyModel.h"
#include "models/PlayerBalanceModel.h"
#include "models/PlayerModel.h"
#include "models/ProfileModel.h"
#include "models/PromoCampaignsModel.h"
#include "models/ReasonAddSparkModel.h"

namespace models {

GameData& GameData::Instance() {
  static GameData& store = *new GameData;  // outlives whatever still listens at the end
  return store;
}

GameData::GameData() {
  // Has to stay first: OnPlayerChanged skips the model at index 0, whichever it is.
  parsables.push_back(std::make_unique<PlayerModel>());
  // Comes before the balance model, as answers are handed out in this order.
  parsables.push_back(std::make_unique<ReasonAddSparkModel>());
  parsables.push_back(std::make_unique<PlayerBalanceModel>());
  parsables.push_back(std::make_unique<LobbyModel>());
  parsables.push_back(std::make_unique<JackpotModel>());
  parsables.push_back(std::make_unique<ProfileModel>());
  parsables.push_back(std::make_unique<AchievementsModel>());
  parsables.push_back(std::make_unique<InboxModel>());
  parsables.push_back(std::make_unique<PromoCampaignsModel>());
  parsables.push_back(std::make_unique<AlbumsModel>());
  IPlayer::Changed.Subscribe(this, &GameData::OnPlayerChanged);
}

void GameData::Init() {
  auto* present = GetController<INetworkTransportSystem>();
  // Calling Init again with the same transport changes nothing, so an answer isn't heard twice.
  if (networkManager == present) return;
  // Lets go of the former transport before `networkManager` is overwritten, as afterwards it could
  // no longer be reached from here.
  if (networkManager) networkManager->ResponseReceived.Unsubscribe(this, &GameData::OnResponseReceived);
  networkManager = present;
  if (networkManager) networkManager->ResponseReceived.Subscribe(this, &GameData::OnResponseReceived);
}

void GameData::OnResponseReceived(const ReqEvtArgs& args, const Request& request) {
  // Without an object there is nothing for the models to read: the failure is reported, with the
  // answer masked, and no model hears of it.
  if (!args.parsedContent.IsObject()) {
    Analytic::Send({"mq_request_fail",
                    {{"mq_data", Masked(args.ToString())}, {"mq_request_sub_url", PathForLog(request->subUrl)}}});
    return MQLogger::LogWarning("Parsed content is null");
  }
  for (const auto& model : parsables) Guarded("model", [&] { model->Parse(args, *request); });
}

void GameData::ResetModels() {
  // The player model is reset here as well. Were its event heard meanwhile, OnPlayerChanged would
  // reset the others a second time.
  IPlayer::Changed.Unsubscribe(this, &GameData::OnPlayerChanged);
  for (const auto& model : parsables) Guarded("model", [&] { model->ResetModel(); });
  IPlayer::Changed.Subscribe(this, &GameData::OnPlayerChanged);
}

// All but the first, the player model: it raised this event, and holds the new player already.
void GameData::OnPlayerChanged() {
  for (const auto& model : std::span(parsables).subspan(1)) Guarded("model", [&] { model->ResetModel(); });
}

void GameData::ResetAllModelsListeners() {
  for (const auto& model : parsables) model->ResetAllListeners();
}

void GameData::UpdateModels() {
  for (const auto& model : parsables) Guarded("model", [&] { model->UpdateModel(); });
}

}  // namespace models
