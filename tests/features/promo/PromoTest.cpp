#include <gtest/gtest.h>

#include <tuple>

#include "core/market/InfoMQContainer.h"
#include "core/time/ServerClock.h"
#include "features/promo/PromoRecords.h"
#include "features/promo/campaigns/CampaignAmounts.h"
#include "features/promo/live/StompClient.h"

using namespace features::promo;

namespace {

Json Level(int id, double min, double max, int wheels, double divider = 0) {
  Json level =
      Json::Object({{"id", id},
                    {"min", min},
                    {"divider", divider},
                    {"bonuses", Json::List({Json::Object({{"type", "WHEEL_OF_FORTUNE"}, {"count", wheels}})})}});
  if (max > 0) level.Set("max", max);
  return level;
}

CampaignAmounts Amounts(const char* type, std::vector<Json> levels, engine::Decimal maxDeposit = 0) {
  Json json = Json::Object({{"id", 1}, {"type", type}, {"typeConditions", levels}});
  return {ReadRecord<CampaignData>(json), maxDeposit};
}

}  // namespace

TEST(CampaignAmounts, ACounterStaysWhereADepositEarnsSomething) {
  // Out of order, two ranges that touch, then a gap, and no upper bound.
  auto levels = Amounts("DEPOSIT_LEVEL", {Level(3, 1000, 0, 9), Level(1, 100, 500, 1), Level(2, 500, 700.5, 2)}, 5000);
  auto range = Amounts("DEPOSIT_RANGE", {Level(1, 10, 90.5, 2, 20)});
  auto open = Amounts("DEPOSIT_LEVEL", {Level(1, 100, 0, 1)});  // nobody knows the largest deposit
  struct {
    const CampaignAmounts& amounts;
    double amount, next, previous;
    int wheels;
    int more;  // 0: nowhere
  } cases[] = {
      {levels, 100, 101, 100, 1, 500},   {levels, 500, 501, 499, 2, 1000}, {levels, 700, 700.5 + 299.5, 699, 2, 1000},
      {levels, 1000, 1001, 700.5, 9, 0}, {levels, 5000, 5000, 4999, 9, 0}, {range, 10, 11, 10, 2, 20},
      {range, 60, 61, 59, 6, 80},        {range, 90, 90.5, 89, 8, 0},      {open, 123456, 123457, 123455, 1, 0},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.amount);
    engine::Decimal amount(one.amount);
    EXPECT_EQ(one.amounts.Next(amount), engine::Decimal(one.next));
    EXPECT_EQ(one.amounts.Previous(amount), engine::Decimal(one.previous));
    EXPECT_EQ(one.amounts.PrizesOf(amount)[0].Count, one.wheels);
    EXPECT_EQ(one.amounts.NextPrizes(amount).value_or(0), one.more);
  }
  EXPECT_EQ(levels.LevelOf(800), nullptr);
  EXPECT_EQ(levels.Clamp(800), *engine::Decimal::Parse("700.5"));                          // typed, and left at that
  EXPECT_EQ(Amounts("DEPOSIT_RANGE", {Level(1, 10, 50, 2, 0)}).PrizesOf(20)[0].Count, 2);  // a divider of 0
}

// A limit of 0 is none. Where amounts are large they move by the market's step, and stop at each level.
TEST(CampaignAmounts, GoByTheMarketsStep) {
  core::InfoMQContainer::Use(std::make_shared<core::InfoMQContainer>(engine::ReadRecord<core::InfoMQContainer>(
      *engine::Json::Parse(R"({"typeServer": "Custom", "customPort": "localhost"})"))));
  auto amounts =
      Amounts("DEPOSIT_LEVEL", {Level(1, 500, 1200, 1), Level(2, 1200, 1300, 2), Level(3, 1300, 0, 3).Set("max", 0)});
  std::string up, down;
  for (engine::Decimal amount = 500; amount < 2000; up += amount.Text() + " ") amount = amounts.Next(amount);
  for (engine::Decimal amount = 1800; amount > 500; down += amount.Text() + " ") amount = amounts.Previous(amount);
  EXPECT_EQ(up, "1000 1200 1300 1800 2300 ");
  EXPECT_EQ(down, "1300 1200 700 500 ");
  core::InfoMQContainer::Use(nullptr);
}

TEST(CampaignAmounts, OnlyWhatWasReportedFliesIn) {
  auto level = [](std::vector<std::pair<int, int>> prizes) {  // of each, and unseen
    Json bonuses = Json::List();
    for (auto [count, unseen] : prizes)
      bonuses.Add(Json::Object({{"type", "CRYSTAL"}, {"count", count}, {"unconfirmedCount", unseen}}));
    return ReadRecord<PromoCampaignLevel>(Json::Object({{"bonuses", bonuses}}));
  };
  auto text = [](const PromoCampaignLevel& one) {
    std::string all = std::to_string(UnseenTimes(one)) + ":";
    for (const auto& prize : UnseenPrizes(one)) all += " " + std::to_string(prize.Count);
    return all;
  };
  EXPECT_EQ(text(level({{2, 6}, {1, 3}, {5, 0}})), "3: 6 3");
  EXPECT_EQ(text(level({{2, 6}, {1, 2}})), "2: 4 2");  // they don't agree
  EXPECT_EQ(text(level({{2, 5}})), "2: 4");
  EXPECT_EQ(text(level({{0, 5}})), "0:");
}

TEST(Stomp, FramesAreReadAsAnyServerWritesThem) {
  using namespace std::string_literals;
  auto frame = StompFrame::Parse(
      "MESSAGE\r\ndestination:/other\r\ndestination:/a:b\r\nempty:\r\n: none\r\n\r\n{\"a\":1}\n2\0\n"s);
  EXPECT_EQ(frame.Command, "MESSAGE");
  EXPECT_EQ(*frame.Header("destination"), "/a:b");
  EXPECT_EQ(frame.Headers.size(), 3u);
  EXPECT_EQ(frame.Body, "{\"a\":1}\n2");
  EXPECT_EQ(StompFrame::Parse("\n").Command, "");
  EXPECT_EQ(StompFrame::Parse("CONNECTED\nversion:1.2\n\n\0"s).Body, "");
  EXPECT_EQ((StompFrame{"SUBSCRIBE", "", {{"id", "sub-2"}}}.Text()), "SUBSCRIBE\nid:sub-2\n\n\0"s);
}

// Of four prizes one is used and one has run out.
TEST(PromoRecords, TheNextPrizeToRunOutCanStillBeUsed) {
  Json prizes = Json::List();
  const long long now = core::ServerNow().ToUnixMs(), day = 86'400'000;
  for (int days : {-2, 9, 5, 1})
    prizes.Add(Json::Object({{"type", "SUPER_WHEEL"},
                             {"count", days},
                             {"received", std::to_string(now - 5 * day)},
                             {"expired", std::to_string(now + days * day)},
                             {"used", days == 1 ? "yes" : ""}}));
  auto history = ReadRecord<HistoryCampaignItemData>(Json::Object({{"prizes", prizes}}));
  ASSERT_TRUE(history.NextToExpire());
  EXPECT_EQ(history.NextToExpire()->Count, 5);
  EXPECT_EQ(history.PartGone(), 50);
}

TEST(PromoRecords, AmountsOfPrizesReadAsPlayersSayThem) {
  const std::tuple<PrizeIconType, int, const char*> cases[] = {{PrizeIconType::WheelOfFortune, 1500, "x1\u202F500"},
                                                               {PrizeIconType::VipGold, 1, "1 day"},
                                                               {PrizeIconType::VipGold, 7, "7 days"},
                                                               {PrizeIconType::VipGold, 28, "4 weeks"},
                                                               {PrizeIconType::VipDiamond, 30, "30 days"},
                                                               {PrizeIconType::VipSilver, 56, "2 months"},
                                                               {PrizeIconType::VipBronze, 55, "55 days"}};
  for (auto [prize, amount, text] : cases) EXPECT_EQ(GetAmountPrize(prize, amount), text);
}
