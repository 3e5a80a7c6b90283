#include "services/push/PushManager.h"

#include "core/Analytic.h"
#include "core/phone/Phone.h"
#include "core/phone/PushText.h"
#include "engine/base/Log.h"
#include "engine/data/Field.h"
#include "engine/device/AppLifecycle.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"

namespace services {
namespace {

const Component::Known<PushManager> known;

constexpr double timeBucketForPush = 5;  // seconds after which a push wasn't what brought the player back

}  // namespace

void PushManager::OnCreate() {
  Phone::Current().MessageReceived.Subscribe(this, &PushManager::OnMessageReceived);
  Phone::Current().NativeMessageReceived.Subscribe(this, &PushManager::OnNativeMessageReceived);
  AppLifecycle::Shared().FocusChanged.Subscribe(this, &PushManager::OnFocusChanged);
  IPlayer::Changed.Subscribe(this, &PushManager::OnPlayerChanged);
}

void PushManager::OnStart() { CheckTappedNotification(); }

// A push may lead to a page that needs an account; after signing in the player still gets there.
void PushManager::OnPlayerChanged() {
  if (IsDemo()) Forget();
}

void PushManager::OnFocusChanged(bool focus) {
  if (!focus) return;
  timeBeforeGoingBack = Time().real;
  CheckTappedNotification();
}

void PushManager::CheckTappedNotification() {
  std::string target = Phone::Current().TappedNotificationTarget();
  if (target.empty()) return;
  MQLogger::Log("User came from notification, with Target " + target);
  Take({{"target", target}});
  PushDataReceived.Raise();
}

void PushManager::PassOn(const DataPush& push) {
  if (!push.data.contains("message")) return;  // nothing to show
  if (!DataPushReceived.HasSubscribers()) return MQLogger::Log("dataPushManager not ready yet, message skipped");
  DataPushReceived.Raise(push);
}

void PushManager::Take(const std::map<std::string, std::string>& data) {
  auto take = [&](const char* key, std::string& held) {
    auto found = data.find(key);
    held = found == data.end() ? "" : found->second;
  };
  take("action", Action);
  take("target", Target);
  take("param", Param);
}

void PushManager::OnMessageReceived(const PushMessage& message) {
  MQLogger::Log("Received a new message from: " + message.from);
  if (!message.data.empty() && !message.data.contains("type")) TakeNotification(message);
  bool wasShown = message.notification && !(message.notification->title + message.notification->body).empty();
  if (!wasShown) PassOn({message.id, message.data});
}

void PushManager::TakeNotification(const PushMessage& message) {
  Take(message.data);
  if (message.notification && Time().real - timeBeforeGoingBack > timeBucketForPush)
    return MQLogger::Log("A notification that the player didn't tap");
  ReportOpened(message.id);
  PushDataReceived.Raise();
}

void PushManager::OnNativeMessageReceived(std::string text) {
  bool tile = text.find("UPDATE_LOBBY_TILE") != text.npos;
  TextMap message;
  if (tile) {
    if (!text.ends_with('}')) text += '}';
    message = ReadValue<TextMap>(Json::Parse(text).value_or(Json()));
  } else {
    message = ParseAndroidPushJson(text);
  }
  if (!message.contains("pushData") || !message.contains("IdNotification"))
    return MQLogger::LogError("Android push payload is missing required keys");

  const std::string& pushData = message["pushData"];
  TextMap data = tile ? ParseAndroidDataPushWithJson(pushData) : ParseAndroidDataPush(pushData);
  if (data.contains("type")) {
    if (data.contains("action")) PassOn({message["IdNotification"], data});
    return;
  }
  if (data["param"].empty()) data.erase("param");
  bool opens = !data["target"].empty();
  if (!opens) data.erase("target");
  Take(data);
  if (opens) PushDataReceived.Raise();
}

Routine PushManager::ReportOpened(std::string id) {
  co_await Until([] { return GetModel<PlayerModel>()->UserId() != -1; });
  Analytic::Send({"mq_open_app_system_push_android_iOs", {{{"Message_Id", id}}}});
}

}  // namespace services
