#include "api/requests/MessageRequests.h"

#include "api/requests/DeviceInfo.h"
#include "api/requests/Make.h"
#include "engine/data/Localization.h"
#include "engine/device/DeviceFacts.h"

namespace api {
namespace {

Json Locale() { return Json::Object({{"locale", Localization::Instance().LanguageCode()}}); }

}  // namespace

Request MessageRequests::GetInboxes(const std::string& token, int lastIndex, int pageSize, AnswerHandler callback) {
  return Make(POST, Key::GetInboxes, token, callback,
              Json::Object({{"intervalFirstIndex", lastIndex}, {"pageSize", pageSize}}));
}

Request MessageRequests::GetNextInboxes(const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::GetInboxes, token, callback, Json::Object({{"intervalFirstIndex", "0"}, {"pageSize", "10"}}));
}

Request MessageRequests::GetInboxById(const std::string& token, int id, AnswerHandler callback) {
  return MakePart(GET, Key::GetInboxById, {id}, token, callback);
}

Request MessageRequests::GetInboxCount(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetInboxCount, token, callback);
}

Request MessageRequests::RemoveInboxes(const std::string& token, const std::vector<int>& ids, AnswerHandler callback) {
  return Make(DELETE, Key::RemoveInboxesById, token, callback, Json::Object({{"messageIds", ids}}));
}

Request MessageRequests::MarkAsReedInboxes(const std::string& token, const std::vector<int>& ids,
                                           AnswerHandler callback) {
  return Make(POST, Key::MarkAsReadInboxes, token, callback, Json::Object({{"messageIds", ids}}));
}

Request MessageRequests::GetNews(const std::string& token, AnswerHandler callback) {
  return Quietly(Make(GET, Key::GetNews, token, callback));
}

Request MessageRequests::GetInApps(const std::string& token, AnswerHandler callback) {
  return Quietly(Make(GET, Key::GetInApps, token, callback));
}

Request MessageRequests::ReadNotification(int id, NotificationType type, const std::string& token,
                                          AnswerHandler callback) {
  return Quietly(type == NotificationType::InApp
                   ? Make(POST, Key::ReadInApp, token, callback, Json::Object({{"inAppId", id}}))
                   : Make(POST, Key::ReadNews, token, callback, Json::Object({{"newsId", id}})));
}

Request MessageRequests::ReadAllInAppsByType(const std::vector<std::string>& types, const std::string& token,
                                             AnswerHandler callback) {
  return Quietly(Make(POST, Key::ReadAllInAppsByType, token, callback, Json::Object({{"types", types}})));
}

Request MessageRequests::GetQuiz(const std::string& token, AnswerHandler callback) {
  return Quietly(Make(GET, Key::GetQuiz, token, callback));
}

Request MessageRequests::StartQuiz(int quizId, const std::string& token) {
  return Quietly(Make(POST, Key::Quizzes, {quizId, "start"}, token));
}

Request MessageRequests::CompleteQuiz(int quizId, const std::string& token) {
  return Quietly(Make(POST, Key::Quizzes, {quizId, "complete"}, token));
}

Request MessageRequests::AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems,
                                            const std::string& token) {
  return Quietly(Make(POST, Key::Quizzes, {quizId, "answer"}, token, {},
                    Json::Object({{"questionNumber", questionId}, {"selectedItemIds", selectedItems}})));
}

Request MessageRequests::GetHolidayEventInfo(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetHolidayEvent, token, callback);
}

Request MessageRequests::GetHolidayEventRules(const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::GetHolidayEventRules, token, callback, Locale());
}

Request MessageRequests::GetHolidayEventText(const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::GetHolidayEventText, token, callback, Locale());
}

Request MessageRequests::SaveHolidayEvent(const std::string& letter, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::SaveHolidayEvent, token, callback, Json::Object({{"message", letter}}));
}

Request MessageRequests::GetTutorials(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::Tutorial, token, callback);
}

Request MessageRequests::SetTutorial(const std::string& token, const std::string& tutorialId, AnswerHandler callback) {
  return Make(POST, Key::Tutorial, token, callback, Json::Object({{"tipKey", tutorialId}}));
}

Request MessageRequests::UpdatePushToken(const std::string& pushToken, const std::string& token,
                                         AnswerHandler callback) {
  return Quietly(Make(
      POST, Key::UpdatePushToken, token, callback,
      Json::Object({{"deviceId", DeviceFacts::Instance().id}, {"displayingPermitted", true}, {"token", pushToken}})));
}

Request MessageRequests::SubscribeToPushTopic(const std::string& topic, const std::string& token,
                                              AnswerHandler callback) {
  return Quietly(Make(POST, Key::SubscribeToPushTopic, {topic}, token, callback, Json::Object()));
}

Request MessageRequests::UnsubscribeFromPushTopic(const std::string& topic, const std::string& token,
                                                  AnswerHandler callback) {
  return Quietly(Make(POST, Key::UnsubscribeFromPushTopic, {topic}, token, callback, Json::Object()));
}

}  // namespace api
