#include "shell/ShellPreviews.h"

#include <cstdlib>

#include "core/ControllersManager.h"
#include "core/Features.h"
#include "core/names/PageId.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Preview.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/PlayerModel.h"
#include "services/popups/ShowPopup.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/loading/GameLoader.h"
#include "shell/menu/AnimatedMenu.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/toppanel/TopPanelBalanceController.h"

// States of the main scene for ./look: "menu", "money", "loader", "loader/download", "loader/brellow" (a game's),
// "page/Profile", "page/VipPrivilege/VipBenefits", "popup/ExitGame". A popup that a feature fills by itself, as that of
// the wheels, shows its own words only against a casino.
// --balance 1284.5 shows them to a player who has signed in, with so much money; MARQUELL_SERVER or --scene, against a
// casino: frames count from when the place is open.
namespace shell {

bool InMainScene(std::function<void()> show) {
  World& world = World::Current();
  if (auto* menu = world.Find<AnimatedMenu>()) {  // a further place of the same ./look
    menu->Hide();
    auto* popups = GetController<IPopupManager>();
    while (auto* popup = popups->CurrentPopup()) popups->HidePopup(popup);
    OpenPage(PageId::GameSelector);
    CallLater(&world, 1, std::move(show));
    return true;  // they are gone
  }
  bool isPlayed = std::getenv("MARQUELL_SERVER");  // with a casino the client starts as always
  if (!isPlayed) {
    Object* managers = Template("shell/Popups").Build(nullptr);
    managers->Add<ColorThemeManager>();
    managers->SurviveSceneLoads();
  }
  auto isOpen = std::make_shared<bool>(!isPlayed);
  Preview::OpensWhen([isOpen] { return *isOpen; });
  world.SceneLoaded.Subscribe(&world, [=](const std::string& name) {
    if (name != "MainScene") return;
    CallLater(&World::Current(), isPlayed ? 1 : 0.05f, [=] {  // everything in it has started
      show();
      *isOpen = true;
    });
  });
  world.LoadScene(isPlayed ? "LoadingScene" : "MainScene");
  return true;
}

namespace {

const Preview::Setting balance("balance", [](const std::string& amount) {
  GetModel<PlayerModel>()->SetToken("look", 1, false);
  GetModel<PlayerBalanceModel>()->PlayerBalance.Balance = Decimal::Parse(amount).value_or(0);
});

const Preview::Known menu("menu", [](const std::string& name) {
  return name == "menu" && InMainScene([] {
           if (auto* found = World::Current().Find<AnimatedMenu>()) found->ShowHideMenu();
         });
});

const Preview::Known money("money", [](const std::string& name) {
  return name == "money" && InMainScene([] {
           auto* balance = GetModel<PlayerBalanceModel>();
           balance->PlayerBalance.BonusMoneyTotalBalance = 50;
           balance->UpdateModel();
           if (auto* found = World::Current().Find<TopPanelBalanceController>()) found->ShowBalancePopup(true);
         });
});

const Preview::Known loader("loader", [](const std::string& name) {
  std::string kind = name == "loader" ? " " : name.starts_with("loader/") ? name.substr(7) : "";
  return !kind.empty() && InMainScene([kind] {
    bool isPlain = kind == " " || kind == "download";
    auto* found = GetController<IGameLoader>();
    found->Activate(isPlain ? Param(kind == "download") : Param(GameLoaderData{.GameServerId = kind}));
    if (isPlain) found->ChangeProgress(0.42f);
  });
});

const Preview::Known page("page", [](const std::string& name) {
  std::vector<std::string> parts = Split(name, "/");
  FeatureEntries("pages");  // which bring names of their own
  auto id = parts.size() > 1 && parts[0] == "page" ? ParseEnum<PageId>(parts[1]) : std::nullopt;
  auto subPage = parts.size() > 2 ? ParseEnum<SubPageId>(parts[2]) : std::nullopt;
  return id && InMainScene([=] {
           auto* navigator = GetController<IPageNavigator>();
           OpenPage(*id);
           if (subPage) navigator->TryActivateSubPage(*subPage);
         });
});

const Preview::Known popup("popup", [](const std::string& name) {
  auto kind = name.starts_with("popup/") ? ParseEnum<PopupData>(name.substr(6)) : std::nullopt;
  return kind && InMainScene([kind] {
           if (kind == PopupData::ExitGame) NeedController<IPopupManager>()->ShowExitFromGamePopup({});
           else ShowPopup(*kind, "Attention", "ConnectionError", {"Retry"}, PopupButton{"Close"});
         });
});

}  // namespace
}  // namespace shell
