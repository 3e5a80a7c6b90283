#pragma once
#include "play/page/FreeSpinsLeft.h"
#include "support/SlotTable.h"

// Leaves a game in the middle of whatever it plays, and comes back as its page does. Returns what is left of his free
// spins; null if nothing is.
inline Json LeaveAndComeBack(SlotTable& table) {
  auto& casino = *table.casino;
  table.Leave();
  Json left;
  try {
    Json state = casino.games->Recover(casino.game, casino.player);
    casino.games->Finish(casino.game, casino.player);
    if (play::FreeSpinsLeft(core::GameOf(casino.game).number, state["output"]) > 0) left = state;
  } catch (const standin::Refusal&) {  // it was over
  }
  table.Open();
  if (!left.IsNull()) table.game->Recover(left);
  return left;
}
