/*
 * Plays the main scene as a player would: the fixture signs in through the models, loads the
 * scene, and then taps objects by their path and reads texts back. A tap needs time to work, so
 * Tap runs the World afterwards, and longer where a popup has to open or close. Controllers are
 * looked up to check what the taps led to, or to play what no tap can cause. Whatever Touch
 * reports as missed during a test makes it fail at the end.
 */
#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "engine/device/Display.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/PlayerModel.h"
#include "services/popups/PopupBase.h"
#include "services/popups/PopupManager.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/loading/GameLoader.h"
#include "shell/menu/AnimatedMenu.h"
#include "shell/menu/LeftPanelController.h"
#include "shell/pages/PageNavigator.h"
#include "shell/toppanel/TopPanelController.h"

using namespace shell;

namespace {

// The real scene, played with a finger.
struct MainScene : testing::Test {
  World world;
  Object* root = nullptr;
  std::string missed;

  void SetUp() override {
    SignIn();
    // The popups stand outside the scene and must survive its loading, so they are built and
    // marked before LoadScene. The player is signed in earlier still, so the scene starts with his
    // balance.
    Object* popups = Template("shell/Popups").Build(nullptr);
    popups->Add<ColorThemeManager>();
    popups->SurviveSceneLoads();
    world.LoadScene("MainScene");
    world.Run(0.2f);
    root = world.Find<TopPanelController>()->Host()->Parent()->Parent();
    Touch::Current().Missed.Subscribe(&world, [this](std::string what) { missed += what + "\n"; });
  }
  void TearDown() override { EXPECT_EQ(missed, ""); }

  void SignIn() {
    GetModel<PlayerModel>()->SetToken("token", 7, false);
    SetMoney(125.5, 0);
  }
  void SetMoney(double real, double bonus) {
    auto* balance = GetModel<PlayerBalanceModel>();
    balance->PlayerBalance.Balance = Decimal(real);
    balance->PlayerBalance.BonusMoneyTotalBalance = Decimal(bonus);
    // Both sums are set before the one update, so listeners don't see a new real sum beside an old
    // bonus.
    balance->UpdateModel();
  }
  Object* At(const char* path) {
    Object* found = root->Child(path);
    EXPECT_TRUE(found) << path;
    return found;
  }
  void Tap(Object* object, float seconds = 0.6f) {
    Touch::Current().Tap(object);
    world.Run(seconds);
  }
  void Tap(const char* path, float seconds = 0.6f) { Tap(At(path), seconds); }
  std::string Read(const char* path) { return At(path)->Get<Text>()->GetText(); }
  std::string Balance() { return Read("Safe/TopPanel/Row/BalancePanel/BalanceBox/Label"); }
  PageNavigator& Navigator() { return *GetController<PageNavigator>(); }
  // Null when no popup is open, so a test asserts Popup() before it uses PopupButton.
  PopupBase* Popup() { return dynamic_cast<PopupBase*>(GetController<IPopupManager>()->CurrentPopup()); }
  Object* PopupButton(const char* name) { return Popup()->Host()->Child(std::string("Buttons/") + name); }
};

// A page that is loading its game.
struct Loading : Owner, ILoadingGame {
  // The loader asks these two flags about the game; a test sets them to play a game that finishes
  // loading. The loader's calls are kept as words in told, so their order can be compared in one
  // string.
  bool built = false, recovers = false;
  std::string told;
  bool IsInstantiate() const override { return built; }
  bool IsRecovery() const override { return recovers; }
  void SetBackToLobbyStateChange(bool shown, bool leaves) override {
    told += shown ? "asked " : leaves ? "left " : "stays ";
  }
};

}  // namespace

TEST_F(MainScene, TheMenuLeadsToPagesAndAsksBeforeSigningOut) {
  std::vector<LeftPanelButtonType> clicks;
  GetController<LeftPanelController>()->Click.Subscribe(&world,
                                                        [&](LeftPanelButtonType type) { clicks.push_back(type); });
  auto* menu = world.Find<AnimatedMenu>();
  Tap("Safe/TopPanel/Row/MenuButton");
  EXPECT_TRUE(menu->IsMenuShow());
  Tap("Menu/Panel/Contents/View/Rows/Profile");
  EXPECT_FALSE(menu->IsMenuShow());
  EXPECT_EQ(Navigator().CurrentPageId(), PageId::Profile);
  Object* back = At("Safe/TopPanel/Row/BackToLobbyButton");
  // The place is kept before the tap, because the button gives way to the menu's button as the
  // page closes. The second tap, 0.1 seconds later, must not open the menu.
  Vec2 place = back->WorldCenter();
  Tap(back, 0.1f);
  Touch::Current().Tap(place);  // once too often: the menu's button stands there now
  world.Run(0.6f);
  EXPECT_EQ(Navigator().CurrentPageId(), PageId::GameSelector);
  EXPECT_FALSE(menu->IsMenuShow());

  Tap("Safe/TopPanel/Row/MenuButton");
  Touch::Current().Tap(root->WorldCenter() + Vec2{300, 0});  // beside it
  world.Run(0.6f);
  EXPECT_FALSE(menu->IsMenuShow());

  Tap("Safe/TopPanel/Row/MenuButton");
  Tap("Menu/Panel/Contents/View/Rows/Logout", 1.2f);
  ASSERT_TRUE(Popup());
  // In this question Ok means staying, while in the loader's question below Ok means leaving.
  Tap(PopupButton("Ok"), 1.2f);  // stays
  EXPECT_FALSE(Popup());
  // Logout was tapped too, but Click isn't raised for it when the player decides to stay.
  EXPECT_EQ(clicks, std::vector{LeftPanelButtonType::Profile});
}

TEST_F(MainScene, SomebodyWithoutAnAccountIsAskedToSignIn) {
  GetModel<PlayerModel>()->SetToken("token", -1, true);
  world.Run(0.1f);
  EXPECT_FALSE(At("Safe/TopPanel/Row/BalancePanel")->IsActive());
  EXPECT_FALSE(At("Menu/Panel/Contents/View/Rows/Logout")->IsActive());
  auto tapRow = [&](std::string row) {
    Tap("Safe/TopPanel/Row/MenuButton");
    Tap(("Menu/Panel/Contents/View/Rows/" + row).c_str());
  };
  // The last one as a push would.
  for (const auto& way : std::vector<std::function<void()>>{[&] { tapRow("SignIn/Go"); }, [&] { tapRow("AddMoney"); },
                                                            [] { OpenPage(PageId::Purchase); }}) {
    // Each way wants something that needs an account, and each must end at the login page lying
    // over the lobby. The current page stays GameSelector, so Back has only the login to take away
    // before the next round.
    way();
    world.Run(0.6f);
    ASSERT_TRUE(Navigator().CurrentOverlappedPage());
    EXPECT_EQ(Navigator().CurrentOverlappedPage()->PageIdentifier(), PageId::Login);
    EXPECT_EQ(Navigator().CurrentPageId(), PageId::GameSelector);
    Tap("Safe/TopPanel/Row/BackButton");
  }

  // This call opens the page without asking for an account, so there is a page other than the
  // lobby under the login. After Back that page must still be the current one.
  OpenPageAnyway(PageId::Support);
  world.Run(0.3f);
  Tap("Safe/TopPanel/Row/DemoPanel/Login");
  Tap("Safe/Pages/LoginPage/Steps/Phone/Number/Line");  // it lies on top, wherever its place among the pages
  Tap("NumericPad/Panel/Back");
  Tap("Safe/TopPanel/Row/BackButton");
  EXPECT_FALSE(Navigator().CurrentOverlappedPage());
  EXPECT_EQ(Navigator().CurrentPageId(), PageId::Support);
}

TEST_F(MainScene, MoneyIsCountedUpInEvenStepsAndTakenAtOnce) {
  EXPECT_EQ(Balance(), "125.50\u00A0BYN");
  // 1280 and 4.5 are shown as one sum, 1284.50. Twenty steps of a sixtieth cover a third of a
  // second, while the number is still counting. In each of them the point and two digits must
  // stand before the currency, which makes a distance of 3.
  SetMoney(1280, 4.5);
  std::set<size_t> decimals;
  for (int i = 0; i < 20; ++i) {
    world.Step(1.0f / 60);
    decimals.insert(Balance().find("\u00A0BYN") - Balance().find('.'));
  }
  EXPECT_EQ(decimals, std::set<size_t>{3});  // the sum doesn't jump while it counts
  world.Run(1);
  EXPECT_EQ(Balance(), "1\u202F284.50\u00A0BYN");
  // More is taken than there is: the real 1280 stops at zero instead of going below, and the bonus
  // of 4.50 stays. The label is read without a step, since a decrease isn't counted down.
  GetController<TopPanelController>()->DecreaseBalance(2000);
  EXPECT_EQ(Balance(), "4.50\u00A0BYN");

  Object* popup = At("Safe/TopPanel/BalancePopup");
  for (bool shown : {true, false, true}) {
    Tap("Safe/TopPanel/Row/BalancePanel/BalanceBox");
    EXPECT_EQ(popup->IsActive(), shown);
  }
  Touch::Current().Tap(root->WorldCenter());  // elsewhere
  world.Run(0.2f);
  EXPECT_FALSE(popup->IsActive());
  Vec2 box = At("Safe/TopPanel/Row/BalancePanel/BalanceBox")->WorldCenter();
  // No step runs between the two calls, so the press must not be lost although no frame sees it
  // held.
  Touch::Current().Press(box);
  Touch::Current().Release(box);  // within one frame
  world.Run(0.2f);
  EXPECT_TRUE(popup->IsActive());
  OpenPageAnyway(PageId::Purchase);
  world.Run(0.2f);
  EXPECT_FALSE(popup->IsActive());
  EXPECT_FALSE(At("Safe/TopPanel/Row/BalancePanel/Deposit")->IsActive());
}

TEST_F(MainScene, TheLookChangesWhereverItIsShown) {
  auto* themes = GetController<ColorThemeManager>();
  bool wasNight = themes->IsNightTheme();
  Color before = At("Menu/Panel/Contents/View/Rows/Profile/Caption")->Get<Text>()->GetColor();
  Tap("Safe/TopPanel/Row/MenuButton");
  Tap("Menu/Panel/Contents/NightSwitch/Switch");
  EXPECT_NE(themes->IsNightTheme(), wasNight);
  EXPECT_NE(At("Menu/Panel/Contents/View/Rows/Profile/Caption")->Get<Text>()->GetColor(), before);
  // The theme is put back as it was found.
  themes->ChangeTheme(wasNight);
}

TEST_F(MainScene, TheLoaderWaitsForThePlayersAnswer) {
  auto* loader = GetController<GameLoader>();
  auto* canvas = loader->Get<Canvas>();
  Loading game;
  GameLoaderData data{.IsRemote = true, .GameName = "Brellow", .GamePage = &game};
  loader->Activate(data);
  // This is 12.5 percent, and the label shows 12.
  loader->ChangeProgress(0.125f);
  EXPECT_EQ(Read("Loader/Holder/Status/Number"), "12%");
  world.Run(0.1f);

  Tap("Loader/Holder/Back", 1.2f);
  ASSERT_TRUE(Popup());
  loader->Deactivate();
  world.Run(1);
  EXPECT_TRUE(canvas->IsEnabled());  // it must not vanish under the question
  // The end of loading settles the open question: it closes by itself, the game hears "stays", and
  // the close that was held back goes through.
  game.built = true;
  world.Run(1.5f);
  EXPECT_FALSE(canvas->IsEnabled());
  EXPECT_FALSE(Popup());
  // The counter must stand still for a whole second, so a hidden loader may not go on animating or
  // changing its objects.
  uint64_t before = Object::changes;
  world.Run(1);
  EXPECT_EQ(Object::changes, before);  // nothing moves behind the lobby

  game.built = false;
  loader->Activate(data);
  world.Run(0.1f);
  Tap("Loader/Holder/Back", 1.2f);
  loader->Deactivate();
  loader->Activate(data);  // another page took it over: the pending close is off, and the question was about the former
  world.Run(1.2f);
  ASSERT_FALSE(Popup());
  Tap("Loader/Holder/Back", 1.2f);
  Tap(PopupButton("Ok"), 1.2f);
  // The first question ended as the game was built, the second as the loader was activated anew,
  // and the third with Ok. Each "asked" has exactly one ending.
  EXPECT_EQ(game.told, "asked stays asked stays asked left ");
  EXPECT_TRUE(loader->IsActive());
  EXPECT_EQ(Navigator().CurrentPageId(), PageId::GameSelector);
}

TEST_F(MainScene, KeepsClearOfCamerasWhicheverWayThePhoneIsHeld) {
  Display& display = Display::Shared();
  Object* picture = nullptr;
  SetMoney(123456789.5, 0);  // however long his sum is
  for (Vec2 size : {Vec2{1600, 720}, Vec2{720, 1560}, Vec2{2560, 1440}}) {
    display.SetSize(size);
    display.safeMargins = {90, 10, 0, 20};
    world.Run(0.5f);
    // The shorter side is measured against 720 and the longer against 1280, and the smaller ratio
    // wins. 1600 by 720 gives min(1, 1.25) = 1; 2560 by 1440 gives 2, so there a margin of 90
    // pixels is 45 units.
    float scale = std::min(std::min(size.x, size.y) / 720, std::max(size.x, size.y) / 1280);
    Object* safe = At("Safe");
    EXPECT_NEAR(safe->OffsetMin().x, 90 / scale, 0.1f);
    Tap("Safe/TopPanel/Row/MenuButton");
    Object* row = At("Menu/Panel/Contents/View/Rows/Profile");
    // The row's left edge is its centre less half its width, taken in the coordinates of the safe
    // area.
    EXPECT_GE(safe->ToLocal(row->WorldCenter()).x - row->Size().x / 2, safe->LocalArea().Left());
    world.Find<AnimatedMenu>()->Hide();
    for (const char* path : {"Safe/TopPanel/Row/MenuButton", "Safe/TopPanel/Row/BalancePanel/Deposit",
                             "Safe/TopPanel/Row/BalancePanel/BalanceBox"}) {
      Object* part = At(path);
      Area inside = safe->LocalArea();
      Vec2 place = safe->ToLocal(part->WorldCenter()), half = part->Size() / 2;
      EXPECT_GE(place.x - half.x, inside.Left() - 0.1f) << path << " at " << size.x;
      EXPECT_LE(place.x + half.x, inside.Right() + 0.1f) << path << " at " << size.x;
    }
    // The picture is built once and kept for the later sizes, so it must also follow a turn of the
    // screen and not merely fit when it is made.
    if (!picture)
      picture = Template::FromJson(*Json::Parse(R"({"components": [{"is": "EdgeToEdge"}]})"))
                    .Build(At("Safe/Pages/LobbyPage"));
    world.Step(0.02f);
    EXPECT_NEAR(picture->Size().x, root->Size().x, 0.1f);  // backgrounds reach below the camera
    EXPECT_NEAR(picture->WorldCenter().x, root->WorldCenter().x, 0.1f);
  }
  // The display is shared by the whole program, so its margins and size are put back for the tests
  // that follow.
  display.safeMargins = {};
  display.SetSize({1280, 720});
}
