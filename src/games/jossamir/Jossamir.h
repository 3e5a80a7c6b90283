#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "slots/kit/round/LineOutput.h"

// Jossamir, an attic full of cats in four colours. A round window of coloured glass rolls by on a sixth reel; if any of
// it stops there, it slides into place and turns, and the moon lights whatever has the colour of its uppermost pane.
// That becomes wild, or gives free spins. Three fireflies begin respins: they fill a lantern, and the window makes
// those of its colour dearer.
namespace games::jossamir {
using namespace slots;

inline constexpr int width = 5, cells = 15, sentWidth = 6;  // the casino counts the sixth reel in every row
// From here on fireflies, by their colours.
inline constexpr int wild = 0, firefly = 9, dust = 11, window = 12, coloured = 13;
inline constexpr int none = -1, maxRespinsCount = 3;
inline constexpr std::array panes{1, 3, 0, 2};  // clockwise, by the casino's numbers: red, purple, blue, green
inline constexpr std::array colourNames{"Blue", "Red", "Green", "Purple"};
inline constexpr std::array lights{"#4CB8FF", "#FF5C7A", "#4FE6A4", "#B46BFF"};
using Texts = std::vector<std::string>;

// What the window brings when it turns.
struct JossamirWheelData {
  std::string WheelName = field("wheel_type");  // "FG", "Credits", "Multiplier", else "Wild"
  std::string WheelWin = field("value");
  int ColorGroup = none;
  std::vector<int> ActiveSymbols;
  JossamirWheelData();
};

struct JossamirRespinData {
  std::string Type = field("type");  // "Initial", "Final", else a respin
  int RespinsLeft = field("respins_left");
  std::vector<int> NewPrizesPos, Colours;
  Texts Windowmisc, WindowmiscAfter, FilledWindowmisc;
  std::optional<JossamirWheelData> Wheel = maybe("wheel");
  std::optional<int> WindowPlace;
  bool Filled = field("filled");
  Decimal FilledMult = field("filled_mult", 1.0);
  JossamirRespinData();
  bool IsRespin() const { return Type != "Initial" && Type != "Final"; }
};

struct PlayJossamirOutputParam : LineOutput {
  std::optional<JossamirWheelData> Wheel = maybe("wheel");
  std::optional<int> WindowPlace;
  std::vector<JossamirRespinData> Respins = field("respin_data");

  PlayJossamirOutputParam();
  bool MakesWild() const { return Wheel && Wheel->WheelName == "Wild"; }
  bool GivesSpins() const { return Wheel && !MakesWild() && FsLeft > 0; }
  bool BeginsSpins() const { return AwardsFreeSpins() && FsLeft > 0; }
};
using Result = PlayJossamirOutputParam;

// By which the moon lights it, unless the answer says another; `none`: it has none of its own.
int ColourOf(int symbol);

// It rises from a cell, above what is written there: how much more that is worth.
void Rise(const Template& label, Object* trailParent, const std::string& text, Vec2 from);

}  // namespace games::jossamir
