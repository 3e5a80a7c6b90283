#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/names/NotificationType.h"
#include "engine/motion/Tween.h"
#include "models/notifications/News.h"

namespace models {

// Asks for the casino's news, messages and quizzes, and tells it what the player did with them.
class NotificationProxy : public Owner {
 public:
  NotificationProxy();
  void GetNews();
  void GetInApps();
  void GetQuiz();

  void ReadNotification(int id, NotificationType type);
  void ReadAllInAppsByType(const std::vector<std::string>& types);
  void StartQuiz(int quizId);
  void CompleteQuiz(int quizId);
  void AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems);

  // As they came last.
  std::vector<News> news;
  std::vector<InApp> inApps;
  std::vector<Quiz> quizzes;
  bool IsWaitNewsResponse = false, IsWaitInAppsResponse = false, IsWaitQuizzesResponse = false;

  Event<bool> NewsLoaded;  // whether there are any now; a question that failed is answered too: there are none
  Event<bool> InAppsLoaded;
  Event<bool> QuizLoaded;

 private:
  void Tell(std::function<Request()> step);
  void TellNext(float pause);
  // What he did in quizzes, in order: each is sent until the casino has taken or refused it.
  std::deque<std::function<Request()>> untold;
  Tween again;
};

}  // namespace models
