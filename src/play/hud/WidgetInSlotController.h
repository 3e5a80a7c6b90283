#pragma once
#include <set>

#include "core/Manager.h"

namespace play {

NAMED_ENUM(WidgetPriority, Low = 0, Normal = 1, High = 2)

// Decides which feature may show its widget inside a slot: the one with the highest priority.
class WidgetInSlotController : public Manager {
 public:
  bool CanShowWidget(WidgetPriority priority) const;
  void RegisterWidget(WidgetPriority priority) { widgets.insert(priority); }
  void DeleteWidget(WidgetPriority priority);

 private:
  std::set<WidgetPriority> widgets;
};

}  // namespace play
