#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/base/Text.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Preview.h"
#include "engine/ui/ScrollView.h"
#include "features/developer/DebugPanel.h"
#include "features/developer/GameDebugOptions.h"
#include "features/developer/reskin/ReskinLoader.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

// The tools for ./look, against a casino (MARQUELL_SERVER): "developer/Brellow" opens the panel over a game (any other
// page too), "developer/Brellow/reskins" its end with the loader switched on, "developer/Brellow/Reskin1" the game in
// that look, "developer/Korvathel/Display mode/line-win" presses those buttons.
namespace features::developer {
namespace {

struct DeveloperShow : Component {
  std::string game;
  std::vector<std::string> wanted;

  Routine CoShow() {
    shell::OpenPage(ParseEnum<core::PageId>(game).value_or(GameOf("brellow").page));
    double end = Time().real + 8;  // other pages never are
    co_await Until([end] { return OpenGame() || Time().real > end; });
    co_await Seconds(2);
    auto* panel = GetController<DebugPanel>();
    std::string state = wanted.empty() ? "" : wanted.front();
    Preferences::Shared().Set("Reskins", Lower(state).starts_with("reskin") ? 1 : 0);
    if (state.starts_with("Reskin")) panel->Need<ReskinLoader>()->Load(state);
    else panel->Open();
    co_await Seconds(0.2);
    for (const std::string& label : wanted) {
      for (auto* row : panel->GetAllBelow<DebugRow>())
        if (auto* button = row->GetBelow<Button>(); button && row->NeedBelow<Text>()->GetText() == label)
          button->Click();
      co_await NextFrame();
    }
    if (state == "reskins") panel->NeedBelow<ScrollView>()->SetVerticalPosition(0);
  }
};

const Preview::Known place("developer", [](const std::string& name) {
  auto way = Split(name, "/");
  return way[0] == "developer" && way.size() > 1 && shell::InMainScene([way] {
           auto* show = Object::New("DeveloperShow", nullptr)->Add<DeveloperShow>();
           show->game = way[1];
           show->wanted.assign(way.begin() + 2, way.end());
           show->CoShow();
         });
});

}  // namespace
}  // namespace features::developer
