#include "models/notifications/NotificationProxy.h"

#include "api/requests/MessageRequests.h"

namespace models {

void NotificationProxy::GetNews() {
  IsWaitNewsResponse = true;
  Send(MessageRequests::GetNews(AccessToken(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
                                  IsWaitNewsResponse = false;
                                  const Json& list = answer.parsedContent["list"];
                                  bool taken = answer.IsSuccessResponse() && list.IsArray();
                                  if (taken) news = ReadValue<std::vector<News>>(list);
                                  NewsLoaded.Raise(taken && !news.empty());
                                })));
}

void NotificationProxy::GetInApps() {
  IsWaitInAppsResponse = true;
  Send(MessageRequests::GetInApps(AccessToken(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
                                    IsWaitInAppsResponse = false;
                                    inApps = ReadValue<std::vector<InApp>>(answer.parsedContent["list"]);
                                    InAppsLoaded.Raise(!inApps.empty());
                                  })));
}

void NotificationProxy::GetQuiz() {
  IsWaitQuizzesResponse = true;
  Send(MessageRequests::GetQuiz(AccessToken(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
                                  IsWaitQuizzesResponse = false;
                                  quizzes.clear();
                                  const Json& quiz = answer.parsedContent;
                                  if (answer.IsSuccessResponse() && quiz.Has("id") && quiz.Has("questions"))
                                    quizzes.push_back(ReadRecord<Quiz>(quiz));
                                  QuizLoaded.Raise(!quizzes.empty());
                                })));
}

void NotificationProxy::ReadNotification(int id, NotificationType type) {
  Send(MessageRequests::ReadNotification(id, type, AccessToken()));
}

void NotificationProxy::ReadAllInAppsByType(const std::vector<std::string>& types) {
  Send(MessageRequests::ReadAllInAppsByType(types, AccessToken()));
}

void NotificationProxy::StartQuiz(int quizId) { Send(MessageRequests::StartQuiz(quizId, AccessToken())); }
void NotificationProxy::CompleteQuiz(int quizId) { Send(MessageRequests::CompleteQuiz(quizId, AccessToken())); }

void NotificationProxy::AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems) {
  Send(MessageRequests::AnswerQuizQuestion(quizId, questionId, selectedItems, AccessToken()));
}

}  // namespace models
