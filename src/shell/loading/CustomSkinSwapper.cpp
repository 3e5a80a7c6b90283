#include "core/Analytic.h"
#include "core/games/GamePicture.h"
#include "core/market/CountryContainer.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/draw/Picture.h"
#include "shell/loading/GameLoader.h"
#include "shell/loading/NavigationButtonPreloader.h"
#include "shell/loading/SlotPreloaderConfig.h"

namespace shell {

// The loading screens of games. Each has its picture from the lobby before its own background (`shell/GameSkin`),
// unless it brings others, `assets/preloaders/PAGE.json`: several take turns while the game loads. A skin may hold a
// Slider, which shows the progress, and a Text named "TextLoading", which changes its words once that is full.
class CustomSkinSwapper : public Component, public ICustomSkinSwapper {
 public:
  void OnStart() override {
    loader = GetInParents<GameLoader>();
    if (loader) loader->ActiveStateChanged.Subscribe(this, &CustomSkinSwapper::OnLoaderChanged);
  }

  void ShowPreloader(const GameLoaderData& data) override {
    Clear();
    config = CountryContainer::Current().HasDeviceRestrictions() ? nullptr : ConfigOf(data);
    if (config && !config->Count()) config = nullptr;
    Analytic::Send({"mq_preloader_show_" + data.GameServerId, {{"is_custom", config != nullptr}}});
    if (config) turning = Turn();
    if (auto* game = loader ? loader.Get() : GetInParents<GameLoader>())
      if (auto* back = game->GetBelow<NavigationButtonPreloader>()) back->SetupCancelButton(data, config != nullptr);
  }
  bool IsCustomProgressBar() const override { return progressBar; }
  void ChangeProgressBar(float value) override {
    if (!progressBar) return;
    progressBar->SetNormalized(value);
    if (value >= 0.99f && !talking.IsRunning()) talking = Talk();
  }

 private:
  static Asset<SlotPreloaderConfig> ConfigOf(const GameLoaderData& data) {
    std::string own = "preloaders/" + data.GameName;
    if (Template::Exists(own)) return LoadAsset<SlotPreloaderConfig>(own);
    const core::Game& look = core::GameOf(data.Look);
    std::filesystem::path tile = core::PictureOf(look ? look : core::GameOf(data.GameServerId), "tile_single");
    if (tile.empty()) return nullptr;
    std::string folder = tile.parent_path().string() + "/";
    std::string background = "backgrounds/lobby_night";
    for (const char* one : {"background_night", "background"})
      if (Picture::Exists(folder + one)) background = folder + one;
    Json with = Json::Object({{"game", tile.parent_path().filename().string()}, {"background", background}});
    auto usual = std::make_shared<SlotPreloaderConfig>(Default<SlotPreloaderConfig>());
    usual->preloaders.push_back(Template::FromJson(Json::Object({{"from", "shell/GameSkin"}, {"with", with}})));
    return usual;
  }

  // Only this loading's skin goes: the next game may have put up its own by then.
  void OnLoaderChanged(bool isActive) {
    if (isActive) return;
    turning.Stop();
    talking.Stop();
    CallLater(this, destroyDelay, [ended = skin] {
      if (ended) ended->Destroy();
    });
  }
  void Clear() {
    turning.Stop();
    talking.Stop();
    if (skin) skin->Destroy();
    skin = nullptr;
  }
  Routine Turn() {
    while (true) {
      Place(*config->GetNextPreloader());
      if (config->Count() < 2) co_return;
      co_await RealSeconds(delayNextSkin);
    }
  }
  void Place(const Template& next) {
    float progress = progressBar ? progressBar->GetNormalized() : 0;
    if (skin) skin->Destroy();
    skin = next.Build(Host());
    if (!skin) return;
    progressBar = skin->GetBelow<Slider>();
    if (progressBar) progressBar->SetNormalized(progress);
    caption = nullptr;
    for (Text* text : skin->GetAllBelow<Text>())
      if (text->Host()->Name() == "TextLoading") caption = text;
    if (caption) caption->SetTerm("Loading");
  }
  Routine Talk() {
    auto words = Split(Term("InitializationCustomStrings"), "|");
    words.pop_back();  // each ends with "|"
    for (std::string said; !words.empty(); co_await RealSeconds(delayChangeInitSting)) {
      auto others = words;
      std::erase(others, said);
      if (others.empty()) co_return;
      said = TakeRandomly(others, 1).front();
      if (caption) caption->SetText(said);
    }
  }

  float delayNextSkin = field("delayNextSkin", 5.0f), destroyDelay = field("destroyDelay", 0.4f),
        delayChangeInitSting = field("delayChangeInitSting", 3.0f);
  Ref<GameLoader> loader;
  Asset<SlotPreloaderConfig> config;
  Ref<Object> skin;
  Ref<Slider> progressBar;
  Ref<Text> caption;
  Routine turning, talking;
};

namespace {
const Component::Known<CustomSkinSwapper> known;
}

}  // namespace shell
