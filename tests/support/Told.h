#pragma once
#include <gtest/gtest.h>

#include <map>
#include <ostream>
#include <string>
#include <vector>

#include "support/EveryGame.h"

// What a player reads while an answer of the casino plays, and what stands on the reels in the end
// (games/ToldTest.cpp):
//   INSTANTIATE_TEST_SUITE_P(Fellorin, ToldByAnswers, testing::Values(
//       Told{"Fellorin", "money", R"([{"window": […], "cumul_win": 25}])", {.said = {"25!"}, .unsaid = {"10!"}}}),
//       NameOfTold);
// Each answer follows the one before; free spins play by themselves. A text is said when some line on the screen holds
// it.
struct Told {
  const char *game, *what;
  std::string outputs;  // a list; "playPrize" and "base_bet" may stand in each
  struct Expected {
    std::vector<std::string> said = {}, unsaid = {};
    std::map<int, int> shows = {};    // symbols, by their cells
    std::vector<double> counts = {};  // WIN stops at these, one after the other
  } expected;
};
struct ToldByAnswers : testing::TestWithParam<Told> {};
inline std::string NameOfTold(const testing::TestParamInfo<Told>& info) { return info.param.what; }
inline void PrintTo(const Told& one, std::ostream* out) { *out << one.game << ": " << one.what; }
