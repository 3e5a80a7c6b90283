#pragma once
#include "standin/Games.h"

namespace standin {

// What a player has besides money, by the names that prizes have: "CRYSTAL", "RUBY", "SPARKS", "WHEEL_OF_FORTUNE",
// "SUPER_WHEEL", "SECRET_WHEEL_1", "MYSTERY_BOX", "SUPER_MYSTERY_BOX". It is kept as
//
//   "purse": {"CRYSTAL": {"own": 240}, "WHEEL_OF_FORTUNE": {"own": 3, "given": 2, "fromCampaigns": 1}}
//
// Wheels and boxes that somebody gives him wait beside his own until his client has shown them.
double Has(const Player& player, std::string_view kind);
void TakeAway(Player& player, std::string_view kind, double count);  // as far as there is some
// He has seen them: they are his own.
void Accept(Player& player, std::string_view kind,
            std::initializer_list<const char*> pockets = {"given", "fromCampaigns"});

// How they stand on his balance: "bonusBalances" and "metaMoney".
void WritePurse(const Player& player, Json& balance);

// What somebody wins or is given: also {"MONEY", 20}, {"GOLD", 30} for days of a VIP status, or a thing that he
// fetches. Other names that answers have for the same are understood.
struct Prize {
  std::string kind;
  double count = 1;
  const char* pocket = "given";  // "own": whoever gives it shows it himself
  Json thing = {};
};
Json Thing(const Json& english, const Json& russian, const Json& image);  // the address of its picture

}  // namespace standin
