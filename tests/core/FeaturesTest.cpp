#include <gtest/gtest.h>

#include "engine/base/Home.h"
#include "engine/data/Assets.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

using namespace engine;

// Two features meet at one place: what they bring stands where they say, and one takes the place of the house's own.
TEST(Features, BringWhatBelongsToThemToItsPlace) {
  auto folder = ProjectHome() / "tests/assets/twofeatures";
  AddAssetFolder(folder);
  World world;
  auto rows = Json::Parse(R"({"name": "Rows", "grow": {"by": "Features", "of": "testRows", "among": [
    {"name": "First"}, {"from": "shell/EmptyPage", "name": "Login"}, {"name": "Last"}]}})");
  Object* built = Template::FromJson(*rows).Build(nullptr);
  std::string names;
  for (Object* row : built->Children()) names += row->Name() + std::to_string(row->ChildCount()) + " ";
  EXPECT_EQ(names, "First0 Second0 Login0 Last0 Tail0 ");
  RemoveAssetFolder(folder);
}
