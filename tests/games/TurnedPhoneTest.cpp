#include <fmt/format.h>

#include <cstdlib>

#include "engine/device/Display.h"
#include "engine/ui/UIExtensions.h"
#include "slots/kit/round/Toast.h"
#include "slots/reels/ReelBase.h"
#include "support/SlotTable.h"

namespace {

// Of a slot that rests. What is lit there lies on its cell, however long one looks.
struct TurnedTable : SlotTable {
  using SlotTable::SlotTable;
  ~TurnedTable() { Display::Shared().SetSize({1280, 720}); }

  void Turn(bool isPortrait) {
    Display::Shared().SetSize(isPortrait ? Vec2{590, 1280} : Vec2{1280, 720});
    world.Run(0.2f, 0.05f);
  }

  // Each symbol in the window, and its row.
  std::string Window() const {
    std::string all;
    for (int i = 0; i < view->ReelsSpinner()->ReelsCount(); ++i) {
      ReelBase* reel = view->ReelsSpinner()->ReelAt(i);
      float height = reel->Body()->Size().y;
      std::map<float, int> column;
      for (const SymbolContainer* cell : reel->GetAllSymbols()) {
        float down = height / 2 - reel->Body()->ToLocal(HangsAt(*cell->Host())).y;
        if (cell->SymbolIndex() >= 0 && down > 1 - cell->Host()->Size().y && down < height - 1)
          column[std::round(4 * down / cell->Host()->Size().y) / 4] = cell->SymbolId();
      }
      for (auto [row, symbol] : column) all += fmt::format("{} at {}, ", symbol, row + 0.0f);
      all += "\n";
    }
    return all;
  }

  struct Corners {
    Ref<Object> object;
    Vec2 low, high;
    bool IsNear(const Corners& other) const {
      return (low - other.low).Length() < 1 && (high - other.high).Length() < 1;
    }
  };
  using Places = std::map<const Object*, Corners>;

  void Collect(Object* object, Places& places) const {
    if (!object->IsActive() || object == panel->Host() || !IsShown(object)) return;
    if (object->Get<Toast>()) return;                  // looks for room each time
    if (std::abs(object->World().b) > 0.001f) return;  // a wheel stops anywhere
    Area area = object->LocalArea();
    if (area.size != Vec2{}) places[object] = {object, object->World()(area.min), object->World()(area.Max())};
    if (auto* reel = object->Get<ReelBase>(); reel && reel->State() == ReelState::Stop) return;  // the window tells
    for (Object* child : object->Children()) Collect(child, places);
  }

  // Everything that stands still.
  Places Look(const char* when) {
    Places still;
    for (int moment = 0; moment < 4; ++moment) {
      Places now;
      Collect(view->Host(), now);
      if (!moment) still = now;
      std::erase_if(still, [&](const auto& one) {
        auto found = now.find(one.first);
        return found == now.end() || !one.second.IsNear(found->second);
      });
      ExpectLitOnCells(when);
      world.Run(0.7f, 0.05f);
    }
    return still;
  }

  static std::string Moved(const Places& before, const Places& now) {
    std::string moved;
    for (const auto& [object, place] : before)
      if (auto found = now.find(object); place.object && found != now.end() && !place.IsNear(found->second)) {
        const Corners& other = found->second;
        moved += fmt::format("{} from {:.0f} {:.0f}, {:.0f} {:.0f} to {:.0f} {:.0f}, {:.0f} {:.0f}\n", object->Path(),
                             place.low.x, place.low.y, place.high.x, place.high.y, other.low.x, other.low.y,
                             other.high.x, other.high.y);
      }
    return moved;
  }

  void ExpectLitOnCells(const char* when) const {
    for (int i = 0; i < view->ReelsSpinner()->ReelsCount(); ++i) {
      ReelBase* reel = view->ReelsSpinner()->ReelAt(i);
      for (int row = 0; row < reel->RowCount(); ++row) {
        const SymbolContainer *cell = reel->GetSymbolOnReel(row), *twin = reel->GetTwinSymbol(row);
        if (!cell || !twin) continue;
        Vec2 apart = HangsAt(*twin->Host()) - HangsAt(*cell->Host());
        EXPECT_LT(apart.Length(), 3) << when << ", reel " << i << ", row " << row << ": " << apart.x << " " << apart.y;
      }
    }
  }
};

}  // namespace

// Whoever turns the phone and back finds everything where it lay, also when he did so in the middle of a round.
TEST_P(EverySlot, LiesAsItLayWhenThePhoneIsTurned) {
  TurnedTable table(GetParam());
  if (!table.view) return;  // no reels
  auto folder = AssetRoot() / "games" / table.casino->game / "answers";
  std::string telling;
  std::error_code none;  // some games only draw
  for (const auto& entry : std::filesystem::directory_iterator(folder, none))
    if (telling.empty() || entry.file_size() > file_size(folder / (telling + ".json"))) telling = entry.path().stem();
  if (const char* wanted = getenv("ANSWER")) telling = wanted;
  auto play = [&] {
    if (!telling.empty()) table.casino->games->Force(table.casino->game, telling);
    table.game->Play(1);
  };
  double start = table.world.time.game;
  play();
  ASSERT_TRUE(table.Rest()) << table.road;
  double lasts = table.world.time.game - start;
  std::string window = table.Window();
  TurnedTable::Places lying = table.Look("lying");
  table.Turn(true);
  EXPECT_EQ(table.Window(), window) << "portrait";
  TurnedTable::Places portrait = table.Look("portrait");
  table.Turn(false);
  EXPECT_EQ(table.Window(), window) << "lying again";
  EXPECT_EQ(TurnedTable::Moved(lying, table.Look("lying again")), "") << telling;

  play();
  table.world.Run(static_cast<float>(lasts) / 2, 0.05f);
  table.Turn(true);
  ASSERT_TRUE(table.Rest()) << table.road;
  EXPECT_EQ(TurnedTable::Moved(portrait, table.Look("turned in the middle")), "") << telling;
  table.Turn(false);
  EXPECT_EQ(TurnedTable::Moved(lying, table.Look("lying in the end")), "") << telling;
}
