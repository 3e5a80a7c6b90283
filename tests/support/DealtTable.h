#pragma once
#include <functional>

#include "support/SlotTable.h"

// A slot that is dealt what the test writes down, and stands still where it says.
struct DealtTable : SlotTable {
  using SlotTable::SlotTable;

  // The next spins bring these results, each at a bet of 1 and with what it was paid.
  void Deal(std::initializer_list<std::pair<double, const char*>> results) {
    for (auto [paid, output] : results)
      casino->games->ForceAnswer(
          casino->game, Json::Object({{"betAmount", 1}, {"playPrize", paid}, {"output", Json::Parse(output).value()}}));
  }
  // A spin until this holds, or until it is over: then false.
  bool PlayUntil(const std::function<bool()>& holds) {
    game->Play(1);
    return RunUntil(holds);
  }
  bool RunUntil(const std::function<bool()>& holds) {
    for (int i = 0; i < 8'000; ++i) {
      if (holds()) return true;
      if (canPlay && !game->IsBusy()) return false;
      world.Step(0.05f);
    }
    return false;
  }
};
