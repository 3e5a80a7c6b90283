#include "core/ControllersManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/gifts/LongPlayBonusController.h"
#include "shell/pages/IPageNavigator.h"

namespace features::gifts {

// Spins that fly up to the player's balance: the wheel grows out of the middle, waits a moment and goes. Nothing else
// tells of them, so it waits until he looks, and takes as long in the turbo mode. "target": how far it goes.
class WheelFlyAnimation : public Component {
 public:
  void OnStart() override {
    auto* controller = GetController<LongPlayBonusController>();
    auto fly = [this](const GivenWheels& given, std::function<void()> landed) { CoFly(given, std::move(landed)); };
    if (controller) controller->BonusIssued.Subscribe(this, fly);
    IPlayer::Changed.Subscribe(this, [this] { StopRoutines(); });  // they weren't his
    group->Host()->SetActive(false);
  }

 private:
  Routine CoFly(GivenWheels given, std::function<void()> landed) {
    co_await Until([this] { return !shell::IsUnseen() && !flight.IsPlaying(); });
    if (image) image->SetPictureName(given.Picture());
    if (count) count->SetText("+" + std::to_string(given.Count));
    Object* wheel = group->Host();
    wheel->SetActive(true);
    wheel->SetPosition({});
    wheel->SetScale(0.0f);
    group->SetAlpha(1);
    flight = Sequence(this);
    flight.SetClock(TweenClock::Real);
    flight.Append(ScaleTo(wheel, 1, 0.5f).SetEase(Ease::OutBack));
    flight.AppendInterval(0.9f);
    flight.Append(MoveTo(wheel, target, 0.6f).SetEase(Ease::InBack));
    flight.Join(FadeTo(group, 0, 0.25f).SetDelay(0.35f));
    flight.OnComplete([wheel, landed] {
      wheel->SetActive(false);
      landed();
    });
  }

  Ref<CanvasGroup> group = field("group");
  Ref<Image> image = field("image");
  Ref<Text> count = field("count");
  Vec2 target = field("target", Vec2{300, 420});
  Sequence flight;
};

namespace {
const Component::Known<WheelFlyAnimation> known;
}

}  // namespace features::gifts
