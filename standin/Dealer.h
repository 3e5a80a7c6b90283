#pragma once
#include <functional>
#include <string>

#include "standin/LineSlot.h"

namespace standin {

// One spin on its way to the player. What a series must remember stands in `kept`: it is gone with the next paid bet.
struct Deal {
  LineSlot::Spin spin;
  engine::Random& dice;
  Cents bet;
  bool free;          // a spin of a running series
  const Json& input;  // what the player chose or bought
  Json& kept;
  const Json& data;              // the game's own file
  Json output = Json::Object();  // laid over the usual one
};

// Where a game is dealt differently. Each step may be absent. A file of the game's own, standin/games/NAME.cpp, says:
//
//   static const bool dealt = standin::Dealer::Add("vessomar", {.window = [](standin::Deal& deal) { … }});
struct Dealer {
  std::function<std::string(const Deal&)> strips;  // the set that turns, where there are more than two
  std::function<void(Deal&)> window;               // changes the drawn cells before lines and scatters are counted
  std::function<void(Deal&)> wins;    // then: more wins (`spin.bonusWin`), free spins, records of the output
  std::function<Json(Deal&)> answer;  // a game without strips: the whole answer, "playPrize" and "output"

  static bool Add(const std::string& game, Dealer dealer);
  static const Dealer& Of(const std::string& game);
};

// One of several by its weight, by name or as a number: {"Mini": 40, "8": 30}; or its place: [40, 30]
std::string DrawName(engine::Random& dice, const Json& weights);
int DrawWeighted(engine::Random& dice, const Json& weights);
size_t DrawPlace(engine::Random& dice, const Json& weights);
int DrawNumber(engine::Random& dice, const Json& numbers);  // one of [3, 5, 8], each as likely

Cents JackpotPays(const Deal& deal, const std::string& name);  // "Mini" or "MINI"

}  // namespace standin
