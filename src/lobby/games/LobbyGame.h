#pragma once
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/scene/Template.h"
#include "models/lobby/Tile.h"

namespace lobby {

// Titles that a picture may have instead: the casino chooses between them, game by game.
struct LobbyImagesTitleVariants {
  std::string titleVariant1 = field("titleVariant1"), titleVariant2 = field("titleVariant2");
  std::string GetTitleVariant(std::string_view variant) const;  // "Variant1" or "Variant2"; else empty
};

// The picture of a game on tiles of one size.
struct LobbyImagesSizeTitlePair {
  LobbyImagesSizeType SizeType = field("sizeType", LobbyImagesSizeType::singleTile);
  std::string ImageTitle = field("imageTitle");
  Asset<LobbyImagesTitleVariants> ImageTitleVariants = field("imageTitleVariants");
  bool IsImageLocalized = field("isImageLocalized");  // one picture a language
  bool ShowTitle = field("showTitle", true);          // the picture doesn't bear the game's name itself

  std::string GetTitle(std::string_view variant) const;
  std::string FileName(std::string_view variant) const;  // with the language and ".png"
};
using LobbyImages = std::vector<LobbyImagesSizeTitlePair>;

// A game as the lobby knows it: which page a tap opens, and how its tile looks.
struct LobbyGame {
  static constexpr const char* usualTemplate = "lobby/LobbyTile";

  core::PageId PageId = field("PageId", static_cast<core::PageId>(2));
  LobbyImages ImagesList = field("ImagesList");
  std::string ServerId = field("ServerId");
  Template UiTemplate = field("UiTemplate");

  virtual ~LobbyGame() = default;
  // Games of two skins have a template of their own for wide tiles, and the pictures of both halves.
  virtual const Template& TemplateFor(LobbyImagesSizeType) const { return UiTemplate; }
  virtual std::vector<std::string> PictureNames(LobbyImagesSizeType size, std::string_view variant) const;

  static const LobbyImagesSizeTitlePair* FindImage(const LobbyImages& images, LobbyImagesSizeType size);
};

// The casino may have games that came after this client: they have no page here.
bool HasPage(core::PageId page);

}  // namespace lobby
