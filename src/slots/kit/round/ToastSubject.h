#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Lets a toast appear near the object that its text is about. Add it to the object of a `Toast` with "findsPlace", and
// set `thing` before you show the toast.
struct ToastSubject : Component {
  Ref<Object> thing = field("thing");
  Ref<Object> spokenOf;  // `thing` when the toast was last shown; set by the toast
};

}  // namespace slots
