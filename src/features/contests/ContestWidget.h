#pragma once
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "core/names/PageId.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "features/contests/ContestRows.h"
#include "play/GamesManager.h"
#include "play/hud/WidgetInSlotController.h"
#include "shell/pages/IPageNavigator.h"

namespace features::contests {

// A row of the standings in a game. "who": what stands between the place and the score, a face and "words"; "bar": how
// near he comes to the one above; none for the first.
class WidgetStat : public Component {
 public:
  void Set(long long place, const WidgetScoreboard& entry, bool hasPrize, std::optional<float> ofTheOneAbove);
  void SetNarrow(bool on);  // while it stands alone beside the reels: there is no room for the face

 private:
  Ref<BagetsContainer> baget = field("baget");
  Ref<ViewPersonal> face = field("face");
  Ref<Text> name = field("name"), score = field("score");
  Ref<Object> mine = field("mine"), who = field("who"), words = field("words");
  Ref<Image> bar = field("bar");
};

// Where the player stands in his contest, while he plays: the first row, or all of them.
class WidgetContestInSlot : public Component {
 public:
  void OnCreate() override;
  void SetData(const WidgetData& data);
  void SetCollapse(bool collapsed);
  bool HasRows() const { return rows > 0; }

 private:
  void OnClickButton();
  void ShowRows();
  std::vector<Ref<WidgetStat>> widgetStats = field("widgetStats");
  Ref<Button> buttonMove = field("buttonMove");
  Ref<Object> arrow = field("arrow");
  size_t rows = 0;
};

// Brings the widget to the game that is played, while the player takes part in a contest; each finished round asks
// anew. Data: "widget" (a template); "widgetAtLeft" for "gamesAtLeft".
class ContestWidgetController : public Manager {
 public:
  void OnStart() override;
  void SetActive(bool active);  // false: it waits out of sight

 private:
  void OnGame(BetGame* game);
  void OnSubPage(ISubPage* subPage);
  void OnPlaySent();
  void OnFinishAnswered(const FinishGameResponse&) { Ask(); }
  void OnBalance();
  void Ask();
  void Show();

  Template widgetTemplate = field("widget"), templateAtLeft = field("widgetAtLeft");
  std::vector<PageId> gamesAtLeft = field("gamesAtLeft");
  Ref<WidgetContestInSlot> widget;
  Ref<BetGame> cachedGame;
  bool isAllowed = true, isOnGame = true;
  Question question{this};
};

}  // namespace features::contests
