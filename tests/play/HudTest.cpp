#include "engine/base/Home.h"
#include "engine/data/Assets.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "play/hud/HUDController.h"
#include "play/panel/BetView.h"
#include "play/panel/SettingInGamePopup.h"
#include "play/spare/ProxyPage.h"
#include "services/audio/AudioManager.h"
#include "shell/loading/IGameLoader.h"
#include "shell/widgets/GeneralPrizeConfig.h"
#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/Line.h"
#include "support/Pages.h"

using namespace play;

namespace {
// A second kind of BetView, so that the HUD test can tell the replacement from the game's own
// panel. The flag starts false, so a true in it can only have come through LetStop.
struct OtherPanel : BetView {
  play::BetType BetType() const override { return play::BetType::Battle; }
  void LetStop(bool isValid) override { stops = isValid; }
  bool stops = false;
};
// Lets the battle template below ask for this component by name.
const Component::Known<OtherPanel> otherPanel;
}  // namespace

TEST(HUDController, PutsAMoreImportantPanelInTheGamesPlace) {
  World world;
  auto* hud = Object::New("Helpers", nullptr)->Add<HUDController>();
  Object* page = Object::New("Page", nullptr);
  auto* game = Template::FromJson(*Json::Parse(R"({"name": "Game", "children": [{"name": "Reels"},
    {"name": "Own", "rect": {"anchors": [0, 0, 1, 0], "size": [0, 90]}, "components": [{"is": "CanvasGroup"}, {"is": "BetView"}]}, {"name": "Popups"}]})"))
                   .Build(page);
  auto* battle = Template::FromJson(*Json::Parse(R"({"name": "Battle", "components": [{"is": "OtherPanel"}]})"))
                     .Build<OtherPanel>(nullptr);
  world.Step(0.1f);
  // Searches afresh at each call, so it follows the panel as it is swapped and put back.
  auto found = [&] { return page->GetBelow<BetView>()->RootObject(); };
  Object* own = game->Child("Own");

  // With no panel registered yet, the game keeps its own.
  hud->SetActiveHighPriorityHud(game);
  EXPECT_EQ(found(), own);
  // The swap is checked after the game is set active again, and repeating that call must leave the
  // same panel in place.
  hud->RegistrationWithPriority(battle, PriorityHud::High);
  hud->SetActiveHighPriorityHud(game);
  hud->SetActiveHighPriorityHud(game);  // nothing more
  EXPECT_EQ(found()->Name(), "Battle");
  // The own panel is hidden, not destroyed. The zero alpha is read one level above the BetView's
  // host, not from the CanvasGroup that Own carries itself.
  EXPECT_EQ(own->GetInParents<BetView>()->Host()->Parent()->Get<CanvasGroup>()->GetAlpha(), 0);
  // An event raised on the hidden panel must still reach the replacement, because the game goes on
  // talking to the panel it was built with.
  own->Get<BetView>()->StopButtonValidated.Raise(true);
  EXPECT_TRUE(found()->Get<OtherPanel>()->stops);

  // Removing the replacement must undo the whole move: the same parent, index 1 between Reels and
  // Popups, and the original size.
  hud->DeleteHud(battle, PriorityHud::High);
  EXPECT_EQ(found(), own);
  EXPECT_EQ(own->Parent(), game);
  EXPECT_EQ(own->SiblingIndex(), 1);
  EXPECT_EQ(own->Rect().size, (Vec2{0, 90}));
}

TEST(PrizeController, TellsWhatTheCasinoSaysAPrizeIsWorth) {
  World world;
  FakePlayer player;
  player.remoteService = "default";
  auto* remote = FakeRemoteConfig::Build();
  Template::FromJson(*Json::Parse(R"({"components": [{"is": "PrizeController", "prizeConfig": "config/Prizes"}]})"))
      .Build(nullptr);
  world.Step(0.1f);
  auto prizes = LoadAsset<shell::GeneralPrizeConfig>("config/Prizes");
  const int usual = prizes->GetValueItem(PrizeIconType::SuperWheel);
  // The prizes pointer was taken before this message, so the new value must be written into the
  // shared asset itself. The fraction is dropped, not rounded: 7.9 gives 7.
  remote->Send({{"prize_value_config", R"({"configValues": {"SuperWheel": 7.9}})"}});
  EXPECT_EQ(prizes->GetValueItem(PrizeIconType::SuperWheel), 7);
  prizes->SetValues({{PrizeIconType::SuperWheel, usual}});  // all tests share this asset
}

TEST(ProxyPage, StandsInForAPageThatIsLoaded) {
  World world;
  shell::FakePages pages;
  AddAssetFolder(ProjectHome() / "tests/assets/plaingame");
  auto build = [](const std::string& id) {
    return Template::FromJson(
               *Json::Parse(
                   R"({"components": [{"is": "Canvas"}, {"is": "ProxyPage", "isInitOnStart": false, "pageIdentifier": ")" +
                   id + R"("}]})"))
        .Build<ProxyPage>(nullptr);
  };
  // With isInitOnStart false, it is Activate that brings the real page in. The child appears only
  // once the world has run, hence the count of 0 first and 1 afterwards.
  auto* page = build("Purchase");
  page->Activate(5);
  EXPECT_EQ(page->Host()->ChildCount(), 0);
  world.Run(0.1f);
  // ASSERT ends the test here if no page arrived, since the next line reaches into the first
  // child.
  ASSERT_EQ(page->Host()->ChildCount(), 1);
  auto* real = page->Host()->ChildAt(0)->Get<shell::DefaultPage>();
  EXPECT_TRUE(real->IsActive());
  page->Deactivate();
  EXPECT_FALSE(real->IsActive());

  // A page that can't be found must send the player to GameSelector.
  build("Cazzorin")->Activate({});  // it exists nowhere
  world.Run(0.1f);
  EXPECT_EQ(pages.went, "GameSelector ");
  RemoveAssetFolder(ProjectHome() / "tests/assets/plaingame");
}

// The loudspeaker in the menu silences everything and leaves both switches where they are.
TEST(SettingInGamePopup, ATapIsHeardOnlyInWhatItSwitches) {
  World world;
  auto* audio = Template("shell/Sounds").Build(nullptr)->GetBelow<services::AudioManager>();
  world.Step(0.1f);
  audio->MuteUnmuteAllMusic(false);
  audio->MuteUnmuteSounds(true);
  auto* settings = Template::FromJson(*Json::Parse(R"({
    "components": [{"is": "SettingInGamePopup", "toggleMusic": "Music", "toggleSoundEffects": "Effects"}],
    "children": [{"name": "Music", "components": [{"is": "Toggle"}]}, {"name": "Effects", "components": [{"is": "Toggle"}]}]})"))
                       .Build<SettingInGamePopup>(nullptr);
  settings->Init(nullptr);
  // Goes through the Toggle components that the popup was given by name, so the popup's own
  // reaction is tested and not a direct call to the audio manager.
  auto switchOn = [&](const char* name) { settings->Host()->Child(name)->Need<Toggle>()->SetOn(true); };
  switchOn("Effects");
  EXPECT_FALSE(audio->IsMute() || audio->IsMuteSoundEffects());
  // Switching effects on must not bring the music back; only the Music switch does that.
  EXPECT_TRUE(audio->IsMuteMusic());
  switchOn("Music");
  EXPECT_FALSE(audio->IsMuteMusic());
}
