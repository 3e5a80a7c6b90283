#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/contests/ContestData.h"
#include "features/contests/ContestLooks.h"
#include "shell/avatar/ViewPersonal.h"
#include "shell/widgets/RemotePicture.h"
#include "shell/widgets/ThemeFollower.h"

// The rows of the lists of contests.
namespace features::contests {

// A contest that runs or is announced, in the colours of the status that it is for. "caption": what the time left is
// until; "open": buttons; "lock": on "join".
class PresetContestBillet : public ThemeFollower {
 public:
  void OnCreate() override;
  void Set(const SmallContestData& contest);

 private:
  void OnTheme() override;
  void OnClick();
  void ShowTime();
  void ShowState();
  Ref<Image> card = field("card"), emblem = field("emblem");
  Ref<RemotePicture> icon = field("icon");
  Ref<Text> title = field("title"), caption = field("caption"), place = field("place"), joined = field("joined");
  Ref<DayCount> dayCount = field("dayCount");
  Ref<Button> join = field("join"), open = field("open");
  std::optional<SmallContestData> currentData;
};

// One that is over: grey, with the day it ended and what the player reached.
class PastContestBillet : public Component {
 public:
  void OnCreate() override;
  void Set(const SmallContestData& contest);

 private:
  void OnClick();
  Ref<RemotePicture> icon = field("icon");
  Ref<Text> title = field("title"), date = field("date"), place = field("place");
  std::optional<SmallContestData> currentData;
};

// The badge of a place: gold, silver, or a plain one for every other that brings a prize.
class BagetsContainer : public Component {
 public:
  void Set(long long place, bool hasPrize);

 private:
  Ref<Text> number = field("number");
  Ref<Image> plate = field("plate");
  float leastWidth = -1;
};

// A prize with its picture and how much of it there is.
class ContestPrizeAmount : public Component {
 public:
  void Set(const ContestPrize* prize);

 private:
  Ref<RemotePicture> picture = field("picture");
  Ref<Text> amount = field("amount");
};

// Something that the player won.
class TrophiesContestRow : public Component {
 public:
  void Set(const ContestTrophies& trophy);

 private:
  Ref<BagetsContainer> baget = field("baget");
  Ref<Text> date = field("date"), contest = field("contest"), prizeName = field("prizeName");
  Ref<ContestPrizeAmount> prize = field("prize");
};

// "Place 4  ·  1,250 points", or that there is none yet.
std::string PlaceText(const SmallContestData& contest);

}  // namespace features::contests
