#include "slots/kit/round/LineOutput.h"

// Brastow is the kit's slot, with fish behind its reels (Fish.cpp).
namespace games::brastow {
namespace {

struct PlayBrastowOutputParam : slots::LineOutput {
  PlayBrastowOutputParam() { OwnWin = 0; }  // in this game "current_win" is the sum of all free spins so far
};
const slots::Results::Known<PlayBrastowOutputParam> result("brastow");

}  // namespace
}  // namespace games::brastow
