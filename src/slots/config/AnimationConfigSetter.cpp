#include "slots/config/AnimationConfigSetter.h"

#include "engine/data/Assets.h"

namespace slots {
namespace {
const Component::Known<AnimationConfigSetter> known;
constexpr int picturesASecond = 8;
}  // namespace

// The pictures are shown in their order, and then back to the first.
Asset<SpritesContainer> PicturesOfWin(const std::string& symbol) {
  std::vector<std::string> found;
  for (int i = 1; Picture::Exists(symbol + "_win_" + std::to_string(i)); ++i)
    found.push_back(symbol + "_win_" + std::to_string(i));
  if (found.empty()) return nullptr;
  for (size_t i = found.size() - 1; i-- > 1;) found.push_back(found[i]);
  auto pictures = std::make_shared<SpritesContainer>();
  pictures->sprites = std::move(found);
  pictures->countOfFrame = picturesASecond;
  return pictures;
}

namespace {

Asset<SlotAnimationConfig> FindAnimations(const SlotGameConfig& game) {
  auto config = std::make_shared<SlotAnimationConfig>();
  config->name = game.name;
  std::vector<Asset<SpritesContainer>> pictures;  // of each symbol: looking for the files takes long
  for (const SlotIcon& icon : game.icons) pictures.push_back(PicturesOfWin(icon.Icon));
  for (auto type : {SlotWinLineAnimationType::Short, SlotWinLineAnimationType::Full,
                    SlotWinLineAnimationType::PrizeFull, SlotWinLineAnimationType::Scatter}) {
    SpriteAnimationByType all;
    all.AnimationType = type;
    for (size_t i = 0; i < pictures.size(); ++i) {
      if (!pictures[i]) continue;
      SlotSpriteAnimation one;
      one.Id = game.icons[i].Id;
      one.Sequence = std::make_shared<SpritesContainer>(*pictures[i]);
      one.IsLoop = true;
      all.SpriteAnimations.push_back(std::move(one));
    }
    config->animations.push_back(std::move(all));
  }
  return config;
}

}  // namespace

void AnimationConfigSetter::OnCreate() {
  if (!animConfigsBuiltIn.empty()) SetAnimationConfig(animConfigsBuiltIn.front(), 0);
  else if (animConfigs.empty() && !gameConfig.empty() && gameConfig.front() &&
           !gameConfig.front()->HasAnimationConfig())
    SetAnimationConfig(FindAnimations(*gameConfig.front()), 0);
}

void AnimationConfigSetter::SetAnimationConfig(Asset<SlotAnimationConfig> config, int index) {
  if (index < 0 || index >= static_cast<int>(gameConfig.size()) || !gameConfig[index])
    return MQLogger::LogError(Host()->Path() + " has no configuration to give animations to");
  gameConfig[index]->AddAnimationConfig(std::move(config));
}

// If the package has no file that describes its animations, they are made of its pictures.
void AnimationConfigSetter::LoadAnimationConfig(const std::string& content, int index) {
  if (FindAssetFile(content + ".json")) return SetAnimationConfig(LoadAsset<SlotAnimationConfig>(content), index);
  if (index >= static_cast<int>(gameConfig.size()) || !gameConfig[index]) return;
  gameConfig[index]->ClearAnimationConfig();
  SetAnimationConfig(FindAnimations(*gameConfig[index]), index);
}

void AnimationConfigSetter::ClearAnimConfigList() {
  for (auto& config : gameConfig)
    if (config) config->ClearAnimationConfig();
}

}  // namespace slots
