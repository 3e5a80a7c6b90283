/*
 * Plain data of one click: the item's number and its kind.
 */
#pragma once

namespace core {

struct AchievementsItemClickEvent {
  int ID = 0;
  bool IsSeriesItem = false;
};

}  // namespace core
