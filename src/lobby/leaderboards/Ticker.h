#pragma once
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/ObjectPool.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/leaderboards/LeaderboardData.h"

namespace lobby {

// One win of a ticker.
class TickerItem : public Component {
 public:
  void Show(const LeaderboardsDto& win);

 private:
  Ref<Image> icon = field("icon");
  Ref<Text> text = field("text");
};

// Wins that drift from right to left, without end.
class Ticker : public Component {
 public:
  void OnFrame() override;
  void Run(std::vector<LeaderboardsDto> entries);
  void Restart();
  void Pause(bool on) { isPaused = on; }

 private:
  Template item = field("item");
  float timeForOneScreen = field("timeForOneScreen", 50.0f), spacing = field("spacing", 20.0f);
  std::vector<LeaderboardsDto> tickerData;
  std::vector<Ref<Object>> items;  // from left to right
  std::unique_ptr<ObjectPool> pool;
  bool isPaused = false;
};

// Columns that each show one win for a while; then the next slides in.
class TickerVerticalSet : public Component {
 public:
  void OnEnable() override { Run(tickerData); }
  void Run(std::vector<LeaderboardsDto> entries);
  void Pause(bool on) { isPaused = on; }

 private:
  Routine Turn(size_t column);
  std::vector<Ref<Object>> columns = field("columns");
  Template item = field("item");
  float timeToWait = field("timeToWait", 10.0f), timeForAction = field("timeForAction", 1.0f);
  std::vector<LeaderboardsDto> tickerData;
  std::vector<Routine> turning;
  size_t next = 0;
  bool isPaused = false;
};

}  // namespace lobby
