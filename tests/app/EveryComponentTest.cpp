#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "engine/scene/ComponentNames.h"
#include "support/BuildObject.h"

using namespace engine;

// A template may name any component, leave out its fields, and put it where its partners are missing. Each then lives
// for a second. It may complain in the log, but never end the client.
// Whoever crashes stands in the report of the crash.
TEST(EveryComponent, LivesWithoutData) {
  for (const std::string& name : ComponentNames()) {
    core::ControllersManager::Instance().RemoveAllControllers();
    World world;
    BuildObject(R"([{"is": ")" + name + R"("}])");
    world.Run(1);
  }
  core::ControllersManager::Instance().RemoveAllControllers();
}
