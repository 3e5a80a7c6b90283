/*
 * Builds the requests that confirm what the player has read, answer quizzes and manage pushes. All
 * of them go through Quietly, and none takes a token or a handler.
 */
#include "api/requests/MessageRequests.h"

#include "api/requests/DeviceInfo.h"
#include "engine/data/Localization.h"
#include "engine/device/DeviceFacts.h"

namespace api {
// InApp has its own address and id key. Every other type is confirmed as news, so a new
// notification type lands there unless a case is added.
Request MessageRequests::ReadNotification(int id, NotificationType type) {
  return Quietly(type == NotificationType::InApp
                     ? Make(POST, {"ReadInApp", "/api/v2/notifications/inapp/confirm"}, Json::Object({{"inAppId", id}}))
                     : Make(POST, {"ReadNews", "/api/v2/news/confirm"}, Json::Object({{"newsId", id}})));
}

Request MessageRequests::ReadAllInAppsByType(const std::vector<std::string>& types) {
  return Quietly(Make(POST, {"ReadAllInAppsByType", "/api/v2/notifications/inapp/confirmByType"},
                      Json::Object({{"types", types}})));
}

// The quiz is named in the path, while questionId is sent under the name questionNumber.
Request MessageRequests::AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems) {
  return Quietly(Make(POST, {"Quizzes", "/api/v2/quiz/{0}/answer"}, {quizId},
                      Json::Object({{"questionNumber", questionId}, {"selectedItemIds", selectedItems}})));
}

// Ties the token to this device's id. The permission flag is a constant true and does not reflect
// any setting.
Request MessageRequests::UpdatePushToken(const std::string& pushToken) {
  return Quietly(Make(
      POST, {"UpdatePushToken", "/api/v2/notifications/push/token"},
      Json::Object({{"deviceId", DeviceFacts::Instance().id}, {"displayingPermitted", true}, {"token", pushToken}})));
}

// The topic becomes an escaped path step, so a slash in it cannot split the path.
Request MessageRequests::SubscribeToPushTopic(const std::string& topic) {
  return Quietly(Make(POST, {"SubscribeToPushTopic", "/api/v2/notifications/push/channels/{0}/subscribe"}, {topic},
                      Json::Object()));
}

Request MessageRequests::UnsubscribeFromPushTopic(const std::string& topic) {
  return Quietly(Make(POST, {"UnsubscribeFromPushTopic", "/api/v2/notifications/push/channels/{0}/unsubscribe"},
                      {topic}, Json::Object()));
}

}  // namespace api
