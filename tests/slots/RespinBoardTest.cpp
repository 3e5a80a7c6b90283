#include "engine/ui/Touch.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "support/Witness.h"

namespace {

constexpr int prize = 11, other = 3;

// Three prizes hold, one of them a jackpot. One more lands, doubles the first, and then the upper ones fall to the
// bottom. The board may have rows above those of the reels.
struct ActingBoard : HoldAndWin {
  RespinRound RoundOf(const LineOutput& output) const override {
    if (output.CumulWin <= 0) return {};
    int above = Above();
    auto window = [&](const std::map<int, std::string>& held) {
      PrizeWindow made{std::vector(size_t(15 + above), other), std::vector<std::string>(size_t(15 + above))};
      for (const auto& [cell, text] : held) {
        made.symbols[size_t(cell + above)] = prize;
        made.prizes[size_t(cell + above)] = text;
      }
      return made;
    };
    Respin respin{.spinning = {above + 5, above + 6, above + 7, above + 8, above + 9},
                  .landed = window({{0, "1"}, {1, "2"}, {12, "MINI"}, {7, "0.5"}}),
                  .left = 0};
    respin.changes = {{.cell = above, .prize = "2", .by = above + 7}};
    respin.fall = {{{above, above + 10}, {above + 1, above + 11}},
                   window({{10, "2"}, {11, "2"}, {12, "MINI"}, {7, "0.5"}})};
    return {.start = window({{0, "1"}, {1, "2"}, {12, "MINI"}}),
            .left = 1,
            .respins = {respin},
            .pays = {{above + 10, 2}, {above + 11, 2}, {above + 12, 3}, {above + 7, Decimal(0.5)}},
            .win = Decimal(7.5)};
  }
};
const Component::Known<ActingBoard> known;

}  // namespace

TEST(RespinBoard, LeavesTheReelsWhatItsPrizesHaveBecome) {
  for (int rows : {3, 5}) {
    SlotTable table("Vessomar");
    std::string board =
        R"({"name": "Acting", "components": [{"is": "Canvas"}, {"is": "ActingBoard", "game": "games/vessomar/game", "reels": ":RespinReels", "canvas": ":Canvas"}],
      "grow": {"by": "ReelGrid", "config": "games/vessomar/game", "single": true, "cells": "slots/Cell", "symbol": {"is": "PrizeSymbol"}, "spinner": {"is": "RespinReels"}, "boardRows": )";
    Template::FromJson(*Json::Parse(board + std::to_string(rows) + "}}")).Build(table.view->Host()->Child("Reels"));
    table.Leave();
    table.Open();
    table.casino->games->ForceAnswer(
        "vessomar",
        *Json::Parse(R"({"betAmount": 1, "output": {"window": [3,4,5,6,7,8,3,4,5,6,7,8,3,4,5], "cumul_win": 7.5}})"));
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(7.5));
    std::map<int, std::string> left;
    for (int cell = 0; cell < 15; ++cell)
      if (SymbolContainer* symbol = table.view->ReelsSpinner()->ReelAt(cell % 5)->GetSymbolOnReel(cell / 5);
          symbol->SymbolId() == prize)
        left[cell] = symbol->SymbolIconWithMeta()->SlotMeta;
    EXPECT_EQ(left, (std::map<int, std::string>{{7, "0.5"}, {10, "2"}, {11, "2"}, {12, "MINI"}})) << rows;
  }
}

// A tap while prizes count: the others follow at once, however short their pauses are.
TEST(RespinBoard, CountsFasterForWhoeverTaps) {
  SlotTable table("Abrevel");
  table.casino->games->Force("abrevel", "respins");
  table.game->Play(1);
  auto won = [&] { return table.game->DataStorage().Win(); };
  for (int i = 0; i < 4'000 && won() <= 0; ++i) table.world.Step(0.05f);
  EXPECT_LT(won(), 1);
  Touch::Current().Tap(Vec2{40, 40});
  table.world.Run(0.45f, 0.05f);
  EXPECT_EQ(won(), 4);
}

// MINI is worth 10 bets to us and 4 to this casino: nothing else is ever promised,
// though it grows by 0.30.
TEST(RespinBoard, TellsWhatTheCasinoLeavesForAJackpot) {
  SlotTable table("Tovarrin");
  Json answer = (*ReadDataFile("games/tovarrin/answers/respins.json"))[size_t(0)], output = answer["output"];
  output.At("respins").Set("respin_total_win", "8.50");
  table.casino->games->ForceAnswer("tovarrin",
                                   answer.Set("playPrize", 8.5).Set("output", output.Set("cumul_win", "8.50")));
  const Object* game = table.game->Host();
  auto textOn = [&](const char* path) { return game->Child(path)->Get<Text>()->GetText(); };
  std::set<std::string> promised;
  table.game->Play(1);
  for (int i = 0; i < 40'000 && !(table.canPlay && !table.game->IsBusy()); ++i) {
    table.world.Step(0.05f);
    promised.insert(textOn("Features/Sum/Amount"));
  }
  EXPECT_FALSE(promised.contains("14.50")) << testing::PrintToString(promised);
  EXPECT_TRUE(promised.contains("8.50"));
  EXPECT_EQ(table.game->DataStorage().Win(), Decimal(8.5));
}

// A full board has ended them early: none is left.
TEST(RespinBoard, LeavesNoRespinsOnceItIsFull) {
  SlotTable table("Vessomar");
  Witness::Of(table, Changed("vessomar/grand", Decimal(1127.8)));
  EXPECT_EQ(table.view->Host()->Child("Features/RsCounter/Number")->Get<Text>()->GetText(), "0");
}
