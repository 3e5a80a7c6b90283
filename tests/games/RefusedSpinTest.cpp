#include <fmt/format.h>

#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UIExtensions.h"
#include "support/SlotTable.h"

namespace {

bool IsCut(const Object* object) {  // by the edge of a window
  for (const Object* above = object; above; above = above->Parent())
    if (auto* mask = above->Get<RectMask>(); mask && mask->IsEnabled())
      if (!mask->Host()->LocalArea().Contains(mask->Host()->ToLocal(object->WorldCenter()))) return true;
  return false;
}

// The pictures that stand still on and beside the reels, each with its place.
std::multiset<std::string> Looks(SlotTable& table) {
  std::multiset<std::string> looks;
  for (int moment = 0; moment < 4; ++moment) {
    std::multiset<std::string> now, both;
    for (Image* one : table.view->Host()->GetAllBelow<Image>()) {
      const Object* object = one->Host();
      if (!IsShown(object) || !one->GetPicture() || object->IsBelow(table.panel->Host()) || IsCut(object)) continue;
      Vec2 place = object->WorldCenter() / 3;
      now.insert(fmt::format("{} {} {}", one->GetPicture()->Name(), std::lround(place.x), std::lround(place.y)));
    }
    std::ranges::set_intersection(moment ? looks : now, now, std::inserter(both, both.end()));
    looks = std::move(both);
    table.world.Run(0.7f, 0.05f);
  }
  return looks;
}

}  // namespace

// Armour over its reel, a flower that turns with the reels, tall symbols that stand out of the window.
TEST(RefusedSpin, LeavesTheGameAsItWas) {
  for (auto [game, answer] : {std::pair("Gelvorn", "gold"), {"Ilvarin", "lose"}, {"Pirrowen", "tall"}}) {
    SCOPED_TRACE(game);
    SlotTable table(game);
    auto rest = [&] {
      for (int i = 0; i < 4'000 && table.game->IsPlaying(); ++i) table.world.Step(0.05f);
      table.world.Run(4, 0.05f);
      table.view->SkipWinLineAnimation(true);
      table.world.Run(1, 0.05f);
      table.view->HideShadowAndTwins();
    };
    table.casino->games->Force(table.casino->game, answer);
    table.game->Play(1), rest();
    auto before = Looks(table);
    table.casino->refuses = true;
    table.game->Play(1);
    table.world.Run(0.8f, 0.05f);
    table.Refuse();
    rest();
    EXPECT_EQ(Looks(table), before);
  }
}
