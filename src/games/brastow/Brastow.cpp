#include "slots/kit/round/LineOutput.h"

// Brastow is the kit's slot, with fish behind its reels (Fish.cpp).
namespace games::brastow {
namespace {

struct PlayBrastowOutputParam : slots::LineOutput {
  PlayBrastowOutputParam() { OwnWin = 0; }  // "current_win" is a sum here
};
const slots::Results::Known<PlayBrastowOutputParam> result("brastow");

}  // namespace
}  // namespace games::brastow
