#include "features/piggybank/PiggyBankController.h"

#include "support/Line.h"

using namespace features::piggybank;

namespace {
struct Purse : Line {
  Purse() : Line({.demo = false}) { Enter(); }
  void TestBody() override {}
};
}  // namespace

// It breaks when its money has arrived, whatever became of the answer, and never otherwise. After a lost answer nobody
// says that it is whole before half a minute has passed.
TEST(PiggyBank, BreaksWhenItsMoneyHasArrived) {
  struct Case {
    const char* name;
    standin::Fault fault;
    std::optional<engine::Decimal> paid;
    std::string check = {};  // the word with which the casino at first refuses to say what became of it
    bool isGone = false;     // and not here
  };
  const Case cases[] = {
      {"paid", {}, engine::Decimal(12.4)},
      {"refused", {.word = "SERVER_ERROR"}, {}},
      {"paid, but never told", {.status = 502, .lost = true}, engine::Decimal(12.4)},
      {"never reached the casino", {.status = 502}, {}},
      {"paid on another device", {.word = "NOTHING_TO_WITHDRAW", .lost = true}, {}, {}, true},
      {"paid, but at first nobody can say so", {.status = 502, .lost = true}, engine::Decimal(12.4), "COME_BACK_LATER"},
  };
  for (Case each : cases) {
    SCOPED_TRACE(each.name);
    Purse player;
    auto* piggy = engine::Object::New("Piggy", nullptr)->Add<PiggyBankController>();
    player.UntilIdle();
    ASSERT_TRUE(piggy->IsFull());
    each.fault.route = "POST /api/v2/piggy-bank/withdraw";
    player.casino.Break(each.fault);
    if (!each.check.empty())
      for (const char* route : {"GET /api/v2/piggy-bank/balance-info", "GET /api/v2/profile"})
        player.casino.Break({.route = route, .times = -1, .word = each.check});
    std::vector<std::optional<engine::Decimal>> told;
    for (int taps = 0; taps < 2; ++taps) piggy->BreakPiggyTransaction([&](auto paid) { told.push_back(paid); });
    player.UntilIdle();
    const bool isUnknown = !each.check.empty() || (each.fault.status == 502 && !each.paid);
    EXPECT_EQ(told.empty(), isUnknown);
    player.casino.Heal();
    for (float pause : {2.1f, 4.1f, 8.1f, 16.1f}) {
      player.world.Step(pause);
      player.UntilIdle();
    }
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0], each.paid);
    EXPECT_EQ(piggy->IsFull(), !each.paid && !each.isGone);
    EXPECT_EQ(player.casino.Seen(each.fault.route).size(), 1u);
  }
}

// A refusal is looked up. Meanwhile he tries again, and that is paid.
TEST_F(Purse, APiggyBankThatBreaksIsNotCalledWhole) {
  const char* info = "GET /api/v2/piggy-bank/balance-info";
  auto* piggy = engine::Object::New("Piggy", nullptr)->Add<PiggyBankController>();
  UntilIdle();
  casino.Break({.route = "POST /api/v2/piggy-bank/withdraw", .word = "COME_BACK_LATER"});
  std::vector<std::optional<engine::Decimal>> told;
  auto tap = [&] { piggy->BreakPiggyTransaction([&](auto paid) { told.push_back(paid); }); };
  const size_t asked = casino.Seen(info).size();
  casino.Hold(info);
  tap();
  ASSERT_TRUE(Until([&] { return casino.Seen(info).size() > asked; }));
  tap();
  ASSERT_TRUE(Until([&] { return !told.empty(); }));
  casino.Release();
  UntilIdle();
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(told[0], engine::Decimal(12.4));
}
