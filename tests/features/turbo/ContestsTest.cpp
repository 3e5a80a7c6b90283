#include <gtest/gtest.h>

#include <cstdlib>

#include "core/ControllersManager.h"
#include "core/time/ServerClock.h"
#include "features/turbo/TurboGameContestsObserver.h"

using namespace features::turbo;

namespace {
struct Contests : Owner, play::IContests {
  int asked = 0;
  void GetNearestContest() override { ++asked; }
  void SetWidgetActive(bool) override {}
};
}  // namespace

TEST(TurboContests, OnlyTheGamesOfAContestThatThePlayerIsInKeepTheirPace) {
  setenv("TZ", "UTC-3", 1);  // dates come as the clock on the wall shows them
  tzset();
  Contests contests;
  ControllersManager::Instance().AddController(&contests);
  TurboGameContestsObserver observer;
  observer.Start();
  EXPECT_FALSE(observer.IsActive("brellow"));

  play::ContestLobbyData contest;
  contest.DateStart = ServerNow().AddSeconds(-60).ToLocal();
  contest.DateEnd = ServerNow().AddSeconds(60).ToLocal();
  contest.Games = {"BRELLOW"};
  contests.Learn(contest);
  EXPECT_FALSE(observer.IsActive("brellow"));
  contests.Join("Another one", contest.DateStart);
  EXPECT_FALSE(observer.IsActive("brellow"));
  contests.Join(contest.NameContest, contest.DateStart);
  EXPECT_TRUE(observer.IsActive("brellow"));
  EXPECT_FALSE(observer.IsActive("vessomar"));
  contest.DateEnd = ServerNow().AddSeconds(-1).ToLocal();
  contests.Learn(contest);
  EXPECT_FALSE(observer.IsActive("brellow"));

  observer.OnPlayerChanged();  // what the next one is in isn't known yet
  EXPECT_EQ(contests.asked, 1);
  EXPECT_TRUE(observer.IsActive("brellow"));
  contests.Learn({});
  EXPECT_FALSE(observer.IsActive("brellow"));
  ControllersManager::Instance().RemoveController(&contests);
  unsetenv("TZ");
  tzset();
}
