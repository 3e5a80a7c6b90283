#pragma once
#include "engine/base/Event.h"

namespace core {

// Says something to whoever cares, without knowing them: one list of subscribers for each type of event.
//   EventBusController::On<LogoutEvent>().Subscribe(this, &Page::OnLogout);
struct EventBusController {
  template <class E> static Event<const E&>& On() {
    static auto& event = *new Event<const E&>;
    return event;
  }
  template <class E> static void Publish(const E& event) { On<E>().Raise(event); }
};

}  // namespace core
