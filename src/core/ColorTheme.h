#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/names/ThemeElementColor.h"
#include "core/names/ThemeElementColorBlock.h"
#include "core/names/ThemeElementMaterial.h"
#include "core/names/ThemeElementMaterialColor.h"
#include "core/names/ThemeElementSprite.h"
#include "core/names/ThemeElementSpriteAsset.h"
#include "core/names/ThemeElementSpriteState.h"
#include "core/names/ThemeElementType.h"
#include "core/names/ThemePairsElementColor.h"
#include "engine/ui/ButtonStates.h"

namespace core {

struct PairDataColorDataBlock {
  Color defaultColor = field("defaultColor", Color{0, 0, 0, 0});
  Color specialColor = field("specialColor", Color{0, 0, 0, 0});
};

// How one kind of thing looks, by a name that templates use: "panel", "text". What isn't said stays as the template has
// it.
struct ThemeLook {
  std::optional<Color> color = maybe("color");
  std::string picture = field("picture");
  std::vector<Color> gradient = field("gradient");  // top and bottom
};

// The client's day or night look: for each element that follows the theme, by its name, what it shows. What a theme
// doesn't list reads as nothing: no picture, no colours, transparent black; a button shows its states as usual.
class ColorTheme {
 public:
  ColorBlock GetColorBlock(ThemeElementColorBlock type) const { return Find(colorBlockItems, type); }
  std::vector<Color> GetColors(ThemeElementColor type) const { return Find(colorItems, type); }
  std::string GetSprite(ThemeElementSprite type) const { return Find(spriteItems, type); }
  PictureStates GetSpriteState(ThemeElementSpriteState type) const { return Find(spriteStateItems, type); }
  std::string GetMaterial(ThemeElementMaterial type) const { return Find(materialItems, type); }
  Color GetMaterialColor(ThemeElementMaterialColor type) const {
    auto found = materialColorItems.find(type);
    return found == materialColorItems.end() ? Color{0, 0, 0, 0} : found->second;
  }
  const ThemeLook* GetLook(const std::string& name) const {
    auto found = looks.find(name);
    return found == looks.end() ? nullptr : &found->second;
  }
  std::string GetSpriteAsset(ThemeElementSpriteAsset type) const { return Find(spriteAssetItems, type); }
  PairDataColorDataBlock GetPair(ThemePairsElementColor type) const { return Find(pairDataColorDataBlock, type); }

 private:
  template <class Name, class Value> static Value Find(const std::map<Name, Value>& items, Name name) {
    auto found = items.find(name);
    return found == items.end() ? Default<Value>() : found->second;
  }

  std::map<std::string, ThemeLook> looks = field("looks");
  std::map<ThemeElementColorBlock, ColorBlock> colorBlockItems = field("colorBlockItems");
  std::map<ThemeElementColor, std::vector<Color>> colorItems = field("colorItems");
  std::map<ThemeElementSprite, std::string> spriteItems = field("spriteItems");
  std::map<ThemeElementSpriteState, PictureStates> spriteStateItems = field("spriteStateItems");
  std::map<ThemeElementMaterial, std::string> materialItems = field("materialItems");
  std::map<ThemeElementMaterialColor, Color> materialColorItems = field("materialColorItems");
  std::map<ThemeElementSpriteAsset, std::string> spriteAssetItems = field("spriteAssetItems");
  std::map<ThemePairsElementColor, PairDataColorDataBlock> pairDataColorDataBlock = field("pairDataColorDataBlock");
};

// What one element takes from the theme: a kind, and a name of that kind.
struct ThemeDataTypePair {
  ThemeElementType themeElementType = field("themeElementType", ThemeElementType::ColorBlock);
  ThemeElementColorBlock colorBlockType = field("colorBlockType", ThemeElementColorBlock::ButtonAColor);
  ThemeElementColor colorType = field("colorType", ThemeElementColor::ButtonAFontColor);
  ThemeElementSprite spriteType = field("spriteType", ThemeElementSprite::ButtonASprite);
  ThemeElementSpriteState spriteStateType = field("spriteStateType", ThemeElementSpriteState::ButtonASpriteState);
  ThemeElementMaterial materialType = field("materialType", ThemeElementMaterial::ParticlesMaterial);
  ThemeElementMaterialColor materialColorType = field("materialColorType", ThemeElementMaterialColor::PrimaryColorN02);
  ThemeElementSpriteAsset spriteAssetType = field("spriteAssetType", ThemeElementSpriteAsset::TutorSpriteAsset);
};

}  // namespace core
