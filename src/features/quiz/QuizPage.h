#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/quiz/Quizzes.h"
#include "models/notifications/NotificationProxy.h"
#include "shell/notifications/NotificationInterfaces.h"
#include "shell/pages/DefaultPage.h"

namespace features::quiz {

// An answer to choose. "motion": its tweens "show", "hide", "select".
class QuestionItem : public Component {
 public:
  void OnCreate() override;
  void UpdateItem(const QuizItem& item);
  int Id() const { return id; }
  bool IsImageLoaded() const { return isImageLoaded; }
  void Play(const char* motion);
  void PlaySelectAnimation();

  Event<QuestionItem*> Chosen;

 private:
  void OnClick() { Chosen.Raise(this); }
  Ref<Image> picture = field("picture");
  Ref<Text> title = field("title"), description = field("description");
  Ref<Object> chosen = field("chosen");
  Ref<TweenAnimation> motion = field("motion");
  int id = 0;
  bool isImageLoaded = false;
};

// Asks one question after the other. Those that were answered earlier are left out; after the last, and when none is
// left, it thanks and goes back to the lobby. "item": a template; "items": their parent, a group.
class QuizPage : public DefaultPage, public IQuizPage {
 public:
  void OnCreate() override;
  void InitQuiz(const Quiz& quiz) override;
  bool HadQuiz() const override { return hadQuiz; }
  void Activate(const Param& param) override;
  void Deactivate() override;
  void Close();  // the player has had enough

 private:
  QuizQuestion* Open();  // the first without an answer
  void Ask();
  void Fit();
  void OnChosen(QuestionItem* item);
  Routine CoAsk();
  Routine CoNext();
  void Finish();
  void Clear();

  Template item = field("item");
  Ref<CanvasGroup> items = field("items");
  Ref<Text> questionTitle = field("questionTitle"), questionDescription = field("questionDescription");
  float selectTime = field("selectAnimDuration", 0.6f), hideTime = field("hideAnimDuration", 0.3f),
        timeout = field("timeout", 5.0f);

  std::optional<Quiz> quiz;
  long long player = -1;  // whose it is
  std::vector<Ref<QuestionItem>> cards;
  Vec2 card;  // as large as it may get
  int completedQuestions = 0;
  bool hadQuiz = false;
  Routine running;
  std::shared_ptr<NotificationProxy> proxy;
};

}  // namespace features::quiz
