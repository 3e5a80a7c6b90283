#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "features/bonuses/BonusesController.h"
#include "shell/lists/RecycledList.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/Tabs.h"
#include "shell/waiting/Awaited.h"

namespace features::bonuses {

// A bonus that can be taken, or that waits for its deposit already. Data: "percent", "name", "kind", "least", "get",
// "cancel", "details", "activated".
class BonusCard : public Component {
 public:
  void OnCreate() override;
  void Show(const BonusInfo& bonus);

 private:
  void OnGet();
  void OnCancel();
  void OnDetails();
  Ref<Text> percent = field("percent"), name = field("name"), kind = field("kind"), least = field("least");
  Ref<Button> get = field("get"), cancel = field("cancel"), details = field("details");
  Ref<Object> activated = field("activated");
  BonusInfo bonus;
};

// A bonus of the player: how much of it is played, or how it ended. Data: "name", "status", "date", "credited", "info",
// "bar", "percent", "cancel", "dot".
class BonusHistoryItem : public Component {
 public:
  void OnCreate() override;
  void Show(const BonusHistoryInfo& account);

 private:
  void OnCancel();
  Ref<Text> name = field("name"), status = field("status"), date = field("date"), credited = field("credited"),
            info = field("info"), percent = field("percent");
  Ref<Slider> bar = field("bar");
  Ref<Image> dot = field("dot");
  Ref<Button> cancel = field("cancel");
  int id = 0;
};

// The bonuses to take, the player's own, and the rules. It opens at his own when there is nothing to take. Data:
// "tabs", "list", "history" (RecycledLists), "balance", "awaited".
class BonusesPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void OpenTerms();
  void OpenSupport();

 private:
  void Show();
  void OnSubPageChanged(ISubPage* subPage);
  std::vector<Ref<DefaultTabSubPage>> tabs = field("tabs");
  Ref<RecycledList> list = field("list"), history = field("history");
  Ref<Text> balance = field("balance");
  Ref<Awaited> awaited = field("awaited");
  bool hasChosenTab = false;  // since the page opened
};

}  // namespace features::bonuses
