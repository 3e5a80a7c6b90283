#include "slots/kit/respins/HoldAndWin.h"
#include "support/SlotTable.h"

namespace {

constexpr int prize = 11, other = 3;

// Three prizes hold. One more lands, doubles the first, and then the upper ones fall to the bottom.
struct ActingBoard : HoldAndWin {
  RespinRound RoundOf(const LineOutput& output) const override {
    if (output.CumulWin <= 0) return {};
    auto window = [](const std::map<int, std::string>& held) {
      PrizeWindow made{std::vector(15, other), std::vector<std::string>(15)};
      for (const auto& [cell, text] : held) made.symbols[size_t(cell)] = prize, made.prizes[size_t(cell)] = text;
      return made;
    };
    Respin respin{.turning = {5, 6, 7, 8, 9}, .landed = window({{0, "1"}, {1, "2"}, {12, "3"}, {7, "0.5"}}), .left = 0};
    respin.changes = {{.cell = 0, .prize = "2", .by = 7}};
    respin.fall = {{{0, 10}, {1, 11}}, window({{10, "2"}, {11, "2"}, {12, "3"}, {7, "0.5"}})};
    return {.start = window({{0, "1"}, {1, "2"}, {12, "3"}}), .left = 1, .respins = {respin}, .pays = {{10, 2}, {11, 2}, {12, 3}, {7, 0.5}}, .win = 7.5};
  }
};
const Component::Known<ActingBoard> known("ActingBoard");

}  // namespace

TEST(RespinBoard, LeavesTheReelsWhatItsPrizesHaveBecome) {
  SlotTable table("Vessomar");
  Template::FromJson(*Json::Parse(R"({"from": "slots/RespinBoard", "with": {"game": "vessomar"}, "swap": {"HoldAndWin": "ActingBoard"}})")).Build(table.view->Host()->Child("Reels"));
  table.Leave();
  table.Open();
  table.casino->games->ForceAnswer("vessomar", *Json::Parse(R"({"betAmount": 1, "output": {"window": [3,4,5,6,7,8,3,4,5,6,7,8,3,4,5], "cumul_win": 7.5}})"));
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(table.game->DataStorage().Win(), 7.5);
  std::map<int, std::string> left;
  for (int cell = 0; cell < 15; ++cell)
    if (SymbolContainer* symbol = table.view->ReelsSpinner()->ReelAt(cell % 5)->GetSymbolOnReel(cell / 5); symbol->SymbolId() == prize) left[cell] = symbol->SymbolIconWithMeta()->SlotMeta;
  EXPECT_EQ(left, (std::map<int, std::string>{{7, "0.5"}, {10, "2"}, {11, "2"}, {12, "3"}}));
}
