// One thing shows exactly as another does, whoever switches or fades that.
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace games::ubrallo {
using namespace engine;
namespace {

// Each pair in its data may be left out. With "canvasToObject" the object follows the canvas that it observes, rather
// than the object.
class UbralloObjectUIObserver : public Component {
 public:
  void OnLateFrame() override {
    if (applyObject && canvasToObject && observCanvas) applyObject->SetActive(observCanvas->IsEnabled());
    else if (applyObject && observObject) applyObject->SetActive(observObject->IsActive());
    if (observCanvasGroup && applyCanvasGroup) applyCanvasGroup->SetAlpha(observCanvasGroup->GetAlpha());
    if (observCanvas && applyCanvas) applyCanvas->SetEnabled(observCanvas->IsEnabled());
  }

 private:
  Ref<Object> observObject = field("observObject"), applyObject = field("applyObject");
  Ref<CanvasGroup> observCanvasGroup = field("observCanvasGroup"), applyCanvasGroup = field("applyCanvasGroup");
  Ref<Canvas> observCanvas = field("observCanvas"), applyCanvas = field("applyCanvas");
  bool canvasToObject = field("canvasToObject", false);
};

const Component::Known<UbralloObjectUIObserver> known;

}  // namespace
}  // namespace games::ubrallo
