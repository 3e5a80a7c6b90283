#pragma once
#include <map>
#include <string>

#include "engine/data/Field.h"

namespace slots {

// How a slot looks: by pictures of its own in pictures/games/ID, else by "look" in its game.json, else by its row of
// pictures/games/looks.json. "popupTerms" stands beside "look".
struct SlotLook {
  std::string background = field("background", "backgrounds/stage");
  std::string freeBackground = field("freeBackground", "backgrounds/stage_free");
  std::string frame = field("frame", "plates/reel_frame");
  std::map<std::string, std::string> letters = field("letters");  // the hue of each of its low symbols
  Color color = field("color", Color::Parse("#9B4DFF"));          // of the game: on reels, panel and popups
  std::string character = field("character");  // stands on its popups, and above the reels of an upright phone
  // What lies before the reels of an upright phone (pictures/grounds); left out: the foot of the background, larger.
  std::string ground = field("ground");
  std::string weather = field("weather");  // a name in slots/weather.json: that of its background
  std::map<std::string, std::string> popupTerms =
      field("popupTerms");  // what popups say, by their names: a term for "RsStart"

  Color Tone(float value) const;  // its colour, so bright

  static const SlotLook& Of(const std::string& game);
  std::string Symbol(const std::string& game, const std::string& name) const;  // "lion", "a", or a whole path
};

}  // namespace slots
