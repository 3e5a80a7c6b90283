#include <gtest/gtest.h>

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/scene/World.h"
#include "play/BetGameProxy.h"
#include "play/interfaces/IBonusesController.h"
#include "support/FakePlayer.h"
#include "support/QuietTransport.h"

using namespace play;

namespace {

struct Wire : Component, QuietTransport {
  api::Request last;
  std::vector<api::Request> all;
  double patience = 0;  // seconds, as the last one went out
  void SendRequest(api::Request request) override {
    all.push_back(last = request);
    patience = last->repeatsUntil - Time().real;
  }
  void Answer(const char* body) { last->callback(api::ReqEvtArgs(last->route, 200, body)); }
};

struct OneGame : testing::Test {
  World world;
  Wire* wire = nullptr;
  std::shared_ptr<BetGameProxy> proxy;
  OneGame() {
    wire = Object::New("Wire", nullptr)->Add<Wire>();
    ControllersManager::Instance().AddController(wire);
    proxy = std::make_shared<BetGameProxy>(GameOf("brellow").number);
  }
};

}  // namespace

// What a bet says to the casino, and who hears that the last money is gone.
TEST_F(OneGame, SaysWhatIsBetAndNoticesAnEmptyPurse) {
  int losses = 0;
  Analytic::Sent.Subscribe(&world, [&](const AnalyticEvent& event) { losses += event.name == "mq_loss_all"; });

  proxy->PlayGame(Decimal(0.1), {}, true, -1);
  EXPECT_EQ(wire->last->subUrl, "/api/v2/brellow/play");
  EXPECT_EQ(wire->last->body.Write(), R"({"bet":0.1})");
  proxy->PlayGame(2, 3, false, 7);
  EXPECT_EQ(wire->last->body.Write(), R"({"bet":2,"jackpotId":7,"input":3})");

  // A finish that says 0 may only be silent about the money: the play before decides.
  for (auto [before, lost] :
       {std::pair(R"({"playerBalance":{"balance":12.5}})", 0), {R"({"playerBalance":{"balance":0}})", 1}}) {
    proxy->PlayGame(1, {}, false, -1);
    wire->Answer(before);
    proxy->FinishGame(false, {});
    wire->Answer(R"({"playerBalance":{"balance":0}})");
    EXPECT_EQ(std::exchange(losses, 0), lost) << before;
  }
}

// The answer that ended the round got lost, and the casino says that there is nothing to finish any more.
TEST_F(OneGame, LooksUpWhatALostEndWouldHaveTold) {
  struct Bonuses : Owner, IBonusesController {
    int asked = 0;
    void BonusMoneyChanges(const std::vector<play::BonusMoneyChanges>&) override {}
    void LookForChanges() override { ++asked; }
  } bonuses;
  ControllersManager::Instance().AddController(&bonuses);
  int losses = 0;
  Analytic::Sent.Subscribe(&world, [&](const AnalyticEvent& event) { losses += event.name == "mq_loss_all"; });
  std::optional<int> trials;
  proxy->FinishAnswered.Subscribe(&world, [&](const FinishGameResponse& end) { trials = end.trialBetsDelta; });

  proxy->PlayGame(1, {}, false, -1);
  wire->Answer(R"({"playerBalance":{"balance":0}})");
  proxy->FinishGame(false, {});
  wire->all.clear();
  api::Request finish = wire->last;  // it lives until it is answered
  finish->callback(api::ReqEvtArgs(finish->route, 400, R"({"error":"CURRENT_PLAY_NOT_EXISTS"})"));
  for (size_t next = 0; next < wire->all.size(); ++next) {  // one follows from another
    const api::Request question = wire->all[next];
    question->callback(api::ReqEvtArgs(question->route, 200, R"({"playerBalance":{"balance":0},"trialBetsDelta":3})"));
  }
  EXPECT_EQ(trials, 3);
  EXPECT_EQ(losses, 1);
  EXPECT_EQ(bonuses.asked, 1);
  ControllersManager::Instance().RemoveController(&bonuses);
}

// He has left the game while the end of his round was on its way, and plays there again. A repetition would end the new
// round before he has seen it.
TEST_F(OneGame, ALostEndIsNotRepeatedInTheNextRound) {
  proxy->PlayGame(1, {}, false, -1);
  proxy->FinishGame(false, {});
  const std::weak_ptr end = wire->last;
  EXPECT_GT(end.lock()->repeatsUntil, Time().real);
  auto next = std::make_shared<BetGameProxy>(GameOf("brellow").number);
  next->PlayGame(1, {}, false, -1);
  EXPECT_TRUE(end.lock()->once);
  next->FinishGame(false, {});
  EXPECT_FALSE(wire->last->once);
  EXPECT_TRUE(wire->last->wasLost) << "the casino may have ended it before";
  const double patient = wire->patience;
  next->FinishGame(true, {});
  EXPECT_LT(wire->patience, patient / 2) << "a game that opens waits for it, also where the casino hangs";
}

TEST_F(OneGame, IsFinishedOnlyForWhomItWasPlayed) {
  FakePlayer guest;
  proxy->PlayGame(1, {}, false, -1);
  guest.SignIn(7);
  proxy->FinishGame(false, {});
  EXPECT_EQ(wire->last->player, 0);
  proxy->RecoverGame();
  proxy->FinishGame(false, {});
  EXPECT_EQ(wire->last->player, 7);
}

// Who comes back into his free spins has seen the result that the casino still holds.
TEST_F(OneGame, AResultThatWasShownIsNoAnswerToTheNextPlay) {
  const std::string last = R"({"output":{"window":[1,2,3],"fs_left":3},"playPrize":2})",
                    next = R"({"output":{"window":[3,2,1],"fs_left":2},"playPrize":0})";
  BetGameProxy::GoOnFrom(GameOf("brellow").number, *Json::Parse(last));
  int results = 0, refusals = 0;
  proxy->PlayAnswered.Subscribe(&world, [&](const Json&) { ++results; });
  proxy->PlayFailed.Subscribe(&world, [&](const std::string&) { ++refusals; });
  for (const std::string& held : {last, next}) {
    proxy->PlayGame(1, {}, false, -1);
    wire->Answer(last.c_str());                                // he hasn't played on elsewhere
    wire->last->callback(api::ReqEvtArgs(wire->last->route));  // the play is lost
    wire->Answer(held.c_str());                                // what the casino holds
    EXPECT_EQ(refusals, 1);
  }
  EXPECT_EQ(results, 1);
}
