#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "features/wheels/Wheels.h"
#include "services/audio/AudioManager.h"
#include "shell/pages/DefaultPage.h"

namespace features::wheels {
namespace {

// The page of the wheels, with its own music.
class SuperWheelPage : public shell::DefaultPage {
 public:
  void Activate(const Param& param) override {
    DefaultPage::Activate(param);
    PlaySound("Wheel_Background", AudioContainerType::WheelOfFortune);
    Analytic::Send({"mq_common_opening_started_wheel_of_fortune"});
  }
};
const Component::Known<SuperWheelPage> known;

}  // namespace
}  // namespace features::wheels
