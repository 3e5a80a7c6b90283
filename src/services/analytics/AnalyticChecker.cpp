/*
 * Turns app notices and two calls from elsewhere into analytics events. It only names the events
 * and hands them to Analytic::Send; it keeps no state of its own.
 */
#include "services/analytics/AnalyticChecker.h"

#include "api/GameRequestsSubDomains.h"
#include "core/GameNameMapping.h"
#include "engine/base/Text.h"
#include "engine/device/AppNotices.h"

namespace services {
namespace {

const Component::Known<AnalyticChecker> known("AnalyticChecker");

}  // namespace

void AnalyticChecker::OnStart() {
  AppNotices::Shared().Paused.Subscribe(this, &AnalyticChecker::OnApplicationPause);
  AppNotices::Shared().Quit.Subscribe(this, &AnalyticChecker::OnApplicationQuit);
}

void AnalyticChecker::OnApplicationPause(bool pause) {
  Analytic::Send({pause ? "mq_background_exit" : "mq_background_comeback"});
}

void AnalyticChecker::OnApplicationQuit() { Analytic::Send({"mq_close_app"}); }

void AnalyticChecker::LeftPanelClicked(AnalyticValue button) {
  Analytic::Send({"mq_left_panel_button_click", {{{"target", std::move(button)}}}});
}

void AnalyticChecker::RulesOpened(PageId page, const std::string& subPage) {
  // A page of None is taken as no game without asking the mapping.
  GameName game = page == PageId::None ? GameName::Undefined : GameNameMapping::GetGameNameByIdPageId(page);
  std::string serverId = GameRequestsSubDomains::GetGameServerId(game);
  // This id means that no game was found. The event is then named after the sub-page in lower
  // case, so "Help" gives "mq_common_rules_open_help".
  bool isGame = serverId != "undefined_game_id";
  Analytic::Send({isGame ? "mq_game_rules_open_" + serverId : "mq_common_rules_open_" + Lower(subPage)});
}

}  // namespace services
