/*
 * Works out the picture file for a game's tile. PictureNames finds the first image of the wanted
 * size, and its FileName puts the title that GetTitle chose together with language and extension.
 */
#include "lobby/games/LobbyGame.h"

#include "core/ControllersManager.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "shell/pages/PageNavigator.h"

namespace lobby {

std::string LobbyImagesTitleVariants::GetTitleVariant(std::string_view variant) const {
  return variant == "Variant1" ? titleVariant1 : variant == "Variant2" ? titleVariant2 : "";
}

std::string LobbyImagesSizeTitlePair::GetTitle(std::string_view variant) const {
  if (!ImageTitleVariants || Trim(variant).empty() || variant == "Default") return ImageTitle;
  // A variant without a name here, or whose title is blank, falls back to the ordinary title.
  std::string title = ImageTitleVariants->GetTitleVariant(variant);
  return Trim(title).empty() ? ImageTitle : title;
}

std::string LobbyImagesSizeTitlePair::FileName(std::string_view variant) const {
  // The title "games/x/tile_single" with the language code "en" gives "games/x/tile_single_en.png"
  // when localized, else "games/x/tile_single.png".
  return GetTitle(variant) + (IsImageLocalized ? "_" + Localization::Instance().LanguageCode() : "") + ".png";
}

const LobbyImagesSizeTitlePair* LobbyGame::FindImage(const LobbyImages& images, LobbyImagesSizeType size) {
  auto found = std::ranges::find(images, size, &LobbyImagesSizeTitlePair::SizeType);
  // Points into the given list, so it holds only while that list stays unchanged.
  return found == images.end() ? nullptr : &*found;
}

std::vector<std::string> LobbyGame::PictureNames(LobbyImagesSizeType size, std::string_view variant) const {
  const auto* image = FindImage(ImagesList, size);
  return image ? std::vector{image->FileName(variant)} : std::vector<std::string>();
}

bool HasPage(core::PageId page) {
  auto* pages = GetController<shell::PageNavigator>();
  // Without a navigator there is nothing to ask, and the page counts as present.
  return !pages || pages->HasPage(page);
}

}  // namespace lobby
