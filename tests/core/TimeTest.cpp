#include <gtest/gtest.h>

#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "core/time/TweenTimer.h"
#include "support/Clock.h"

using namespace core;

TEST(Time, ReadsWhateverServersSend) {
  EXPECT_EQ(GetTimeSince1970("2024-05-01T10:00:00+03:00").ToUtc(), DateTime(2024, 5, 1, 7));
  EXPECT_EQ(GetTimeSince1970("1714546800000").ToUtc(), DateTime(2024, 5, 1, 7));
  EXPECT_GT(GetTimeSince1970("soon"), DateTime(2025, 1, 1));
  EXPECT_EQ(GetTimeSince1970Utc("0"), DateTime(1970, 1, 1));
  EXPECT_FALSE(GetTimeSince1970Utc("1.5"));
  EXPECT_EQ(GetStringTimeSince1970(DateTime(1970, 1, 1).As(DateKind::Utc)), "0");
}

// Dates of answers leave out the parts of a second, and are as old as the answer was long on its way.
TEST(Time, TheCasinosClockIsNeverBehindItsAnswers) {
  DateTime now(2026, 5, 1, 12, 0, 0, DateKind::Utc);
  Clock clock([&] { return now; });
  auto ahead = [&] { return (ServerNow() - now).TotalSeconds(); };
  SyncServerTime("Fri, 01 May 2026 13:00:00 GMT", 0.2);
  EXPECT_EQ(GetTimeSince1970("").ToUtc(), ServerNow()) << "what has no date is of the casino's present";
  now = now.AddSeconds(25);
  SyncServerTime("Fri, 01 May 2026 13:00:00 GMT", 25);
  EXPECT_NEAR(ahead(), 3600.5, 0.5);

  // This machine is right again. Then it is slow by 2.4 seconds: its countdowns end with the casino's or just before.
  SyncServerTime("Fri, 01 May 2026 12:00:25 GMT", 0.2);
  EXPECT_EQ(ahead(), 0);
  for (int i = 0; i < 20; ++i) {
    now = now.AddSeconds(0.35);
    SyncServerTime("Fri, " + now.AddSeconds(2.4).Text("dd MMM yyyy HH:mm:ss") + " GMT", 0.05);
    EXPECT_GE(ahead(), 2.4);
  }
  EXPECT_LT(ahead(), 2.6);
  now = DateTime(2026, 5, 1, 12, 0, 0, DateKind::Utc);
  SyncServerTime("Fri, 01 May 2026 12:00:00 GMT");
  EXPECT_EQ(ahead(), 0);
}

TEST(Time, CountsDownToItsDeadline) {
  World world;
  DateTime now(2024, 3, 31, 0, 59, 50);  // ten seconds before many clocks are put forward
  Clock clock([&] { return now.As(DateKind::Utc); });
  RefTimer deadline(30.0);
  RefTimer stored = ReadRecord<RefTimer>(Json::Object({{"end_time", deadline.Data()}}));
  int completed = 0;
  float last = -1;
  TweenTimer timer(deadline, [&] { ++completed; }, [&](TimerStatus status) { last = status.TimeLeft(); });
  TweenTimer killed(deadline, [&] { completed += 100; });
  killed.Kill();

  world.Run(15, 0.5f);
  EXPECT_NEAR(last, 15, 0.6);
  now = now.AddSeconds(15);
  EXPECT_NEAR(deadline.TimeLeft(), 15, 0.01);
  EXPECT_NEAR(stored.TimeLeft(), 15, 1);
  world.Run(16, 0.5f);
  now = now.AddSeconds(16);
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(deadline.IsCompleted());
  EXPECT_TRUE(RefTimer().IsCompleted());
}
