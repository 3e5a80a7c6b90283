#pragma once
#include <map>
#include <string>

#include "engine/data/Field.h"

namespace slots {

// How a slot looks. A picture is first looked for in pictures/games/ID. What isn't there follows from "look" in the
// game's game.json, or from its row of pictures/games/looks.json. "popupTerms" is a key of game.json itself.
struct SlotLook {
  std::string background = field("background", "backgrounds/stage");
  std::string freeBackground = field("freeBackground", "backgrounds/stage_free");
  std::string frame = field("frame", "plates/reel_frame");
  std::map<std::string, std::string> letters = field("letters");  // the colour of each low symbol
  Color color = field("color", Color::Parse("#9B4DFF"));          // the game's colour on reels, panel and popups
  std::string character = field("character");  // the figure on its popups, and above the reels in portrait
  // The picture below the reels in portrait (pictures/grounds). If it is left out, the lower part of the background.
  std::string ground = field("ground");
  std::string weather = field("weather");  // a name in slots/weather.json: what moves in the background
  // The terms of popups, by the popups' names such as "RsStart".
  std::map<std::string, std::string> popupTerms = field("popupTerms");

  Color Tone(float value) const;  // the game's colour with this brightness

  static const SlotLook& Of(const std::string& game);
  // The picture of a symbol. `name` is "lion", "a", or a whole path.
  std::string Symbol(const std::string& game, const std::string& name) const;
};

}  // namespace slots
