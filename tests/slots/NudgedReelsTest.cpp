#include "slots/kit/cells/NudgedReels.h"
#include "support/SlotTable.h"

namespace {

// The first reel slips down by two rows, one after the other, the last one up by two, and the second one up by one.
struct SlippingProbe : NudgedReels {
  struct Result : LineOutput {
    std::vector<int> Last;
    const std::vector<int>& LastWindow() const override { return Last; }
  };
  std::vector<Nudge> NudgesOf(const LineOutput&) const override { return {{{0, 1}, {1, -1, 0, 0, -2}}, {{2}, {1}}}; }
  Routine CoPlay(LineOutputPtr output) override {
    auto result = std::make_shared<Result>();
    static_cast<LineOutput&>(*result) = *output;
    result->Last = final;
    co_await NudgedReels::CoPlay(result);
  }
  static inline std::vector<int> final;
};
const Component::Known<SlippingProbe> known;

}  // namespace

// Whatever form its reels have, what stands in the end is the last window, row by row, and the next spin lands as ever.
TEST(NudgedReels, EndOnTheLastWindow) {
  struct Case {
    const char *game, *id;
    std::vector<int> window, last;
  };
  // Brellow's are flex reels; Kelvaro's classic ones, with wilds (0) two cells tall: one is cut by the upper edge.
  for (const Case& one : {Case{"Brellow",
                               "brellow",
                               {6, 4, 12, 17, 8, 7, 11, 13, 18, 6, 8, 12, 3, 7, 14},
                               {13, 11, 12, 17, 14, 12, 12, 13, 18, 3, 6, 6, 3, 7, 4}},
                          Case{"Kelvaro",
                               "kelvaro",
                               {0, 3, 4, 5, 6, 2, 4, 5, 6, 7, 3, 5, 6, 7, 8, 4, 6, 7, 8, 5},
                               {5, 4, 4, 5, 8, 0, 5, 5, 6, 5, 0, 6, 6, 7, 2, 2, 2, 7, 8, 3}}}) {
    SCOPED_TRACE(one.game);
    SlotTable table(one.game);
    SlippingProbe::final = one.last;
    Template::FromJson(*Json::Parse(R"({"name": "Step", "components": [{"is": "SlippingProbe"}]})"))
        .Build(table.view->Host());
    table.Leave();
    table.Open();
    for (int round = 0; round < 2; ++round) {
      table.casino->games->ForceAnswer(
          one.id, *Json::Parse("{\"betAmount\": 1, \"output\": {\"window\": " + Json(one.window).Write() + "}}"));
      ASSERT_TRUE(table.Round()) << table.road;
      std::vector<int> shown;
      for (size_t cell = 0; cell < one.last.size(); ++cell) {
        SymbolContainer* symbol = table.view->ReelsSpinner()->ReelAt(int(cell) % 5)->GetSymbolOnReel(int(cell) / 5);
        shown.push_back(symbol ? symbol->SymbolId() : -1);
      }
      EXPECT_EQ(shown, one.last);
    }
    for (int rows : {9, -9}) {  // more than there are
      ReelBase& reel = *table.view->ReelsSpinner()->ReelAt(0);
      std::vector<int> wanted, shown;
      for (int row = 0; row < reel.RowCount(); ++row) wanted.push_back(3 + (row + rows + 9) % 5);
      reel.NudgeReel(rows, wanted, {}, 0.2f, Ease::Linear, [](int) {});
      table.world.Run(0.5f, 0.05f);
      for (int row = 0; row < reel.RowCount(); ++row) shown.push_back(reel.GetSymbolOnReel(row)->SymbolId());
      EXPECT_EQ(shown, wanted) << rows;
    }
  }
}
