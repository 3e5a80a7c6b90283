#include "shell/session/AnalyticChecker.h"

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/SubPageId.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/device/AppLifecycle.h"
#include "engine/files/Preferences.h"
#include "shell/menu/LeftPanelController.h"

namespace shell {
namespace {

const Component::Known<AnalyticChecker> known;

}  // namespace

void AnalyticChecker::OnStart() {
  AppLifecycle::Shared().Paused.Subscribe(this, &AnalyticChecker::OnApplicationPause);
  AppLifecycle::Shared().Quit.Subscribe(this, &AnalyticChecker::OnApplicationQuit);
  if (auto* pages = GetController<IPageNavigator>())
    pages->SubPageChanged.Subscribe(this, &AnalyticChecker::OnSubPageChanged);
  if (auto* menu = GetController<LeftPanelController>())
    menu->Click.Subscribe(this, [](LeftPanelButtonType button) {
      Analytic::Send({"mq_left_panel_button_click", {{{"target", button}}}});
    });
  CheckRetention();
}

// Told once, of somebody who comes back a day after his first start, and within 15.
void AnalyticChecker::CheckRetention() {
  constexpr const char *first = "FirstLaunch_DateTime", *isChecked = "IsRetentionCheckedStatus",
                       *form = "dd/MM/yyyy HH:mm:ss";
  Preferences& kept = Preferences::Shared();
  if (kept.GetInt(isChecked) != 0) return;
  DateTime now = DateTime::UtcNow();
  auto since = DateTime::Parse(kept.GetText(first), form);
  if (!since) kept.Set(first, now.Text(form));
  TimeSpan away = since ? now - *since : TimeSpan{};
  if (away >= TimeSpan::Days(1)) kept.Set(isChecked, 1);
  if (away >= TimeSpan::Days(1) && away <= TimeSpan::Days(15)) Analytic::Send({"mq_retention"});
  kept.Save();
}

void AnalyticChecker::OnApplicationPause(bool pause) {
  Analytic::Send({pause ? "mq_background_exit" : "mq_background_comeback"});
}

void AnalyticChecker::OnApplicationQuit() { Analytic::Send({"mq_close_app"}); }

void AnalyticChecker::OnSubPageChanged(ISubPage* subPage) {
  if (!subPage || subPage->SubPage() != SubPageId::Rules) return;
  PageId page = NeedController<IPageNavigator>()->VisiblePageId();
  if (GameOf(page)) return Analytic::Send({"mq_game_rules_open_" + PageNameMapping::GetPageName(page)});
  auto* component = dynamic_cast<Component*>(subPage);
  Analytic::Send({"mq_common_rules_open_" + Lower(component ? component->Host()->Name() : NameOf(subPage->SubPage()))});
}

}  // namespace shell
