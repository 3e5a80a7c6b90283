#include "api/PatientOrder.h"
#include "api/Restart.h"
#include "engine/ui/Button.h"
#include "models/PlayerBalanceModel.h"
#include "support/Line.h"

using namespace api;

namespace {

struct Cashier : engine::Component {
  Question cards{this};
  Order payout{this};
  PatientOrder prize{this};
};

struct AskingTest : Line {
  engine::Object* place = engine::Object::New("Page", nullptr);
  Cashier* page = place->Add<Cashier>();
  engine::Button* button = place->Add<engine::Button>();
  AskingTest() {
    Enter();
    page->cards.waits = page->payout.waits = page->prize.waits = {button};
    casino.Answer("POST /api/v2/pay", engine::Json::Object({{"$pay", -5}}));
  }
  AnswerHandler Told(const std::string& name) {
    return [this, name](const ReqEvtArgs& answer) {
      EXPECT_TRUE(button->IsInteractable());
      heard += name + (answer.IsSuccessResponse() ? "+ " : "- ");
    };
  }
  Request To(const std::string& path, core::TypeRequest type = core::TypeRequest::GET) {
    return Make(type, {"Test", "/api/v2/" + path});
  }
  AnswerHandler Paid(const std::string& name) {  // whoever hears of his money finds it in his balance
    return [this, told = Told(name)](const ReqEvtArgs& answer) {
      EXPECT_EQ(models::GetModel<models::PlayerBalanceModel>()->Balance(), *engine::Decimal::Parse(casino.Balance()));
      told(answer);
    };
  }
  Decimal Balance() const { return models::GetModel<models::PlayerBalanceModel>()->Balance(); }
  bool Pay() {
    return page->payout.Send(To("pay", core::TypeRequest::POST), Paid("pay"), To("history"), Paid("history"));
  }
};

}  // namespace

TEST_F(AskingTest, OnlyTheLastQuestionCounts) {
  casino.Hold("GET /api/v2/first");
  page->cards.Ask(To("first"), Told("first"));
  page->cards.Ask(To("second"), Told("second"));
  EXPECT_FALSE(button->IsInteractable());
  EXPECT_TRUE(Until([&] { return Heard() == "second+ "; }));
  casino.Release();
  UntilIdle();
  EXPECT_EQ(Heard(), "");

  page->cards.Ask(To("third"), Told("third"));
  page->cards.LetGo();  // the page was left
  EXPECT_TRUE(button->IsInteractable());
  UntilIdle();
  EXPECT_EQ(Heard(), "");

  page->cards.Ask(To("fourth"), Told("fourth"));
  place->Destroy();
  UntilIdle();
  EXPECT_EQ(Heard(), "");
}

// An answer that names an error is a refusal, whatever its status: it is told once, and nothing is looked up.
TEST_F(AskingTest, ARefusalMayComeWithAGoodStatus) {
  const std::tuple<standin::Fault, const char*> cases[] = {
      {{.status = 200, .body = R"({"error":null})"}, "pay+ "},
      {{.word = "WITHDRAW_TYPE_DISABLED"}, "pay- "},
      {{.word = "WITHDRAW_TYPE_DISABLED", .status = 200}, "pay- "},
      {{.status = 200, .body = R"({"error":"X"})"}, "pay- "},
      {{.status = 200, .body = R"({"error":false})"}, "pay+ "},
      {{.status = 200, .body = R"({"errors":[]})"}, "pay+ "},
  };
  for (auto [fault, expected] : cases) {
    fault.route = "POST /api/v2/pay";
    casino.Break(fault);
    EXPECT_TRUE(Pay());
    UntilIdle();
    EXPECT_EQ(Heard(), expected) << fault.body;
  }
  EXPECT_TRUE(casino.Seen("GET /api/v2/history").empty());
}

TEST_F(AskingTest, MoneyMovesOnceAndALostAnswerIsLookedUp) {
  using Kind = standin::Reply::Sent;
  const std::pair<standin::Fault, const char*> cases[] = {
      {{}, "pay+ "},
      {{.word = "WITHDRAW_TYPE_DISABLED"}, "pay- "},
      {{.line = Kind::Dropped}, "history+ "},
      {{.line = Kind::Silence}, "history+ "},
      {{.status = 503, .lost = true}, "history+ "},
      {{.status = 302, .lost = true}, "history+ "},
      {{.body = "<html>back soon</html>", .lost = true}, "history+ "},
  };
  size_t sent = 0;
  for (auto [fault, expected] : cases) {
    fault.route = "POST /api/v2/pay";
    casino.Break(fault);
    sender->timeOut = fault.line == Kind::Silence ? 1 : 29;
    EXPECT_TRUE(Pay());
    sender->timeOut = 29;
    EXPECT_FALSE(Pay());  // a double tap
    EXPECT_FALSE(button->IsInteractable());
    UntilIdle();
    EXPECT_EQ(Heard(), expected);
    EXPECT_EQ(casino.Seen("POST /api/v2/pay").size(), ++sent);
    EXPECT_EQ(lost, "");
  }

  // The question about it is a question like any other: the player repeats it until the casino has said what happened.
  casino.Break({.route = "POST /api/v2/pay", .line = Kind::Dropped});
  casino.Break({.route = "GET /api/v2/history", .status = 500});
  Pay();
  UntilIdle();
  EXPECT_EQ(Heard(), "");
  EXPECT_FALSE(button->IsInteractable());
  transport->SendRequest(lastLost);
  UntilIdle();
  EXPECT_EQ(Heard(), "history+ ");

  // Nobody keeps what is over.
  Request order = To("pay", core::TypeRequest::POST);
  std::weak_ptr over = order;
  page->payout.Send(std::move(order), {}, To("history"), {});
  UntilIdle();
  EXPECT_TRUE(over.expired());

  // Somebody else doesn't wait for it, and hears nothing.
  SignIn([&] {
    casino.Hold("POST /api/v2/pay");
    Pay();
  });
  EXPECT_TRUE(button->IsInteractable());
  EXPECT_EQ(Heard(), "");
}

// The order is done, and the casino doesn't say what he has now: he hears of the first at once, and sees the second as
// soon as it answers again.
TEST_F(AskingTest, ThePurseFollowsAnOrder) {
  const char* money = "GET /api/v2/lobby";
  auto told = [this](const ReqEvtArgs&) { heard += "told "; };
  auto pay = [&] { page->payout.Send(To("pay", core::TypeRequest::POST), told, To("history"), told); };
  auto isRight = [this] { return Balance() == *engine::Decimal::Parse(casino.Balance()); };
  casino.Break({.route = money, .times = 3, .status = 503});
  pay();
  UntilIdle();
  EXPECT_FALSE(button->IsInteractable());
  size_t asked = 1;
  for (float seconds : {2.0f, 4.0f, 8.0f}) {
    EXPECT_EQ(casino.Seen(money).size(), asked++);
    EXPECT_FALSE(isRight());
    world.Step(seconds - 0.1f);
    UntilIdle();
    EXPECT_EQ(casino.Seen(money).size(), asked - 1) << seconds;
    world.Step(0.2f);
    UntilIdle();
    if (seconds == 2) EXPECT_EQ(Heard(), "told ");
  }
  EXPECT_TRUE(isRight());
  EXPECT_EQ(lost, "");

  // A play that was sent later is answered first: what the order tells of his money is out of date by then.
  casino.Answer("POST /api/v2/pay", *engine::Json::Parse(R"({"$pay": -5, "playerBalance": {"balance": 1}})"));
  casino.Answer("POST /api/v2/bet", *engine::Json::Parse(R"({"playerBalance": {"balance": 2}})"));
  casino.Hold("POST /api/v2/pay");
  pay();
  Ask("bet", core::TypeRequest::POST);
  ASSERT_TRUE(Until([&] { return Heard() == "bet:200 "; }));
  casino.Release();
  UntilIdle();
  EXPECT_TRUE(isRight());
}

// The casino still works on an order whose answer has got lost. Nobody calls it undone before half a minute has passed,
// and until then the player can do something else, but not order the same again.
TEST_F(AskingTest, APatientOrderIsLookedForHalfAMinute) {
  auto isDone = [](const ReqEvtArgs& now) {
    return now.IsSuccessResponse() ? std::optional(now.parsedContent["isDone"].Bool()) : std::nullopt;
  };
  const Patience patience{isDone, [this] { heard += "unknown "; }};
  auto send = [&] {
    return page->prize.Send(To("pay", core::TypeRequest::POST), Told("pay"), To("history"), Told("history"), patience);
  };
  auto show = [this](bool isDone) { casino.Answer("GET /api/v2/history", engine::Json::Object({{"isDone", isDone}})); };
  auto wait = [this](float seconds) {
    world.Step(seconds);
    UntilIdle();
    return Heard();
  };
  for (bool isDone : {true, false}) {
    SCOPED_TRACE(isDone);
    show(false);
    casino.Break({.route = "POST /api/v2/pay", .line = standin::Reply::Sent::Dropped});
    EXPECT_TRUE(send());
    UntilIdle();
    EXPECT_EQ(Heard(), "unknown ");
    EXPECT_TRUE(button->IsInteractable());
    EXPECT_FALSE(IsOrderUnderway());
    EXPECT_FALSE(send());
    EXPECT_EQ(Heard(), "unknown ");
    EXPECT_EQ(wait(2.1f), "");
    if (isDone) show(true);
    EXPECT_EQ(wait(4.1f), isDone ? "history+ " : "");
    if (isDone) continue;
    EXPECT_EQ(wait(8.1f), "");
    casino.Break({.route = "GET /api/v2/history", .status = 502});
    EXPECT_EQ(wait(16.1f), "") << "the last look got lost";
    EXPECT_EQ(wait(30.1f), "history+ ");
  }
  EXPECT_TRUE(send());
  UntilIdle();
  EXPECT_EQ(Heard(), "pay+ ");
  EXPECT_EQ(lost, "");

  // He was signed out meanwhile, and nobody answers for a while: the half minute begins when the casino is back.
  show(false);
  casino.Break({.route = "GET /api/v2/history", .times = -1, .status = 502});
  EXPECT_TRUE(page->prize.Resume(To("history"), Told("history"), patience));
  for (float pause : {0.0f, 2.1f, 4.1f, 8.1f, 16.1f, 30.1f}) EXPECT_EQ(wait(pause), "");
  casino.Heal();
  EXPECT_EQ(wait(30.1f), "");
  show(true);
  EXPECT_EQ(wait(30.1f), "history+ ");
  show(false);

  // Somebody else doesn't wait for it, and hears nothing.
  casino.Break({.route = "POST /api/v2/pay", .line = standin::Reply::Sent::Dropped});
  send();
  UntilIdle();
  EXPECT_EQ(Heard(), "unknown ");
  SignIn();
  EXPECT_FALSE(page->prize.IsUnknown());
  EXPECT_EQ(wait(31), "");
}
