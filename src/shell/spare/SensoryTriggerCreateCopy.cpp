#include "engine/scene/Template.h"
#include "engine/ui/Action.h"

// For a scenario of `SensoryTriggerBase`. No page uses them yet.
namespace shell {
namespace {

// For such a scenario: one more of something. "parent": the own object.
class SensoryTriggerCreateCopy : public Component {
 public:
  void ActivateSequence() { piece.Build(parent ? parent.Get() : Host()); }

 private:
  Template piece = field("template");
  Ref<Object> parent = field("parent");
};

const Component::Known<SensoryTriggerCreateCopy> copy;
const Action::Known add("ActivateSequence", &SensoryTriggerCreateCopy::ActivateSequence);

}  // namespace
}  // namespace shell
