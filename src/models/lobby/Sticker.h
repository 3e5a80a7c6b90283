/*
 * Defines the label that a lobby tile carries, with its kinds, icons and colours, and hooks it
 * into the JSON reading that fills a tile's list of stickers.
 */
#pragma once
#include <string>

#include "engine/data/Field.h"

namespace models {

NAMED_ENUM(TypeStickers, None = 0, NewGame = 1, BigWins = 2, PlayersChoice = 3, Promotion = 4, YouGame = 5, Custom = 6,
           BecomeChampion = 7, Sparks = 8)
NAMED_ENUM(TypeIconStickers, None = 0, Alarm = 1, Rocket = 2, Stars = 3, Lock = 4, Heart = 5, Coin = 6, Cup = 7,
           Sparks = 8)
NAMED_ENUM(ColorCustomSticker, None = 0, Purple = 1, Blue = 2, Orange = 3, LightBlue = 4, Red = 5, Green = 6, Lilac = 7)

// A label on a lobby tile.
struct Sticker {
  TypeStickers TypeSticker = TypeStickers::None;
  TypeIconStickers TypeIcon = TypeIconStickers::None;
  ColorCustomSticker ColorCustom = ColorCustomSticker::None;
  std::string Description, DescriptionEng;

  static Sticker Create(TypeStickers type);  // with the usual words, in both languages
};

}  // namespace models

// The members of Sticker have plain defaults instead of field(), so the JSON keys and fallbacks
// are found in this Read.
template <> struct engine::Reading<models::Sticker> {
  static models::Sticker Read(const Json& json);
};
