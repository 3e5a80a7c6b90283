/*
 * Makes stickers in two ways. Create starts from a type alone and looks up its usual words in
 * Russian and English, while Read fills a sticker from JSON, taking the words as they are sent.
 * Read turns names into enum values through the tables below and falls back to a fixed value for a
 * name it doesn't find.
 */
#include "models/lobby/Sticker.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"

namespace models {
namespace {

// None has no name here and Read falls back to Custom, so a sticker read from JSON never has the
// type None.
constexpr EnumName<TypeStickers> typeNames[] = {
    {TypeStickers::Promotion, "ACTION"}, {TypeStickers::NewGame, "NEW_GAME"},
    {TypeStickers::BigWins, "BIG_WINS"}, {TypeStickers::PlayersChoice, "PLAYERS_CHOICE"},
    {TypeStickers::Custom, "CUSTOM"},    {TypeStickers::YouGame, "YOU_GAME"},
    {TypeStickers::Sparks, "SPARKS"},    {TypeStickers::BecomeChampion, "BECOME_CHAMPION"}};
constexpr EnumName<TypeIconStickers> iconNames[] = {
    {TypeIconStickers::Lock, "LOCK"},   {TypeIconStickers::Alarm, "ALARM"},  {TypeIconStickers::Rocket, "ROCKET"},
    {TypeIconStickers::Stars, "STARS"}, {TypeIconStickers::Heart, "HEART"},  {TypeIconStickers::Coin, "COIN"},
    {TypeIconStickers::Cup, "CUP"},     {TypeIconStickers::Sparks, "SPARKS"}};
constexpr EnumName<ColorCustomSticker> colorNames[] = {
    {ColorCustomSticker::Purple, "PURPLE"}, {ColorCustomSticker::Blue, "BLUE"},
    {ColorCustomSticker::Orange, "ORANGE"}, {ColorCustomSticker::LightBlue, "LIGHT_BLUE"},
    {ColorCustomSticker::Red, "RED"},       {ColorCustomSticker::Green, "GREEN"},
    {ColorCustomSticker::Lilac, "LILAC"}};

// The text is put in upper case before the search, so the names in a table must be in upper case
// too: "new_game" becomes "NEW_GAME" and gives TypeStickers::NewGame.
template <class E, size_t N> E Named(const EnumName<E> (&names)[N], const Json& text, E otherwise) {
  std::string name = Upper(text.Text());
  auto found = std::ranges::find(names, name, &EnumName<E>::name);
  return found == std::end(names) ? otherwise : found->value;
}

TypeIconStickers UsualIcon(TypeStickers type) {
  switch (type) {
    case TypeStickers::Promotion:
      return TypeIconStickers::Alarm;
    case TypeStickers::NewGame:
      return TypeIconStickers::Lock;
    case TypeStickers::BigWins:
      return TypeIconStickers::Coin;
    case TypeStickers::PlayersChoice:
      return TypeIconStickers::Rocket;
    case TypeStickers::YouGame:
      return TypeIconStickers::Heart;
    case TypeStickers::BecomeChampion:
      return TypeIconStickers::Cup;
    case TypeStickers::Sparks:
      return TypeIconStickers::Sparks;
    default:
      return TypeIconStickers::Stars;
  }
}

// A type without usual words gives two null pointers, which Create checks before it translates.
std::pair<const char*, const char*> UsualTerms(TypeStickers type) {
  switch (type) {
    case TypeStickers::NewGame:
      return {"sticker_new", "sticker_game"};
    case TypeStickers::BigWins:
      return {"sticker_big", "sticker_wins"};
    case TypeStickers::PlayersChoice:
      return {"sticker_choice", "sticker_players"};
    case TypeStickers::YouGame:
      return {"sticker_your", "sticker_game"};
    default:
      return {};
  }
}

}  // namespace

Sticker Sticker::Create(TypeStickers type) {
  auto [first, second] = UsualTerms(type);
  auto text = [&](const char* language) {
    // Testing the first term is enough, since the terms are either both set or both null.
    if (!first) return std::string();
    auto word = [&](const char* term) {
      return Localization::Instance().FindTranslation(term, language).value_or(std::string());
    };
    // A term without a translation becomes an empty word but the space stays, so the text isn't
    // empty even when both are missing.
    return word(first) + " " + word(second);
  };
  // The icon and the colour aren't set here and stay None.
  return {.TypeSticker = type, .Description = text("ru"), .DescriptionEng = text("en")};
}

}  // namespace models

namespace engine {

models::Sticker Reading<models::Sticker>::Read(const Json& json) {
  using namespace models;
  models::Sticker sticker;
  sticker.TypeSticker = Named(typeNames, json["type"], TypeStickers::Custom);
  // The type must be read before this, since a null icon follows from it. "BIG_WINS" with a null
  // icon gets Coin, but with an icon name that isn't in the table it gets Rocket.
  sticker.TypeIcon =
      json["icon"].IsNull() ? UsualIcon(sticker.TypeSticker) : Named(iconNames, json["icon"], TypeIconStickers::Rocket);
  sticker.ColorCustom = Named(colorNames, json["colour"], ColorCustomSticker::None);
  sticker.Description = json["description"].Text();
  sticker.DescriptionEng = json["descriptionEng"].Text();
  return sticker;
}

}  // namespace engine
