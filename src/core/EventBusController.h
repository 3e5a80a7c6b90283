#pragma once
#include "engine/base/Event.h"

namespace core {

// Events between parts that don't know each other: one list of subscribers for each type of event.
//   EventBusController::On<LogoutEvent>().Subscribe(this, &Page::OnLogout);
struct EventBusController {
  template <class E> static Event<const E&>& On() {
    static auto& event = *new Event<const E&>;
    return event;
  }
  template <class E> static void Publish(const E& event) { On<E>().Raise(event); }
};

}  // namespace core
