/*
 * Declares the list of best wins, its row, and the record that both work on. The row knows only
 * that it was clicked; the list adds which win it was.
 */
#pragma once
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "features/account/profile/ProfilePage.h"

namespace features::account {

// One win as the casino sends it. `GameTs` stays text until a row shows it, and `GameType` leads
// to the title, the picture and the question whether a replay is possible.
struct TurboGameTopWinData {
  std::string GameId = field("gameId"), GameTs = field("gameTs"), GameType = field("gameType"),
              AdditionalInput = field("additionalInput");
  Decimal WinAmount = field("winAmount");
  Decimal Multiply = field("multiply");
};

// The player's best wins, the largest first. Who can play them again listens to `ReplayClicked`.
class ProfileTopWinView : public Manager {
 public:
  // The reference leads to a copy held by the row's handler, and rows are destroyed at each
  // update: a listener that needs the win later must copy it.
  Event<const TurboGameTopWinData&> ReplayClicked;

  void OnCreate() override;

 private:
  void OnPartButtonClick(int index);
  void UpdatePage(std::vector<TurboGameTopWinData> wins);
  // An empty term hides the message.
  void Say(std::string_view term);

  Ref<ProfilePage> profilePage = field("profilePage");
  Ref<Text> emptyPage = field("emptyPage");
  Ref<Object> loading = field("loading"), list = field("list");
  Template itemTemplate = field("itemTemplate");
  // The rows built last, kept so that `UpdatePage` can destroy them.
  std::vector<Ref<Object>> items;
  Question question{this};
};

// One of them.
class TopWinItem : public Component {
 public:
  void Set(const TurboGameTopWinData& win, bool canReplay);
  Event<> Clicked;

  void OnCreate() override {
    replay->Clicked.Subscribe(this, [this] { Clicked.Raise(); });
  }

 private:
  Ref<Image> icon = field("icon");
  Ref<Text> game = field("game"), date = field("date"), amount = field("amount"), times = field("times");
  Ref<Button> replay = field("replay");
};

}  // namespace features::account
