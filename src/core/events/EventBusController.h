#pragma once
#include "engine/base/Event.h"

namespace core {

// For announcements between features that don't know each other. The type of the announcement is its topic:
//   EventBusController::On<LogoutEvent>().Subscribe(this, &Contests::OnLogout);
//   EventBusController::Publish(LogoutEvent{});
struct EventBusController {
  template <class T> static Event<const T&>& On() {
    static Event<const T&> topic;
    return topic;
  }
  template <class T> static void Publish(const T& event) { On<T>().Raise(event); }
};

}  // namespace core
