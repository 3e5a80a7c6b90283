#pragma once
#include <functional>

#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/ScrollRectFaster.h"

namespace lobby {

class ILobbyCenterOnItem;
class LobbyGamePanelController;

// Divides the lobby into pages as wide as the view: tells which one the player is on, and leads to others.
class LobbyScrollController : public Manager {
 public:
  int CurrentPage() const { return page; }
  void GoToPage(int index);
  void SetScrollPosition(Object* target, std::function<void()> callback = {});  // a tile into the middle

  Event<Vec2> Scrolled;
  Event<int> PageChanged;

  void OnCreate() override;
  void OnStart() override { FindFirstPage(); }

 private:
  Routine FindFirstPage();
  void OnScrolled(Vec2 place);
  void SetPage(int index);
  float ContentLeft() const;
  float ViewWidth() const;
  int CountPages() const;

  Ref<LobbyGamePanelController> grid = field("grid");
  Ref<ScrollRectFaster> scroll = field("scroll");
  Ref<ILobbyCenterOnItem> centring = field("centring");
  int page = 0;
  float prevContentLeft = 0;
  Tween pageTween;
};

// How the list moves on this kind of machine: with a mouse it stops at its ends.
class LobbyScrollSensitivity : public Component {
 public:
  void OnStart() override;

 private:
  Ref<ScrollRectFaster> scroll = field("scroll");
  bool isWebGl = field("isWebGl"), isWin = field("isWin");
  float scrollFactor = field("scrollFactor", 1.8f), scrollFactorWebGl = field("scrollFactorWebGl", 1.6f);
};

}  // namespace lobby
