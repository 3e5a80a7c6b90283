#pragma once
#include "api/requests/Make.h"
#include "core/names/NotificationType.h"
#include "core/names/RequestKey.h"

namespace api {

// The inbox, news, quizzes, tips, and the pushes of this device.
struct MessageRequests : Builders {
  static Request GetNews() { return Quietly(Make(GET, Key::GetNews)); }
  static Request GetInApps() { return Quietly(Make(GET, Key::GetInApps)); }
  static Request ReadNotification(int id, NotificationType type);
  static Request ReadAllInAppsByType(const std::vector<std::string>& types);
  // The answers to what a player does in a quiz go to the models alone.
  static Request GetQuiz() { return Quietly(Make(GET, Key::GetQuiz)); }
  static Request StartQuiz(int quizId) { return Quietly(Make(POST, Key::Quizzes, {quizId, "start"})); }
  static Request CompleteQuiz(int quizId) { return Quietly(Make(POST, Key::Quizzes, {quizId, "complete"})); }
  static Request AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems);
  static Request UpdatePushToken(const std::string& pushToken);
  static Request SubscribeToPushTopic(const std::string& topic);
  static Request UnsubscribeFromPushTopic(const std::string& topic);
};

}  // namespace api
