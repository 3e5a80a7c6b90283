#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "features/contests/Contests.h"
#include "models/profile/AvatarSettingsData.h"

// What the casino says about contests.
namespace features::contests {

// One of a list, with where the player stands in it.
struct SmallContestData {
  long long Id = field("id");
  std::string Title = field("title"), IconUrl = field("icon_url");
  DateTime DateStart = DateOf(field("date_start")), DateEnd = DateOf(field("date_end"));
  bool participate = field("participate");
  std::vector<std::string> VipStatuses = field("vip_status");  // who may join; empty: everybody
  double place = field("place"), points = field("score");
};

struct SmallContestsData {
  std::vector<SmallContestData> smallContestDatas = field("contests");  // those that run or are announced
  ProfileSettingsData profileSettingsData = field("profile");
  bool hasWins = field("has_wins");
};

struct ContestPrize {
  std::string Title = field("title"), Description = field("description"), ImageUrl = field("image_url");
  long long Amount = field("amount");
  std::string PrizeType = field("prize_type");
};

struct Scoreboard {
  double score = field("score");
  AvatarSettingsData avatarSettingsData = field("profile");
};

// One contest whole. All maps are by place.
struct CurrentContestData {
  long long Id = field("id");
  std::string Title = field("title"), IconUrl = field("icon_url"), Description = field("description");
  DateTime DateStart = DateOf(field("date_start")), DateEnd = DateOf(field("date_end"));
  std::vector<std::string> VipStatuses = field("vip_status");
  std::map<int, ContestPrize> prizes = field("prizes");
  std::map<int, Scoreboard> scoreboard = field("scoreboard");
  std::map<int, Scoreboard> scoreboardCurrentUser = field("current");  // the player's own, once he has a place
};

struct ContestTrophies {
  DateTime Date = DateOf(field("date"));
  std::string NameContest = field("name_contest");
  long long PlaceContest = field("place_contest"), ContestId = field("contest_id");
  ContestPrize Prize = field("prize");
};

// The few rows around the player, in their order.
struct WidgetScoreboard {
  double score = field("score");
  bool current = field("current");  // his own
  AvatarSettingsData avatarSettingsData = field("profile");
};
struct WidgetData {
  std::vector<std::pair<long long, WidgetScoreboard>> Scoreboard = field("scoreboard");
  std::vector<long long> WinningPlaces = field("winning_places");
};

}  // namespace features::contests
