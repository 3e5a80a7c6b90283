#include "models/notifications/NotificationProxy.h"

#include "api/requests/MessageRequests.h"

namespace models {

void NotificationProxy::GetNews() {
  IsWaitNewsResponse = true;
  Ask(MessageRequests::GetNews(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
        IsWaitNewsResponse = false;
        const Json& list = answer.parsedContent["list"];
        bool taken = answer.IsSuccessResponse() && list.IsArray();
        if (taken) news = ReadValue<std::vector<News>>(list);
        NewsLoaded.Raise(taken && !news.empty());
      }));
}

void NotificationProxy::GetInApps() {
  IsWaitInAppsResponse = true;
  Ask(MessageRequests::GetInApps(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
        IsWaitInAppsResponse = false;
        const Json& list = answer.parsedContent["list"];
        bool taken = answer.IsSuccessResponse() && list.IsArray();
        if (taken) inApps = ReadValue<std::vector<InApp>>(list);
        InAppsLoaded.Raise(taken && !inApps.empty());
      }));
}

void NotificationProxy::GetQuiz() {
  IsWaitQuizzesResponse = true;
  Ask(MessageRequests::GetQuiz(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
        IsWaitQuizzesResponse = false;
        quizzes.clear();
        const Json& quiz = answer.parsedContent;
        if (answer.IsSuccessResponse() && quiz.Has("id") && quiz.Has("questions"))
          quizzes.push_back(ReadRecord<Quiz>(quiz));
        QuizLoaded.Raise(!quizzes.empty());
      }));
}

void NotificationProxy::ReadNotification(int id, NotificationType type) {
  Ask(MessageRequests::ReadNotification(id, type));
}

void NotificationProxy::ReadAllInAppsByType(const std::vector<std::string>& types) {
  Ask(MessageRequests::ReadAllInAppsByType(types));
}

void NotificationProxy::StartQuiz(int quizId) { Ask(MessageRequests::StartQuiz(quizId)); }
void NotificationProxy::CompleteQuiz(int quizId) { Ask(MessageRequests::CompleteQuiz(quizId)); }

void NotificationProxy::AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems) {
  Ask(MessageRequests::AnswerQuizQuestion(quizId, questionId, selectedItems));
}

}  // namespace models
