#include "engine/data/Assets.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/Particles.h"
#include "slots/config/SlotLook.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

// The place takes part in a win: its weather begins (assets/slots/weather.json), and the character above the reels
// jumps. Between wins both rest.
class SlotCheer : public Component {
 public:
  void OnCreate() override {
    auto all = ReadDataFile("slots/weather.json");
    const Json& weather = all ? (*all)[SlotLook::Of(game).weather] : Json();
    from = weather["from"].Text("top");
    if (weather.IsObject() && sky) {
      Json flakes = weather["particles"];
      flakes.Set("is", "Particles").Set("raycast", false);
      Json object = Json::Object(
          {{"name", "Weather"}, {"rect", Json::Object({{"stretch", 0}})}, {"components", Json::List({flakes})}});
      particles = Template::FromJson(object).Build<Particles>(sky);
    }
    if (view) view->Celebrates.Subscribe(this, &SlotCheer::OnCelebrates);
  }

 private:
  void OnCelebrates(bool on) {
    if (on && character && character->IsActiveInTree() && !jump.IsAlive())
      jump = PunchPosition(character, {0, 34}, 0.9f, 3, 0);
    if (!particles || particles->IsPlaying() == on) return;
    if (!on) return particles->Stop();
    Vec2 half = sky->Size() * 0.5f;
    if (from == "top") particles->SetShape({0, half.y + 30}, {half.x * 2, 0});
    if (from == "bottom") particles->SetShape({0, -half.y - 30}, {half.x * 2, 0});
    if (from == "left") particles->SetShape({-half.x - 60, 0}, {0, half.y * 2});
    if (from == "everywhere") particles->SetShape({}, half * 2);
    particles->Play();
  }

  std::string game = field("game"), from;
  Ref<SlotView> view = field("view");
  Ref<Object> sky = field("sky"), character = field("character");
  Ref<Particles> particles;
  Tween jump;
};
const Component::Known<SlotCheer> known;

}  // namespace
}  // namespace slots
