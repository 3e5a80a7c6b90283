#include "api/requests/MessageRequests.h"

#include "api/requests/DeviceInfo.h"
#include "core/names/RequestKey.h"
#include "engine/data/Localization.h"
#include "engine/device/DeviceFacts.h"

namespace api {
Request MessageRequests::ReadNotification(int id, NotificationType type) {
  return Quietly(type == NotificationType::InApp ? Make(POST, Key::ReadInApp, Json::Object({{"inAppId", id}}))
                                                 : Make(POST, Key::ReadNews, Json::Object({{"newsId", id}})));
}

Request MessageRequests::ReadAllInAppsByType(const std::vector<std::string>& types) {
  return Quietly(Make(POST, Key::ReadAllInAppsByType, Json::Object({{"types", types}})));
}

Request MessageRequests::AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems) {
  return Quietly(Make(POST, Key::Quizzes, {quizId, "answer"},
                      Json::Object({{"questionNumber", questionId}, {"selectedItemIds", selectedItems}})));
}

Request MessageRequests::UpdatePushToken(const std::string& pushToken) {
  return Quietly(Make(
      POST, Key::UpdatePushToken,
      Json::Object({{"deviceId", DeviceFacts::Instance().id}, {"displayingPermitted", true}, {"token", pushToken}})));
}

Request MessageRequests::SubscribeToPushTopic(const std::string& topic) {
  return Quietly(Make(POST, Key::SubscribeToPushTopic, {topic}, Json::Object()));
}

Request MessageRequests::UnsubscribeFromPushTopic(const std::string& topic) {
  return Quietly(Make(POST, Key::UnsubscribeFromPushTopic, {topic}, Json::Object()));
}

}  // namespace api
