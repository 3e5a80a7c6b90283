#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/ObjectPool.h"

namespace shell {

// Lets coins, hearts or crystals fly to the widget that counts them, on a layer above everything (`shell/Flights`).
//   flights->Fly({.from = chest->WorldCenter(), .to = balance, .picture = "icons/coin", .count = 8,
//                 .arrived = [=](int number) { counter->Add(); }, .done = [this] { Next(); }});
// `arrived` is called once for each piece, and `done` once at the end, even if the target is destroyed meanwhile.
class FlyToTarget : public Component {
 public:
  struct Flight {
    Vec2 from;  // the place on the screen
    Object* to = nullptr;
    std::string picture = "icons/coin";
    int count = 1;
    float delay = 0;
    float size = 44;
    std::function<void(int number)> arrived = {};  // `number` counts from 0
    std::function<void()> done = {};
  };
  void Fly(Flight flight);

 private:
  struct Journey {
    Flight flight;
    Ref<Object> target;
    Vec2 end;
    int left = 0;
    Tween pulse;
  };
  void Launch(const std::shared_ptr<Journey>& journey, int number);
  void Arrive(const std::shared_ptr<Journey>& journey, int number);
  Template piece = field("piece");
  float duration = field("duration", 0.6f), interval = field("interval", 0.06f), burst = field("burst", 70.0f);
  std::unique_ptr<ObjectPool> pool;
};

}  // namespace shell
