/*
 * Loads news, messages and quizzes, and reports back what the player did. A Get method sets its
 * waiting flag, and its answer clears the flag, updates the list and raises the event. Read
 * confirmations are sent once, without a look at the answer. Quiz steps go through the queue
 * `untold` instead: Tell adds one, TellNext sends the front one and repeats it until it is
 * decided, then moves on.
 */
#include "models/notifications/NotificationProxy.h"

#include "api/AskAgain.h"
#include "api/requests/MessageRequests.h"
#include "core/IPlayer.h"

namespace models {
namespace {
constexpr float firstPause = 2;  // seconds

// What has no number can't be confirmed: it is no message.
template <class T> std::vector<T> ReadMessages(const Json& list, int T::* number) {
  auto all = ReadValue<std::vector<T>>(list);
  std::erase_if(all, [&](const T& one) { return one.*number == 0; });
  return all;
}
}  // namespace

NotificationProxy::NotificationProxy() {
  IPlayer::Changed.Subscribe(this, [this] {  // they are no matter of the next player
    again.Kill();
    untold.clear();
  });
}

void NotificationProxy::GetNews() {
  IsWaitNewsResponse = true;
  Ask(MessageRequests::GetNews(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
        IsWaitNewsResponse = false;
        const Json& list = answer.parsedContent["list"];
        bool taken = answer.IsSuccessResponse() && list.IsArray();
        // A failed answer keeps the old list but still raises false, so the event speaks of this
        // answer and not of what `news` holds.
        if (taken) news = ReadMessages(list, &News::id);
        NewsLoaded.Raise(taken && !news.empty());
      }));
}

void NotificationProxy::GetInApps() {
  IsWaitInAppsResponse = true;
  Ask(MessageRequests::GetInApps(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
        IsWaitInAppsResponse = false;
        const Json& list = answer.parsedContent["list"];
        bool taken = answer.IsSuccessResponse() && list.IsArray();
        if (taken) inApps = ReadMessages(list, &InApp::inAppId);
        InAppsLoaded.Raise(taken && !inApps.empty());
      }));
}

void NotificationProxy::GetQuiz() {
  IsWaitQuizzesResponse = true;
  Ask(MessageRequests::GetQuiz(), WhileAlive(this, [this](const ReqEvtArgs& answer) {
        IsWaitQuizzesResponse = false;
        // Unlike news and messages, the old quizzes go before the answer is judged, so a failed
        // question leaves none.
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

void NotificationProxy::StartQuiz(int quizId) {
  Tell([=] { return MessageRequests::StartQuiz(quizId); });
}
void NotificationProxy::CompleteQuiz(int quizId) {
  Tell([=] { return MessageRequests::CompleteQuiz(quizId); });
}
void NotificationProxy::AnswerQuizQuestion(int quizId, int questionId, const std::vector<int>& selectedItems) {
  // The arguments are captured by copy because the request is built anew for each try, which may
  // come after the caller's list is gone.
  Tell([=] { return MessageRequests::AnswerQuizQuestion(quizId, questionId, selectedItems); });
}

void NotificationProxy::Tell(std::function<Request()> step) {
  untold.push_back(std::move(step));
  // With more than one step in the queue, an earlier one is still being sent or waits for its
  // repeat, and its answer will lead on to this one. Sending here as well would break the order.
  if (untold.size() == 1) TellNext(firstPause);
}

void NotificationProxy::TellNext(float pause) {
  Ask(untold.front()(), WhileAlive(this, [this, pause, player = CurrentPlayer()](const ReqEvtArgs& answer) {
        // After a change of player the queue may already hold the next player's steps, and a late
        // answer must not remove one of those.
        if (player != CurrentPlayer() || untold.empty()) return;
        // The undecided step stays in front and is sent again with the next pause. Keeping the
        // wait in `again` lets a change of player stop it.
        if (!answer.IsDecided()) return void(again = AskAgain(this, pause, [this](float next) { TellNext(next); }));
        untold.pop_front();
        // The following step starts from the first pause, however long the last one had grown.
        if (!untold.empty()) TellNext(firstPause);
      }));
}

}  // namespace models
