#pragma once
#include "api/RequestInfo.h"
#include "core/names/NotificationType.h"

namespace api {

// The inbox, news, quizzes, tips, and the pushes of this device.
struct MessageRequests {
  static Request GetInboxes(const std::string& token, int lastIndex, int pageSize, AnswerHandler callback = {});
  static Request GetNextInboxes(const std::string& token, AnswerHandler callback = {});
  static Request GetInboxById(const std::string& token, int id, AnswerHandler callback = {});
  static Request GetInboxCount(const std::string& token, AnswerHandler callback = {});
  static Request RemoveInboxes(const std::string& token, const std::vector<int>& ids, AnswerHandler callback = {});
  static Request MarkAsReedInboxes(const std::string& token, const std::vector<int>& ids, AnswerHandler callback = {});
  static Request GetNews(const std::string& token, AnswerHandler callback = {});
  static Request GetInApps(const std::string& token, AnswerHandler callback = {});
  static Request ReadNotification(int id, NotificationType type, const std::string& token, AnswerHandler callback = {});
  static Request ReadAllInAppsByType(const std::vector<std::string>& types, const std::string& token,
                                     AnswerHandler callback = {});
  // The answers to what a player does in a quiz go to the models alone.
  static Request GetQuiz(const std::string& token, AnswerHandler callback = {});
  static Request StartQuiz(int quizId, const std::string& token);
  static Request CompleteQuiz(int quizId, const std::string& token);
  static Request AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems,
                                    const std::string& token);
  static Request GetHolidayEventInfo(const std::string& token, AnswerHandler callback = {});
  static Request GetHolidayEventRules(const std::string& token, AnswerHandler callback = {});
  static Request GetHolidayEventText(const std::string& token, AnswerHandler callback = {});
  static Request SaveHolidayEvent(const std::string& letter, const std::string& token, AnswerHandler callback = {});
  static Request GetTutorials(const std::string& token, AnswerHandler callback = {});
  static Request SetTutorial(const std::string& token, const std::string& tutorialId, AnswerHandler callback = {});
  static Request UpdatePushToken(const std::string& pushToken, const std::string& token, AnswerHandler callback = {});
  static Request SubscribeToPushTopic(const std::string& topic, const std::string& token, AnswerHandler callback = {});
  static Request UnsubscribeFromPushTopic(const std::string& topic, const std::string& token,
                                          AnswerHandler callback = {});
};

}  // namespace api
