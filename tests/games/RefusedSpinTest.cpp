#include <fmt/format.h>

#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Touch.h"
#include "engine/ui/UIExtensions.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "support/SlotTable.h"

namespace {

bool IsCut(const Object* object) {  // by the edge of a window
  for (const Object* above = object; above; above = above->Parent())
    if (auto* mask = above->Get<RectMask>(); mask && mask->IsEnabled())
      if (!mask->Host()->LocalArea().Contains(mask->Host()->ToLocal(object->WorldCenter()))) return true;
  return false;
}

// A player whose free spins wait for him.
struct RefusedTable : SlotTable {
  explicit RefusedTable(const std::string& name) : SlotTable(name) {
    auto* stopper = casino->Host()->Add<services::StopperFreeSpinsManager>();
    core::ControllersManager::Instance().AddController(stopper);
    stopper->RegisterStopper();
  }

  void ComesToRest() {
    for (int i = 0; i < 8'000 && game->IsPlaying(); ++i) {
      world.Step(0.05f);
      Touch::Current().KeyDown({.key = "Space"}), Touch::Current().KeyUp("Space");
      for (const auto& popup : grands)
        if (popup->IsActive() && popup->Host()->Child("Window/Buttons/Start")->Get<Button>()->GetInteractable())
          popup->Host()->Child("Window/Buttons/Start")->Get<Button>()->Clicked.Raise();
    }
    ASSERT_FALSE(game->IsPlaying());
    world.Run(4, 0.05f);
    view->SkipWinLineAnimation(true);
    world.Run(1, 0.05f);
    view->HideShadowAndTwins();
  }

  // The pictures that stand still on and beside the reels, each with its place.
  std::multiset<std::string> Looks() {
    std::multiset<std::string> looks;
    for (int moment = 0; moment < 4; ++moment) {
      std::multiset<std::string> now, both;
      for (Image* one : view->Host()->GetAllBelow<Image>()) {
        const Object* object = one->Host();
        if (!IsShown(object) || !one->GetPicture() || object->IsBelow(panel->Host()) || IsCut(object)) continue;
        Vec2 place = object->WorldCenter() / 3;
        now.insert(fmt::format("{} {} {}", one->GetPicture()->Name(), std::lround(place.x), std::lround(place.y)));
      }
      std::ranges::set_intersection(moment ? looks : now, now, std::inserter(both, both.end()));
      looks = std::move(both);
      world.Run(0.7f, 0.05f);
    }
    return looks;
  }
};

}  // namespace

// Also between free spins, where something may stand on the reels for the next one.
TEST_P(EverySlot, LooksAfterARefusalAsBefore) {
  auto folder = AssetRoot() / "games" / GameTable<SlotGame>::DealtAs(GetParam()) / "answers";
  std::set<std::string> answers;
  for (const auto& entry : std::filesystem::directory_iterator(folder)) answers.insert(entry.path().stem());
  for (const std::string& answer : answers) {
    SCOPED_TRACE(answer);
    RefusedTable table(GetParam());
    if (!table.view) return;
    table.casino->games->Force(table.casino->game, answer);
    for (int spin = 0; spin < 3; ++spin) {
      table.game->Play(1);
      table.ComesToRest();
      auto before = table.Looks();
      table.casino->refuses = true;
      table.game->Play(1);
      table.world.Run(0.8f, 0.05f);
      table.Refuse();
      table.ComesToRest();
      EXPECT_EQ(table.Looks(), before) << spin;
      if (table.game->DataStorage().FsAmount() < 1) break;
    }
  }
}
