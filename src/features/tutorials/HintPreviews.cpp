#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Preview.h"
#include "features/tutorials/TutorialRecords.h"
#include "services/popups/PopupManager.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::tutorials {
namespace {

void ShowHint(const TutorialStaticData& hint) {
  if (auto* popups = GetController<PopupManager>()) popups->Show(std::string_view("Tutorial"))->UpdateData(hint);
}

// ./look hint/ui02: one of the hints, as `Tutorials.json` lists them; those of games with a casino.
const Preview::Known place("hint", [](const std::string& name) {
  return name.starts_with("hint/") && InMainScene([id = name.substr(5)] {
           auto all = LoadAsset<TutorialsContainer>("features/tutorials/Tutorials");
           auto hint = std::ranges::find(all->tutorials, id, &TutorialStaticData::Id);
           if (hint == all->tutorials.end()) return MQLogger::LogError("there is no hint " + id);
           bool isInGame = hint->GameLocation.PageIdIsSlot;
           if (isInGame) OpenPage(GameOf("brellow").page);
           CallLater(&World::Current(), isInGame ? 4.0f : 0.1f, [hint = *hint] { ShowHint(hint); });
         });
});

}  // namespace
}  // namespace features::tutorials
