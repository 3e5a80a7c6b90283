#pragma once
#include <vector>

#include "engine/ui/CanvasGroup.h"

namespace slots {

// Add it to an object that has to disappear while something else opens over its place. "for": what opens.
class StepsAside : public Component {
 public:
  void OnFrame() override;
  // What is hidden only until the others have closed. `who` looks for a free place: what makes room for it isn't returned.
  const Object* ComesBack(const Object* who) const;

 private:
  Ref<Object> object = field("object");
  std::vector<Ref<CanvasGroup>> groups = field("for");
  bool isAside = false;  // hidden by this component; others may hide the object, too
};

}  // namespace slots
