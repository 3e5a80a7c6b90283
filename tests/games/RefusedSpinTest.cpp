#include <fmt/format.h>

#include <cstdlib>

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
      Touch::Current().KeyDown({.key = "Space"});
      Touch::Current().KeyUp("Space");
      ClosePopups();
    }
    ASSERT_FALSE(game->IsPlaying());
    world.Run(4, 0.05f);
    view->SkipWinLineAnimation(true);
    world.Run(1, 0.05f);
    view->HideShadowAndTwins();
  }

  struct Shown {
    std::string picture;
    Vec2 place;
    bool Is(const Shown& other) const { return picture == other.picture && (place - other.place).Length() < 20; }
  };
  using Looks = std::vector<Shown>;

  static std::string Lost(const Looks& before, const Looks& now) {
    std::string lost;
    for (const Shown& one : before)
      if (std::ranges::none_of(now, [&](const Shown& other) { return one.Is(other); }))
        lost += fmt::format("{} at {:.0f} {:.0f}\n", one.picture, one.place.x, one.place.y);
    return lost;
  }

  // The pictures that stand still below this object, each with its place.
  Looks Look(const Object* on) {
    Looks looks;
    for (int moment = 0; moment < 4; ++moment) {
      Looks now;
      for (Image* one : on->GetAllBelow<Image>()) {
        const Object* object = one->Host();
        bool isSeen = one->IsEnabled() && one->GetPicture() && IsShown(object);
        if (!isSeen || object->IsBelow(panel->Host()) || IsCut(object)) continue;
        now.push_back({one->GetPicture()->Name(), object->WorldCenter()});
      }
      if (!moment) looks = now;
      std::erase_if(looks, [&](const Shown& one) {
        return std::ranges::none_of(now, [&](const Shown& other) { return one.Is(other); });
      });
      world.Run(0.7f, 0.05f);
    }
    return looks;
  }

  void RefuseASpin(const Object* on, const std::string& when) {
    Looks before = Look(on);
    EXPECT_FALSE(before.empty());
    casino->refuses = true;
    game->Play(1);
    world.Run(0.8f, 0.05f);
    Refuse();
    ComesToRest();
    Looks after = Look(on);
    EXPECT_EQ(Lost(before, after), "") << when;
    EXPECT_EQ(Lost(after, before), "") << "new " << when;
  }

  // Also between free spins, where something may stand on the reels for the next one.
  void PlayAndRefuse(const std::string& answer, const Object* on) {
    if (!answer.empty()) casino->games->Force(casino->game, answer);
    for (int spin = 0; spin < 3; ++spin) {
      game->Play(1);
      ComesToRest();
      RefuseASpin(on, fmt::format("after spin {} of {}", spin, answer));
      if (game->DataStorage().FsAmount() < 1) return;
    }
  }

  void ComeBackAndRefuse(const std::string& answer) {
    casino->games->Force(casino->game, answer);
    game->Play(1);
    ComesToRest();
    Leave();
    Open();
    world.Run(8, 0.05f);
    RefuseASpin(view->Host(), "back after " + answer);
  }
};

}  // namespace

// ANSWERS=1 in the environment tries all that can be won.
TEST_P(EverySlot, LooksAfterARefusalAsBefore) {
  auto folder = AssetRoot() / "games" / GameTable<SlotGame>::DealtAs(GetParam()) / "answers";
  std::vector<std::string> answers;
  std::error_code none;  // some games only draw
  for (const auto& entry : std::filesystem::directory_iterator(folder, none)) answers.push_back(entry.path().stem());
  if (answers.empty()) answers.push_back("");
  std::ranges::sort(answers);
  auto free = std::ranges::find_if(answers, [](const std::string& one) { return one.find("free") != one.npos; });
  if (!getenv("ANSWERS")) answers = {free == answers.end() ? answers.front() : *free};
  for (const std::string& answer : answers)
    if (RefusedTable table(GetParam()); table.view)
      table.PlayAndRefuse(answer, dynamic_cast<Component&>(*table.view->ReelsSpinner()).Host());
}

// Armour over its reel, a flower behind a gate, tall symbols that stand out of the window, reels that one symbol
// covers, a ladder.
TEST(RefusedSpin, LeavesWhatStoodOnTheReels) {
  for (auto [game, answer] : {std::pair("Gelvorn", "gold"),
                              {"Ilvarin", "lose"},
                              {"Pirrowen", "tall"},
                              {"Korvathel", "free-spins"},
                              {"Quarvel", "ladder"}}) {
    SCOPED_TRACE(game);
    RefusedTable table(game);
    table.PlayAndRefuse(answer, table.view->Host());
  }
}

// A carpet over a reel, an open lock, a window behind doors.
TEST(RefusedSpin, ShowsNothingOfAnEarlierVisit) {
  for (auto [game, answer] : {std::pair("Varnoss", "expand"), {"Xandrel", "fg0"}, {"Lorbiss", "doors"}}) {
    SCOPED_TRACE(game);
    RefusedTable(game).ComeBackAndRefuse(answer);
  }
}
