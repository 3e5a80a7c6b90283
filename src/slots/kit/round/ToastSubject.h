#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Beside a `Toast` that finds its place: what it speaks of now. It stands as near to that as it can.
struct ToastSubject : Component {
  Ref<Object> thing = field("thing");
  Ref<Object> spokenOf;  // when it was last shown
};

}  // namespace slots
