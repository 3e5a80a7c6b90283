#include "play/hud/WidgetInSlotController.h"

#include "engine/base/Log.h"

namespace play {
namespace {
const Component::Known<WidgetInSlotController> known;
}

bool WidgetInSlotController::CanShowWidget(WidgetPriority priority) const {
  return widgets.empty() || *widgets.rbegin() == priority;
}

void WidgetInSlotController::DeleteWidget(WidgetPriority priority) {
  if (!widgets.erase(priority)) MQLogger::LogError("Can't delete widget " + NameOf(priority));
}

}  // namespace play
