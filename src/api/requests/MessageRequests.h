#pragma once
#include <string>
#include <vector>

#include "api/requests/Make.h"
#include "core/names/NotificationType.h"

namespace api {

// The inbox, news, quizzes, tips, and the pushes of this device.
struct MessageRequests {
  static Request GetNews() { return Quietly(Make(GET, {"GetNews", "/api/v2/news"})); }
  static Request GetInApps() { return Quietly(Make(GET, {"GetInApps", "/api/v2/notifications/inapp"})); }
  static Request ReadNotification(int id, NotificationType type);
  static Request ReadAllInAppsByType(const std::vector<std::string>& types);
  // The answers to what a player does in a quiz go to the models alone.
  static Request GetQuiz() { return Quietly(Make(GET, {"GetQuiz", "/api/v2/quiz/first"})); }
  static Request StartQuiz(int quizId) { return Quietly(Make(POST, {"Quizzes", "/api/v2/quiz/{0}/start"}, {quizId})); }
  static Request CompleteQuiz(int quizId) {
    return Quietly(Make(POST, {"Quizzes", "/api/v2/quiz/{0}/complete"}, {quizId}));
  }
  static Request AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems);
  static Request UpdatePushToken(const std::string& pushToken);
  static Request SubscribeToPushTopic(const std::string& topic);
  static Request UnsubscribeFromPushTopic(const std::string& topic);
};

}  // namespace api
