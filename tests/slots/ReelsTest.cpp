#include <gtest/gtest.h>

#include "engine/base/Home.h"
#include "engine/base/Random.h"
#include "engine/data/Assets.h"
#include "engine/scene/World.h"
#include "slots/reels/FlexReelsSpinner.h"
#include "slots/reels/ReelBase.h"
#include "slots/spare/CustomStopDelaysReelsSpinner.h"

using namespace slots;

namespace {

// Reels of a game without anything around them, on clocks that the test drives.
struct Reels {
  World world;
  Ref<IReelsSpinner> spinner;
  SlotGameConfig* config;
  std::vector<int> stopped;
  int started = 0, holes = 0;
  float gap;

  explicit Reels(const std::string& settings) {
    AddAssetFolder(ProjectHome() / "tests/assets");
    engine::Random::Shared() = engine::Random(7);
    Json grid = *Json::Parse(settings);
    grid.Set("by", "ReelGrid");
    gap = static_cast<float>(grid["padding"].Double()) + 0.1f;
    config = LoadAsset<SlotGameConfig>(grid["config"].Text()).get();
    spinner = Template::FromJson(Json::Object({{"grow", grid}})).Build<IReelsSpinner>(nullptr);
    spinner->ReelStopped.Subscribe(&world, [this](int reel) { stopped.push_back(reel); });
    spinner->AllReelsAreStarted.Subscribe(&world, [this] { ++started; });
    world.Step(0.1f);
    spinner->SetReelsStopped();
    spinner->SetupReels();
    world.Step(0.1f);
    world.Draw.Subscribe(&world, [this] {
      for (int i = 0; i < Count(); ++i) holes += HasHole(*spinner->ReelAt(i));
    });
  }
  // Some part of the window shows no cell, though it may show the gap between two.
  bool HasHole(ReelBase& reel) const {
    if (!reel.GetTwinSymbol(reel.RowCount() - 1)) return false;  // more rows than the template has twins
    auto top = [](SymbolContainer* cell) { return cell->Host()->World()(cell->Host()->LocalArea().Max()).y; };
    auto bottom = [](SymbolContainer* cell) { return cell->Host()->World()(cell->Host()->LocalArea().min).y; };
    return top(reel.CellAt(0)) < top(reel.GetTwinSymbol(0)) - gap ||
           bottom(reel.CellAt(reel.CellCount() - 1)) > bottom(reel.GetTwinSymbol(reel.RowCount() - 1)) + gap;
  }
  int Count() const { return spinner->ReelsCount(); }

  void Start() {
    stopped.clear();
    started = 0;
    spinner->SpinReels();
  }
  // False when the reels turn for ever.
  bool Rest(float frame = 1.0f / 60) {
    for (int i = 0; i < 2000 && static_cast<int>(stopped.size()) < Count(); ++i) world.Step(frame);
    bool done = static_cast<int>(stopped.size()) == Count();
    spinner->SetReelsStopped();
    world.Run(0.2f, frame);
    return done && static_cast<int>(stopped.size()) == Count();
  }

  // The symbol whose head stands in this row, by its place on the screen; -1: none.
  int Seen(int reel, int row) const {
    ReelBase* one = spinner->ReelAt(reel);
    if (row >= one->RowCount()) return -1;
    SymbolContainer* twin = one->GetTwinSymbol(row);
    int seen = -1;
    for (int i = 0; i < one->CellCount(); ++i)
      if (std::abs(one->CellAt(i)->Host()->WorldPosition().y - twin->Host()->WorldPosition().y) < 0.1f)
        seen = one->CellAt(i)->SymbolId();
    return seen;
  }
  std::vector<int> Window() const {
    std::vector<int> window;
    for (int row = 0; row < config->symbolsPerReel; ++row)
      for (int reel = 0; reel < Count(); ++reel) window.push_back(Seen(reel, row));
    return window;
  }
  // One that the server may send. A tall symbol stands in its first row; -1 below it.
  std::vector<int> Draw(bool tall) const {
    std::vector<int> window(static_cast<size_t>(Count() * config->symbolsPerReel), -1);
    for (int reel = 0; reel < Count(); ++reel)
      for (int row = 0, rows = spinner->ReelAt(reel)->RowCount(); row < rows;) {
        const SlotIcon& icon = config->icons[engine::Random::Shared().Next(static_cast<int>(config->icons.size()))];
        int size = tall ? static_cast<int>(icon.Size) : 1;
        if (row + size > rows) continue;
        window[reel + row * Count()] = icon.Id;
        row += size;
      }
    return window;
  }
};

struct Landing {
  const char* name;
  const char* grid;
  bool strips;
};
void PrintTo(const Landing& landing, std::ostream* out) { *out << landing.name; }

struct ReelsLand : testing::TestWithParam<Landing> {};

}  // namespace

// Whatever the frames do and however it is stopped, the window is the server's, and each reel says once that it
// stopped.
TEST_P(ReelsLand, OnTheServersWindow) {
  Reels reels(GetParam().grid);
  bool flex = dynamic_cast<FlexReelsSpinner*>(reels.spinner.Get());
  for (int reel = 0; GetParam().strips && reel < reels.Count(); ++reel)
    reels.spinner->ReelAt(reel)->SetReelSequence({4, 2, 5, 3, 6, 5, 4, 9}, reel);
  for (float frame : {1 / 60.0f, 1 / 144.0f, 1 / 20.0f, 0.3f})
    for (const char* way : {"in order", "with anticipation", "at once", "before all have started", "in order again"}) {
      SCOPED_TRACE(std::string(way) + ", frames of " + std::to_string(frame));
      auto window = reels.Draw(flex);
      std::string how = way;
      reels.Start();
      if (how != "before all have started") reels.world.Run(1, frame);
      else reels.world.Step(frame);
      reels.spinner->SetFinalSymbols(window);
      if (how == "with anticipation") {
        reels.spinner->StopTimeDelays().back() += 1;
        reels.spinner->SetReelAbsoluteSpeed(reels.Count() - 1);
      }
      if (how.starts_with("in") || how.starts_with("with")) reels.spinner->SetReelsStopping();
      else reels.spinner->ForcedStopReels(true);
      ASSERT_TRUE(reels.Rest(frame));
      ASSERT_EQ(reels.Window(), window);
      ASSERT_TRUE(std::is_sorted(reels.stopped.begin(), reels.stopped.end()));
      ASSERT_EQ(reels.holes, 0);
    }
}

INSTANTIATE_TEST_SUITE_P(
    Forms, ReelsLand,
    testing::Values(Landing{"flex", R"({"config": "reels/config"})", false},
                    Landing{"flex with tall symbols", R"({"config": "reels/tall"})", false},
                    Landing{"flex with tall symbols, strips and gaps",
                            R"({"config": "reels/tall", "padding": 10, "cell": [100, 97.3]})", true},
                    Landing{"flex with a row more on each reel", R"({"config": "reels/steps"})", false},
                    Landing{"a board of single cells",
                            R"({"config": "reels/cells", "form": "classic", "columns": 5, "padding": 6})", false},
                    Landing{"classic", R"({"config": "reels/config", "form": "classic"})", false},
                    Landing{"classic with strips and gaps",
                            R"({"config": "reels/tall", "form": "classic", "padding": 10, "cell": [100, 97.3]})",
                            true}));

// A refused spin has no window: the reels come back to the one they left, also before the first result.
TEST(Reels, WithoutAResultComeBackToTheirWindow) {
  for (const char* grid : {R"({"config": "reels/config"})", R"({"config": "reels/config", "form": "classic"})"}) {
    Reels reels(grid);
    for (int spin = 0; spin < 3; ++spin) {
      auto before = reels.Window();
      ASSERT_EQ(std::count(before.begin(), before.end(), -1), 0);
      reels.Start();
      reels.world.Run(0.7f);
      reels.spinner->ForcedStopReels(true);
      ASSERT_TRUE(reels.Rest());
      EXPECT_EQ(reels.Window(), before);
    }
  }
}

// The player leaves while the reels turn, and comes back.
TEST(Reels, AreThereAgainWhenTheGameIsOpenedAnew) {
  for (const char* grid : {R"({"config": "reels/tall"})", R"({"config": "reels/config", "form": "classic"})"}) {
    Reels reels(grid);
    for (float left : {0.5f, 1.2f}) {
      reels.Start();
      reels.world.Run(0.4f);
      reels.spinner->SetReelsStopping();
      reels.world.Run(left);
      reels.spinner->Destroy();
      reels.stopped.clear();
      reels.world.Run(1);
      EXPECT_TRUE(reels.stopped.empty());
      for (SymbolContainer* cell : reels.spinner->ReelAt(0)->GetAllSymbols())
        for (Image* image : cell->GetAllBelow<Image>()) EXPECT_NE(image->GetEffect().kind, Effect::Kind::Blur);
      reels.spinner->SetReelsStopped();
      reels.spinner->SetupReels();
      auto window = reels.Draw(false);
      std::replace_if(
          window.begin(), window.end(),
          [&](int id) { return reels.config->GetSizeById(id) != SlotSymbolSizeFlexType::Single; }, 5);
      reels.Start();
      reels.spinner->SetFinalSymbols(window);
      reels.world.Run(0.5f);
      reels.spinner->SetReelsStopping();
      ASSERT_TRUE(reels.Rest());
      EXPECT_EQ(reels.Window(), window);
    }
  }
}

// No line may seem to begin before the first spin.
TEST(Reels, NeighboursAtTheLeftShareNoSymbolAtFirst) {
  for (const char* grid : {R"({"config": "reels/config", "form": "classic"})", R"({"config": "reels/config"})",
                           R"({"config": "reels/cells", "form": "classic", "columns": 5})"}) {
    Reels reels(grid);
    for (int i = 0; i < 20; ++i) {
      reels.spinner->SetupReels();
      auto window = reels.Window();
      for (size_t a : {0, 5, 10})
        for (size_t b : {1, 6, 11}) ASSERT_NE(window[a], window[b]);
      ASSERT_EQ(std::count(window.begin(), window.end(), 1), 0);  // a scatter would promise something
    }
  }
}

// Both halves of a picture of two cells stand together; where the window cuts it, the other half is outside.
TEST(Reels, ClassicOnesShowTallSymbolsByHalves) {
  using enum SlotSymbolSizeType;
  struct Case {
    std::vector<int> column;
    std::vector<SlotSymbolSizeType> halves;
  };
  Reels reels(R"({"config": "reels/tall", "form": "classic"})");
  for (const Case& one :
       {Case{{20, 20, 5}, {DoubleTop, DoubleBottom, Single}}, Case{{5, 20, 20}, {Single, DoubleTop, DoubleBottom}},
        Case{{20, 5, 4}, {DoubleBottom, Single, Single}}, Case{{4, 5, 20}, {Single, Single, DoubleTop}},
        Case{{20, 20, 20}, {DoubleBottom, DoubleTop, DoubleBottom}}}) {
    std::vector<int> window;
    for (int id : one.column) window.insert(window.end(), 3, id);
    for (bool late : {false, true}) {  // the window changes while they land: it is mended once they stand
      SCOPED_TRACE(testing::PrintToString(one.column) + (late ? ", late" : ""));
      reels.Start();
      reels.world.Run(0.5f);
      reels.spinner->SetFinalSymbols(late ? std::vector<int>(9, 4) : window);
      reels.spinner->SetReelsStopping();
      if (late) reels.world.Run(0.5f);
      reels.spinner->SetFinalSymbols(window);
      ASSERT_TRUE(reels.Rest());
      SymbolContainer* below = reels.spinner->ReelAt(1)->CellAt(3);
      EXPECT_EQ(below->SymbolId() == 20, one.halves[2] == DoubleTop);
      for (int row = 0; row < 3; ++row) {
        SymbolContainer* cell = reels.spinner->ReelAt(1)->GetSymbolOnReel(row);
        EXPECT_EQ(cell->SymbolId(), one.column[row]);
        EXPECT_EQ(cell->SymbolIconWithMeta()->SizeType, one.halves[row]) << "row " << row;
      }
    }
  }
}

TEST(Reels, HeldOnesStayAndTheOthersGoOn) {
  Reels reels(R"({"config": "reels/config"})");
  auto* flex = dynamic_cast<FlexReelsSpinner*>(reels.spinner.Get());
  auto before = reels.Window();
  flex->AddFreezeReel(1);
  flex->AddFreezeReel(4);  // the last one, on which the others' start is counted
  reels.Start();
  EXPECT_EQ(reels.spinner->SpinningReels(), 3);
  reels.world.Run(1);
  EXPECT_EQ(reels.started, 1);
  reels.spinner->SetFinalSymbols(std::vector<int>(15, 7));
  reels.spinner->SetReelsStopping();
  reels.world.Run(3);
  EXPECT_EQ(reels.stopped, (std::vector{0, 2, 3}));
  auto after = reels.Window();
  for (size_t i = 0; i < after.size(); ++i) EXPECT_EQ(after[i], i % 5 == 1 || i % 5 == 4 ? before[i] : 7);
}

// With delays of each reel's own, all have started when the slowest has.
TEST(Reels, EachMayStartAndStopAfterItsOwnDelay) {
  for (const char* grid :
       {R"({"config": "reels/config", "form": "classic", "spinner": {"is": "CustomStopDelaysReelsSpinner",
                               "customSpinDelays": [0.5, 0.2, 0.5, 0.1, 0.3], "customStopDelays": [0.4, 0.3, 0.2, 0.1, 0]}})",
        R"({"config": "reels/config", "spinner": {"customStartReelDelay": [0.25, 0.1, 0.25, 0.05, 0.15],
                               "customStopReelDelay": [0.4, 0.3, 0.2, 0.1, 0], "customMultStartReelDelay": 2}})"}) {
    SCOPED_TRACE(grid);
    Reels reels(grid);
    auto* classic = dynamic_cast<CustomStopDelaysReelsSpinner*>(reels.spinner.Get());
    if (classic) {
      classic->SetUseCustomSpin(true);
      classic->SpinReelsWithCustomDelay();
    } else reels.spinner->SpinReels();
    reels.world.Run(0.45f);
    EXPECT_EQ(reels.started, 0);
    EXPECT_EQ(reels.spinner->ReelAt(3)->State(), ReelState::Spin);
    EXPECT_EQ(reels.spinner->ReelAt(2)->State(), ReelState::Stop);
    reels.world.Run(0.1f);
    EXPECT_EQ(reels.started, 1);
    reels.spinner->SetReelsStopping();
    reels.world.Run(2);
    EXPECT_EQ(reels.stopped, (std::vector{4, 3, 2, 1, 0}));
  }
}

// Rows come and go between spins, whatever tall symbols stand there; twins and frames go with them.
TEST(Reels, FlexOnesChangeTheirRows) {
  Reels reels(R"({"config": "reels/steps", "maxRows": 4})");
  auto* flex = dynamic_cast<FlexReelsSpinner*>(reels.spinner.Get());
  ReelFlex* reel = flex->FlexReels()[0];
  for (const std::vector<int>& column : std::vector<std::vector<int>>{{4}, {2, 4}, {4, 5, 6, 4}, {2}, {4, 2}}) {
    int rows = 0;
    for (int id : column) rows += static_cast<int>(reels.config->GetSizeById(id));
    flex->SetReelSize(0, rows, rows == 2 ? 0.5f : 0.0f, {}, true, false);
    reels.world.Run(1);
    EXPECT_EQ(reel->Rows(), rows);
    reels.Start();
    reels.world.Run(0.6f);
    reel->SetFinalSymbols(column);
    reels.spinner->SetReelsStopping();
    ASSERT_TRUE(reels.Rest());
    for (int i = 0, row = 0; i < static_cast<int>(column.size()); ++i) {
      SymbolContainer* cell = reel->GetSymbolOnReel(i);
      ASSERT_TRUE(cell);
      EXPECT_EQ(cell->SymbolId(), column[i]);
      EXPECT_NEAR(cell->Host()->Rect().position.y, -reel->TemplateHeight() * static_cast<float>(row), 0.1f);
      row += static_cast<int>(cell->Symbol()->Size);
    }
    reel->SetIndexesByPosition();
    for (int row = 0; row < rows; ++row)
      EXPECT_NEAR((reel->GetTwinSymbol(row)->Host()->WorldCenter() - reel->GetSymbolOnReel(row)->Host()->WorldCenter())
                      .Length(),
                  0, 0.1f);
    // A feature makes a small symbol of a tall one: what stands below stays there.
    float below = reel->GetSymbolOnReel(rows - 1)->Host()->WorldPosition().y;
    SlotIconWithMeta before = *reel->GetSymbolOnReel(0)->SymbolIconWithMeta();
    reel->UpdateSymbolData(0, 4);
    reel->OnScrolled({});
    EXPECT_NEAR(reel->GetSymbolOnReel(rows - 1)->Host()->WorldPosition().y, below, 0.1f);
    reel->UpdateSymbolData(0, before.SlotIcon->Id);
    reel->ShowMaskAndFrame(0, {}, 0);
    EXPECT_EQ(dynamic_cast<Component*>(reels.spinner.Get())->Host()->Child("Frames/0_0")->Size().y,
              reel->TemplateHeight() * static_cast<float>(reels.config->GetSizeById(column[0])));
  }
}

// A window that changes while the reels already land on the one before.
TEST(Reels, ClassicOnesMendWhatLandedWrong) {
  Reels reels(R"({"config": "reels/config", "form": "classic"})");
  reels.Start();
  reels.world.Run(0.8f);
  reels.spinner->SetFinalSymbols(std::vector<int>(15, 4));
  reels.spinner->SetReelsStopping();
  reels.world.Run(0.6f);
  auto window = reels.Draw(false);
  reels.spinner->SetFinalSymbols(window);
  ASSERT_TRUE(reels.Rest());
  for (size_t i = 0; i < window.size(); ++i)
    if (i % 5 > 0) EXPECT_EQ(reels.Seen(static_cast<int>(i % 5), static_cast<int>(i / 5)), window[i]);
}

TEST(Reels, TwinsStandOverTheirCellsAndFramesTellTheAmount) {
  for (const char* grid : {R"({"config": "reels/config"})", R"({"config": "reels/config", "form": "classic"})"}) {
    Reels reels(grid);
    ReelBase* reel = reels.spinner->ReelAt(3);
    SymbolContainer *cell = reel->GetSymbolOnReel(2), *twin = reel->GetTwinSymbol(2);
    ASSERT_TRUE(cell && twin && twin->IsActive());
    EXPECT_NEAR((cell->Host()->WorldCenter() - twin->Host()->WorldCenter()).Length(), 0, 0.01f);
    EXPECT_EQ(twin->Group()->GetAlpha(), 0);

    reel->ShowWinAnimationWithTwin(2, SlotWinLineAnimationType::Full, Color{}, Decimal(12.5), true, true, 5);
    reels.world.Run(0.5f);
    EXPECT_EQ(cell->Group()->GetAlpha(), 0);
    EXPECT_EQ(twin->Group()->GetAlpha(), 1);
    EXPECT_EQ(twin->SymbolId(), cell->SymbolId());
    Object* frame = dynamic_cast<Component*>(reels.spinner.Get())->Host()->Child("Frames/3_2");
    EXPECT_EQ(frame->Get<CanvasGroup>()->GetAlpha(), 1);
    EXPECT_EQ(frame->GetBelow<Text>()->GetText(), "2.50x5");
    EXPECT_EQ(frame->Parent()->Children().back(), frame) << "a neighbour's frame lies over the amount";

    reels.spinner->HideTwins();
    reels.world.Run(0.5f);
    EXPECT_EQ(cell->Group()->GetAlpha(), 1);
    EXPECT_EQ(twin->Group()->GetAlpha(), 0);
    EXPECT_EQ(frame->Get<CanvasGroup>()->GetAlpha(), 0);
  }
}
