#pragma once
#include <string>

#include "core/names/PageId.h"
#include "shell/buttons/BackButtons.h"

namespace play {

// Leaves the game.
class GameBackButton : public ClickComponent {
 protected:
  void OnClick() override;
  virtual void Leave();
  PageId pageId = field("pageId", PageId::GameSelector);
};

// Opens the present page anew, with its choice of games.
class ShowGameSelectPopupButton : public GameBackButton {
 protected:
  void Leave() override;

 private:
  std::string mainTheme = field("mainTheme", "Quorvel_lobby");
};

}  // namespace play
