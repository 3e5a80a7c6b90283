#include "features/quiz/QuizPage.h"

#include <ranges>

#include "core/Analytic.h"
#include "core/names/PageId.h"
#include "engine/base/Text.h"
#include "engine/device/Display.h"
#include "engine/ui/Action.h"
#include "engine/ui/LargestCells.h"
#include "engine/ui/LayoutGroup.h"
#include "services/images/ImageLoader.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/IPageNavigator.h"

namespace features::quiz {
namespace {
const Component::Known<QuestionItem> answer;
const Component::Known<QuizPage> known;
const Action::Known close("Close", &QuizPage::Close);
}  // namespace

// ---- an answer

void QuestionItem::OnCreate() { Ref(Get<Button>())->Clicked.Subscribe(this, &QuestionItem::OnClick); }

void QuestionItem::UpdateItem(const QuizItem& item) {
  id = item.id;
  std::vector<std::string> parts = Split(item.title, "|");
  title->SetText(Trim(parts[0]));
  description->SetText(parts.size() > 1 ? Trim(parts[1]) : "");
  chosen->SetActive(false);
  isImageLoaded = item.image.empty();
  ImageLoader::GetSpriteForImage(
      this, item.image, picture, [this] { isImageLoaded = true; }, [this] { isImageLoaded = true; });
}

void QuestionItem::Play(const char* name) {
  if (motion) motion->Play(name);
}

void QuestionItem::PlaySelectAnimation() {
  chosen->SetActive(true);
  Play("select");
}

// ---- the page

void QuizPage::InitQuiz(const Quiz& fresh) {
  if (isActive) return;  // the player is in the middle of one
  quiz = fresh;
  player = CurrentPlayer();
  completedQuestions = 0;
}

void QuizPage::OnCreate() {
  DefaultPage::OnCreate();
  card = items->Need<GridLayoutGroup>()->GetCellSize();
  Display::Shared().Changed.Subscribe(this, [this] { World::Current().Later(WhileAlive(this, [this] { Fit(); })); });
}

// All answers are seen at once, however many there are.
void QuizPage::Fit() {
  auto* grid = items->Get<GridLayoutGroup>();
  LargestCells best(cards.size(), items->Host()->Size(), card, grid->GetSpacing(), 1);
  if (cards.empty()) return;
  grid->SetCellSize(card * best.scale);
  grid->SetColumns(static_cast<int>(best.columns));
}

void QuizPage::Activate(const Param& param) {
  DefaultPage::Activate(param);
  if (!proxy) proxy = std::make_shared<NotificationProxy>();
  if (player != CurrentPlayer()) quiz.reset();  // another's answers
  hadQuiz = quiz.has_value();
  if (!quiz) return World::Current().Later([] { OpenPage(PageId::GameSelector); });
  questionTitle->SetText(quiz->questionTitle);
  questionDescription->SetText(quiz->questionDescription);
  Ask();
}

void QuizPage::Deactivate() {
  running.Stop();
  Clear();
  DefaultPage::Deactivate();
}

void QuizPage::Clear() {
  for (const auto& each : std::exchange(cards, {}))
    if (each) each->Host()->Destroy();
}

QuizQuestion* QuizPage::Open() {
  auto open = std::ranges::find_if(
      quiz->questions, [](const QuizQuestion& one) { return one.SelectedIds.empty() && !one.quizItems.empty(); });
  return open == quiz->questions.end() ? nullptr : &*open;
}

void QuizPage::Ask() {
  QuizQuestion* question = Open();
  if (!question) return Finish();
  Clear();
  items->SetInteractable(false);
  items->SetAlpha(0);
  for (const QuizItem& one : question->quizItems) {
    auto* made = item.Build<QuestionItem>(items->Host());
    made->UpdateItem(one);
    made->Chosen.Subscribe(this, &QuizPage::OnChosen);
    cards.push_back(made);
  }
  Fit();
  running = CoAsk();
}

// Answers appear together once the first two have their pictures; one that doesn't come must not hold them up for long.
Routine QuizPage::CoAsk() {
  double end = Time().real + timeout;
  co_await Until([this, end] {
    return Time().real > end || std::ranges::all_of(cards | std::views::take(2),
                                                    [](const auto& one) { return one && one->IsImageLoaded(); });
  });
  items->SetAlpha(1);
  items->SetInteractable(true);
  for (const auto& each : cards) each->Play("show");
}

void QuizPage::OnChosen(QuestionItem* chosen) {
  QuizQuestion* question = Open();
  if (!question || !items->IsInteractable()) return;
  items->SetInteractable(false);
  chosen->PlaySelectAnimation();
  question->SelectedIds = {chosen->Id()};
  proxy->AnswerQuizQuestion(quiz->id, static_cast<int>(question - quiz->questions.data()), question->SelectedIds);
  ++completedQuestions;
  running = CoNext();
}

Routine QuizPage::CoNext() {
  co_await Seconds(selectTime);
  for (const auto& each : cards) each->Play("hide");
  co_await Seconds(hideTime);
  Ask();
}

void QuizPage::Finish() {
  Quiz done = *std::exchange(quiz, std::nullopt);
  Analytic::Send({"mq_quiz_fully_completed", {{{"mq_quiz_id", done.id}}}});
  // On a later frame: a quiz without an open question ends while its page is still opening.
  World::Current().Later([done] {
    OpenPage(PageId::GameSelector);
    IPopup* popup = ShowPopup(PopupData::QuizFinish, "QuizThanks", "QuizThanks", {"Close"});
    if (!popup) return;
    if (!done.endTitle.empty()) popup->UpdateTitle(done.endTitle);
    popup->UpdateMainText(done.endDescription);
  });
}

void QuizPage::Close() {
  if (quiz) {
    proxy->CompleteQuiz(quiz->id);
    Analytic::Send({"mq_quiz_close_page",
                    {{{"mq_quiz_id", quiz->id},
                      {"questions_count", static_cast<int>(quiz->questions.size())},
                      {"questions_completed", completedQuestions}}}});
    quiz.reset();
  }
  OpenPage(PageId::GameSelector);
}

}  // namespace features::quiz
