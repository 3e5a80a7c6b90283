// Makes one object as visible as another: each frame it copies whether that one is switched on, and how far it has
// faded.
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace games::ubrallo {
using namespace engine;
namespace {

// Its data name pairs of what it observes and what it applies that to. Each pair may be missing. With "canvasToObject"
// the object is active while the observed canvas is enabled; otherwise, while the observed object is active.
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
