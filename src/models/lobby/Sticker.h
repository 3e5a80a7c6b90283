#pragma once
#include "engine/data/Field.h"

namespace models {

enum class TypeStickers { None, NewGame, BigWins, PlayersChoice, Promotion, YouGame, Custom, BecomeChampion, Sparks };
enum class TypeIconStickers { None, Alarm, Rocket, Stars, Lock, Heart, Coin, Cup, Sparks };
enum class ColorCustomSticker { None, Purple, Blue, Orange, LightBlue, Red, Green, Lilac };

// A label on a lobby tile.
struct Sticker {
  TypeStickers TypeSticker = TypeStickers::None;
  TypeIconStickers TypeIcon = TypeIconStickers::None;
  ColorCustomSticker ColorCustom = ColorCustomSticker::None;
  std::string Description, DescriptionEng;

  static Sticker Create(TypeStickers type);  // with the usual words, in both languages
};

}  // namespace models

template <> struct engine::Reading<models::Sticker> {
  static models::Sticker Read(const Json& json);
};
