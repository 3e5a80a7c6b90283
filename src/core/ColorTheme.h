#pragma once
#include "core/names/ThemeElementColor.h"
#include "core/names/ThemeElementColorBlock.h"
#include "core/names/ThemeElementMaterial.h"
#include "core/names/ThemeElementMaterialColor.h"
#include "core/names/ThemeElementSprite.h"
#include "core/names/ThemeElementSpriteAsset.h"
#include "core/names/ThemeElementSpriteState.h"
#include "core/names/ThemeElementType.h"
#include "core/names/ThemePairsElementColor.h"
#include "engine/data/Field.h"

namespace core {

// The colours of a button by its state.
struct ThemeColorBlock {
  Color normal = field("normal", Color{0, 0, 0, 0});
  Color highlighted = field("highlighted", Color{0, 0, 0, 0});
  Color pressed = field("pressed", Color{0, 0, 0, 0});
  Color selected = field("selected", Color{0, 0, 0, 0});
  Color disabled = field("disabled", Color{0, 0, 0, 0});
  float multiplier = field("multiplier");
  float fadeDuration = field("fadeDuration");
};

// The pictures of a button by its state, by their names.
struct ThemeSpriteState {
  std::string highlighted = field("highlighted");
  std::string pressed = field("pressed");
  std::string selected = field("selected");
  std::string disabled = field("disabled");
};

struct PairDataColorDataBlock {
  Color defaultColor = field("defaultColor", Color{0, 0, 0, 0});
  Color specialColor = field("specialColor", Color{0, 0, 0, 0});
};

// The client's day or night look: for each element that follows the theme, by its name, what it shows. What a theme
// doesn't list reads as nothing: no picture, no colours, transparent black.
class ColorTheme {
 public:
  ThemeColorBlock GetColorBlock(ThemeElementColorBlock type) const { return Find(colorBlockItems, type); }
  std::vector<Color> GetColors(ThemeElementColor type) const { return Find(colorItems, type); }
  std::string GetSprite(ThemeElementSprite type) const { return Find(spriteItems, type); }
  ThemeSpriteState GetSpriteState(ThemeElementSpriteState type) const { return Find(spriteStateItems, type); }
  std::string GetMaterial(ThemeElementMaterial type) const { return Find(materialItems, type); }
  Color GetMaterialColor(ThemeElementMaterialColor type) const {
    auto found = materialColorItems.find(type);
    return found == materialColorItems.end() ? Color{0, 0, 0, 0} : found->second;
  }
  std::string GetSpriteAsset(ThemeElementSpriteAsset type) const { return Find(spriteAssetItems, type); }
  PairDataColorDataBlock GetPair(ThemePairsElementColor type) const { return Find(pairDataColorDataBlock, type); }

 private:
  template <class Name, class Value>
  static Value Find(const std::map<Name, Value>& items, Name name) {
    auto found = items.find(name);
    return found == items.end() ? Default<Value>() : found->second;
  }

  std::map<ThemeElementColorBlock, ThemeColorBlock> colorBlockItems = field("colorBlockItems");
  std::map<ThemeElementColor, std::vector<Color>> colorItems = field("colorItems");
  std::map<ThemeElementSprite, std::string> spriteItems = field("spriteItems");
  std::map<ThemeElementSpriteState, ThemeSpriteState> spriteStateItems = field("spriteStateItems");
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
