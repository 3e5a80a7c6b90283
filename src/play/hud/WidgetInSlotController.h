#pragma once
#include "engine/scene/Component.h"

namespace play {

NAMED_ENUM(WidgetPriority, Low = 0, Normal = 1, High = 2)

// Several features would like to show a widget inside a slot: the most important one may.
class WidgetInSlotController : public Component {
 public:
  void OnCreate() override;
  bool CanShowWidget(WidgetPriority priority) const;
  void RegisterWidget(WidgetPriority priority) { widgets.insert(priority); }
  void DeleteWidget(WidgetPriority priority);

 private:
  std::set<WidgetPriority> widgets;
};

}  // namespace play
