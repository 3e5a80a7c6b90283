#include <gtest/gtest.h>

#include <cstdlib>
#include <optional>

#include "core/ControllersManager.h"
#include "core/time/ServerClock.h"
#include "features/turbo/TurboGameContestsObserver.h"

using namespace features::turbo;

namespace {
struct Contests : Owner, play::IContests {
  std::optional<play::ContestLobbyData> nearest;
  int asked = 0;
  const play::ContestLobbyData* Nearest() const override { return nearest ? &*nearest : nullptr; }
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

  play::ContestLobbyData& contest = contests.nearest.emplace();
  contest.DateStart = ServerNow().AddSeconds(-60).ToLocal();
  contest.DateEnd = ServerNow().AddSeconds(60).ToLocal();
  contest.Games = {"BRELLOW"};
  EXPECT_FALSE(observer.IsActive("brellow"));
  contest.Member = true;
  EXPECT_TRUE(observer.IsActive("brellow"));
  EXPECT_FALSE(observer.IsActive("vessomar"));
  contest.DateEnd = ServerNow().AddSeconds(-1).ToLocal();
  EXPECT_FALSE(observer.IsActive("brellow"));

  observer.OnPlayerChanged();  // what the next one is in isn't known yet
  EXPECT_EQ(contests.asked, 1);
  EXPECT_TRUE(observer.IsActive("brellow"));
  contests.ContestLobbyDataReceived.Raise(contest);
  EXPECT_FALSE(observer.IsActive("brellow"));
  ControllersManager::Instance().RemoveController(&contests);
  unsetenv("TZ");
  tzset();
}
