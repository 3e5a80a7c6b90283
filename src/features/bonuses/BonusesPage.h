#pragma once
#include <map>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "features/bonuses/BonusesController.h"
#include "shell/lists/RecycledList.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/Tabs.h"

namespace features::bonuses {

// A bonus that can be taken, or that waits for its deposit already.
class BonusCard : public Component {
 public:
  void OnCreate() override;
  void Show(const BonusInfo& bonus);

 private:
  void OnGet();
  void OnCancel();
  void OnDetails();
  Ref<Text> percent = field("percent"), name = field("name"), kind = field("kind"), least = field("least"),
            terms = field("terms");
  Ref<Button> get = field("get"), cancel = field("cancel"), details = field("details");
  Ref<Object> activated = field("activated");
  BonusInfo bonus = Default<BonusInfo>();
};

// A bonus of the player. A tap unfolds how much of it is played, or how it ended. Data: "name", "status", "date",
// "credited", "dot", "arrow"; "more" (what unfolds) and its "info", "most", "bar", "percent",
// "conditions", "cancel", "deposit".
class BonusHistoryItem : public Component {
 public:
  void OnCreate() override;
  void Show(const BonusHistoryInfo& account, float unfolded, float moreHeight);  // unfolded: 0 to 1
  static float MoreHeight(const BonusHistoryInfo& account, float width);         // width: of its conditions

 private:
  void OnClick();
  void OnCancel();
  void OnDeposit();
  Ref<Text> name = field("name"), status = field("status"), date = field("date"), credited = field("credited"),
            info = field("info"), most = field("most"), percent = field("percent"), conditions = field("conditions");
  Ref<Slider> bar = field("bar");
  Ref<Image> dot = field("dot");
  Ref<Button> cancel = field("cancel"), deposit = field("deposit");
  Ref<Object> more = field("more"), arrow = field("arrow");
  BonusHistoryInfo account = Default<BonusHistoryInfo>();
};

// The bonuses to take, the player's own, and the rules. It opens at his own when there is nothing to take. Data:
// "list", "history" (RecycledLists), "besideConditions" (how much wider than a bonus's conditions "history" is), and
// others.
class BonusesPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Unfold(int accountId);  // or folds it again
  void OpenTerms();
  void OpenRules();
  void OpenSupport();

 private:
  void Show();
  void ShowHistory();
  void OnSubPageChanged(ISubPage* subPage);
  std::vector<Ref<DefaultTabSubPage>> tabs = field("tabs");
  Ref<RecycledList> list = field("list"), history = field("history");
  float besideConditions = field("besideConditions");
  Ref<Text> balance = field("balance");
  Ref<Object> terms = field("terms");  // the button, where an address is known
  Ref<LoadingContent> loadingContent = field("loadingContent");
  bool hasChosenTab = false;      // since the page opened
  std::map<int, float> unfolded;  // how far, by account
};

}  // namespace features::bonuses
