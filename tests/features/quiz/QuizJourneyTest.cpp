#include "core/names/PageId.h"
#include "features/quiz/QuizPage.h"
#include "support/Journey.h"

using namespace features::quiz;

namespace {

// Three questions; the first was answered the last time.
struct QuizJourney : Journey {
  QuizJourney() : Journey({.demo = false, .scene = "quiz"}) {}
  size_t Answers() { return casino.Seen("POST /api/v2/quiz/7/answer").size(); }
};

}  // namespace

TEST_F(QuizJourney, OnlyOpenQuestionsAreAskedAndTheLastLeadsHome) {
  casino.Break({.route = "POST /api/v2/quiz/7/answer", .times = 2, .status = 502});  // each answer arrives all the same
  ASSERT_TRUE(ArrivesInLobby());
  AnswerPopup("Ok");
  ASSERT_TRUE(Until([&] { return PageIs(PageId::Quiz); }));
  for (int asked = 1; asked <= 2; ++asked) {
    ASSERT_TRUE(Until([&] { return IsInReach(At("Items/Item")); }));  // its pictures have come
    Tap("Items/Item", 0.1f);
    world->Run(2);
  }
  ASSERT_TRUE(Until([&] { return PageIs(PageId::GameSelector); }));
  EXPECT_TRUE(Until([&] { return Answers() == 4; }));
}

// The casino has a new one, and invites to it with a link: the page itself doesn't know it yet.
TEST_F(QuizJourney, ALinkToANewOneBringsIt) {
  casino.Break({.route = "GET /api/v2/quiz/first", .status = 404});
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return !casino.Seen("GET /api/v2/quiz/first").empty(); }));
  world->Run(1);
  ASSERT_FALSE(Popup());
  shell::OpenPage(PageId::Quiz);
  ASSERT_TRUE(Until([&] { return PageIs(PageId::GameSelector); }));
  AnswerPopup("Ok");
  EXPECT_TRUE(Until([&] { return PageIs(PageId::Quiz); }));
}
