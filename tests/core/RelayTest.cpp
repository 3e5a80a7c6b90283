#include <gtest/gtest.h>

#include <thread>

#include "core/ControllersManager.h"
#include "core/MainThreadDispatcherManager.h"
#include "core/UpdateManager.h"
#include "engine/scene/World.h"

using namespace core;

TEST(Relay, LendsItsFramesAndTicksEachSecond) {
  World world;
  Object* home = Object::New("Home", nullptr);
  auto* relay = home->Add<UpdateManager>();
  auto* dispatcher = home->Add<MainThreadDispatcherManager>();
  ASSERT_EQ(GetController<UpdateManager>(), relay);

  std::string heard;
  relay->SecondUpdated.Subscribe(home, [&] { heard += std::to_string(world.time.frame) + " "; });
  relay->Delay(0.5f, [&] { heard += "delay "; });
  for (int i = 0; i < 10; ++i) world.Step(0.4f);
  EXPECT_EQ(heard, "delay 3 6 9 ");

  // An action may wait for the thread that hands over the next one.
  heard.clear();
  std::thread([&] {
    for (int i = 0; i < 3; ++i) dispatcher->Enqueue([&, i] { heard += std::to_string(i); });
    dispatcher->Enqueue([&] { std::thread([&] { dispatcher->Enqueue([&] { heard += "!"; }); }).join(); });
  }).join();
  EXPECT_EQ(heard, "");
  world.Step(0.1f);
  EXPECT_EQ(heard, "012!");
}
