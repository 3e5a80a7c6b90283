#include "services/push/PushTopicManager.h"

#include "api/Asking.h"
#include "api/requests/MessageRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"

namespace services {
namespace {

const Component::Known<PushTopicManager> known;

struct PushTopicsConfig {
  std::vector<std::string> subscribe = field("subscribe");
  std::vector<std::string> unsubscribe = field("unsubscribe");
};

}  // namespace

void PushTopicManager::OnStart() {
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, &PushTopicManager::OnDemoUpdated);
  IPlayer::Changed.Subscribe(this, [this] {  // a member has left, and his groups with him
    std::erase_if(pending, [](const auto& one) { return one.second.isMembers; });
  });
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig) return;
  remoteConfig->RemoteValuesReceived.Subscribe(this, &PushTopicManager::Synchronise);
  remoteConfig->RemoteValuesErrorReceived.Subscribe(this, &PushTopicManager::Synchronise);
  if (remoteConfig->IsRemoteValuesReceivedOrError()) Synchronise();
}

void PushTopicManager::Synchronise() {
  auto config =
      NeedController<RemoteConfig>()->GetDeserializableJsonValue<PushTopicsConfig>(RemoteConfigParam::PushTopics);
  for (const std::string& topic : config.subscribe) SubscribeToTopic(topic);
  for (const std::string& topic : config.unsubscribe) UnsubscribeFromTopic(topic);
}

void PushTopicManager::OnDemoUpdated(bool isDemo) {
  if (isDemo) return;
  for (const auto& [topic, wish] : std::exchange(pending, {})) Send(topic, wish.joins);
}

void PushTopicManager::Send(const std::string& topic, bool join) {
  if (topic.empty()) return;
  pending[topic] = {join, !IsDemo()};  // until it is done
  if (CurrentToken().empty()) return;
  auto done = [this, topic, join](const ReqEvtArgs& answer) {
    MQLogger::Log("[PushTopicManager] " + topic + (answer.IsSuccessResponse() ? " done" : " refused"));
    if (auto one = pending.find(topic); answer.IsSuccessResponse() && one != pending.end() && one->second.joins == join)
      pending.erase(one);
  };
  Ask(join ? MessageRequests::SubscribeToPushTopic(topic) : MessageRequests::UnsubscribeFromPushTopic(topic),
      WhileAlive(this, done));
}

}  // namespace services
