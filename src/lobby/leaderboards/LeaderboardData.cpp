/*
 * Reads single wins out of the casino's JSON, words them for the views and decides what a tap on a
 * won game opens. An amount that can't be read becomes zero and a time that can't be read stays
 * empty, so the rest of the win survives. Both views hand their taps to OpenWonGame, which weighs
 * locks and trial bets.
 */
#include "lobby/leaderboards/LeaderboardData.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "lobby/interfaces/LobbyInterfaces.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/lobby/IVipManager.h"
#include "models/lobby/TrialSpins.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {

Decimal ReadAmount(const Json& amount) { return Decimal::Parse(amount.Text()).value_or(Decimal()); }

// Cuts instead of rounding: 99.99 becomes 99 and not 100.
std::string WholeAmount(const Decimal& amount) { return services::AmountText(amount.Rounded(0, Rounding::Truncate)); }

std::optional<DateTime> LeaderboardsDto::ReadRecorded(const Json& recorded) {
  // A whole number is taken as Unix milliseconds; other text must be an ISO date.
  if (auto milliseconds = ParseWhole(recorded.Text())) return DateTime::FromUnixMs(*milliseconds);
  auto date = DateTime::ParseIso(recorded.Text());
  return date ? std::optional(date->ToUtc()) : std::nullopt;
}

std::string LeaderboardsDto::AmountText() const { return WholeAmount(Amount); }

std::string LeaderboardsDto::Title() const {
  std::string title = core::TitleOf(GameOf(Page()));
  return title.empty() ? Term("LeaderboardDefaultGameName") : title;
}

std::string LeaderboardsDto::Picture() const {
  std::string own = core::PictureOf(core::GameOf(Game), "tile_single");
  return own.empty() ? "icons/trophy" : own;
}

void OpenWonGame(PageId page) {
  if (page == PageId::None) return;
  PageId shown = core::ShownLook(page);
  auto* info = GetModel<LobbyModel>()->GetGameLobbyGameInfo(GameOf(page).number);
  auto* vip = FindController<IVipManager>();
  // Either lock is enough. A game the model doesn't know can still be locked by VIP status, and
  // then the tap does nothing.
  bool isLocked = (info && info->Locked) || (vip && vip->IsPageLockedForVipStatus(page));
  if (!isLocked) return shell::OpenPage(page, shown);
  if (!info || !info->TrialBetsDelta) return;
  if (IsDemo()) return shell::OpenPage(PageId::Login, {}, true);
  // A trial opens the game in spite of its lock; without one the player learns how to get the
  // status.
  if (HasTrial(*info)) shell::OpenPage(page, shown);
  else shell::OpenPage(PageId::VipPrivilege, SubPageId::VipGetStatusInfo);
}

}  // namespace lobby
