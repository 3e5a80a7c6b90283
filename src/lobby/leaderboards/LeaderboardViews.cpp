/*
 * Shows the manager's wins on the lobby tile and on the leaderboard page. The tile follows the
 * short answer and the page the full one; each draws what the manager already holds and redraws on
 * its events. A LeaderboardItem fills one row and remembers its page for a tap. The page also
 * builds a lobby tile for the top game, and keeps it for as long as that game stays the same.
 */
#include "lobby/leaderboards/LeaderboardViews.h"

#include "core/ControllersManager.h"
#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "core/time/ServerClock.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "lobby/grid/LobbyGamePanelController.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {
namespace {

const Component::Known<LeaderboardItem> item;
const Component::Known<LobbyLeaderboardPanel> panel;
const Component::Known<LeaderboardGamePage> page;

// Counts passed spans of 24 hours, not calendar days: a win of 23 hours ago is still today's, one
// of 3 days ago belongs to the week, and one of 7 days or more to the month. A win without a time
// counts as today's.
const char* WhenTerm(const std::optional<DateTime>& recorded) {
  double days = recorded ? (ServerNow() - *recorded).TotalSeconds() / 86400 : 0;
  return days < 1   ? "LeaderboardLobbyPanelToday"
         : days < 7 ? "LeaderboardLobbyPanelThisWeek"
                    : "LeaderboardLobbyPanelThisMonth";
}

}  // namespace

void LeaderboardItem::OnStart() {
  if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, &LeaderboardItem::Open);
}

void LeaderboardItem::Show(const LeaderboardsDto& win) {
  page = win.Page();
  if (itemIcon) itemIcon->SetPictureName(win.Picture());
  if (itemText) itemText->SetText(win.AmountText());
  if (itemName) itemName->SetText(win.Title());
  if (itemWhen) itemWhen->SetText(Upper(Term(WhenTerm(win.Recorded))));
}

// ---- the tile

void LobbyLeaderboardPanel::OnCreate() {
  LinkPanel::OnCreate();
  manager = GetController<LeaderboardsManager>();
  if (!manager) return;
  manager->ShortChanged.Subscribe(this, &LobbyLeaderboardPanel::UpdatePanel);
  manager->DisplayChanged.Subscribe(this, &LobbyLeaderboardPanel::UpdateDisplay);
}

void LobbyLeaderboardPanel::Initialize(const LobbyGamePanelData& data, int index) {
  LinkPanel::Initialize(data, index);
  // The request goes out first, and the calls below draw what is known by now; a later answer
  // comes back through ShortChanged.
  if (manager) manager->UpdateServerInfo();
  UpdatePanel();
  UpdateDisplay();
}

void LobbyLeaderboardPanel::UpdateDisplay() { Host()->SetActive(manager && manager->IsLeaderboardsDisplayed()); }

void LobbyLeaderboardPanel::UpdatePanel() {
  // Points into the manager's own record, which the next answer overwrites, so it must not outlive
  // this call.
  const auto* data = manager && manager->Short() ? &*manager->Short() : nullptr;
  for (size_t i = 0; i < PanelItems.size(); ++i) {
    if (!PanelItems[i]) continue;
    // Items beyond the list are hidden: with 3 wins and 5 items the last two go dark.
    bool has = data && i < data->TopEntries.size();
    PanelItems[i]->Host()->SetActive(has);
    if (has) PanelItems[i]->Show(data->TopEntries[i]);
  }
  if (!tickerVerticalSet) return;
  tickerVerticalSet->Host()->SetActive(data && !data->Ticker.empty());  // its plate says "lately"
  tickerVerticalSet->Run(data ? data->Ticker : std::vector<LeaderboardsDto>());
}

void LobbyLeaderboardPanel::PauseTickers(bool on) {
  if (tickerVerticalSet) tickerVerticalSet->Pause(on);
}

// ---- the page

void LeaderboardGamePage::OnStart() {
  manager = GetController<LeaderboardsManager>();
  if (!manager) return;
  // A hidden page skips the redraw, as Activate fills it from the manager when it opens.
  manager->FullChanged.Subscribe(this, [this] {
    if (isActive) Fill();
  });
  manager->FullFailed.Subscribe(this, &LeaderboardGamePage::OnFailed);
  // A retry takes the same way as opening the page: the loading note returns and the question is
  // asked again, unless an answer has arrived meanwhile.
  for (RecycledList* list : {itemWeek.Get(), itemMonth.Get()})
    if (list) list->WantsRetry.Subscribe(this, [this] { Activate({}); });
  if (goToGameButton) goToGameButton->Clicked.Subscribe(this, &LeaderboardGamePage::PlayDay);
}

void LeaderboardGamePage::Activate(const Param& param) {
  DefaultPage::Activate(param);
  if (!manager) return;
  if (manager->Full()) return Fill();
  for (RecycledList* list : {itemWeek.Get(), itemMonth.Get()})
    if (list) list->ShowNote(RecycledList::Note::Loading);
  manager->UpdateFull();
}

void LeaderboardGamePage::OnFailed() {
  // Only a list without rows shows the failure, so wins already on the screen stay there.
  for (RecycledList* list : {itemWeek.Get(), itemMonth.Get()})
    if (list && !list->Count()) list->ShowNote(RecycledList::Note::Failed);
}

// Needs an answer in the manager, since Full() is dereferenced unchecked here and in FillDay. Both
// callers keep to this: Activate tests for it, and FullChanged is raised after the record is
// stored.
void LeaderboardGamePage::Fill() {
  const FullResponse& data = *manager->Full();
  FillList(itemWeek, data.WeeklyTop);
  FillList(itemMonth, data.MonthlyTop);
  FillDay();
  if (!ticker) return;
  ticker->Host()->Parent()->SetActive(!data.Ticker.empty());  // its plate
  ticker->Run(data.Ticker);
}

void LeaderboardGamePage::FillList(RecycledList* list, const std::vector<LeaderboardsDto>& wins) {
  if (!list) return;
  // The wins are captured by copy because the list may fill rows later, as they are recycled, when
  // the manager's record may have been replaced.
  list->Show(wins.size(), [wins](Object& row, int index) {
    if (auto* one = row.Get<LeaderboardItem>()) one->Show(wins[index]);
  });
  list->ShowNote(wins.empty() ? RecycledList::Note::Empty : RecycledList::Note::None);
}

void LeaderboardGamePage::FillDay() {
  const auto& top = manager->Full()->TopGame;
  LeaderboardsDto named;
  // An otherwise unused win serves to turn the game's name into its page and title by the same
  // rules as in the lists.
  if (top) named.Game = top->Game;
  PageId page = named.Page();
  // Stores the new page and compares it with the former one in a single step; PlayDay opens
  // whatever is stored here.
  bool isSame = std::exchange(dayPage, page) == page;
  auto game = lobbyGameContainer && page != PageId::None ? lobbyGameContainer->Find(page) : nullptr;
  if (dayTile) dayTile->Parent()->SetActive(true);
  if (dayText) dayText->SetText(top ? WholeAmount(top->TotalWins) : "???");
  if (dayName) dayName->SetText(named.Title());
  // The written name stands in for the tile, so it shows only when the container has no game for
  // this page.
  if (dayName) dayName->Host()->Parent()->SetActive(!game);
  if (goToGameButton) goToGameButton->Host()->SetActive(page != PageId::None);
  if (dayTile) dayTile->SetActive(game != nullptr);
  if (!game || !dayTile) return;
  auto* grid = GetController<LobbyGamePanelController>();
  // The same game keeps its tile and only has its state refreshed; another game, or a missing
  // panel or grid, leads to a new build below.
  if (dayPanel && grid && isSame) return grid->Refresh(dayPanel);  // it may be open or closed by now
  for (Object* old : dayTile->Children()) old->Destroy();
  auto* tile = game->UiTemplate.Build<ILobbyPanel>(dayTile);
  dayPanel = tile;
  if (!tile) return;
  if (auto* panel = dynamic_cast<LobbyGamePanel*>(tile); panel && core::ShownLook(page) != page)
    panel->pageIdForLoad = core::ShownLook(page);
  tile->Initialize({.LobyContainer = lobbyGameContainer, .LobbyGame = game, .Holder = dayTile, .PanelPageId = page}, 0);
  // The lobby didn't build this tile, so its state is asked for here.
  if (grid) grid->Refresh(tile);
}

void LeaderboardGamePage::PlayDay() { OpenWonGame(dayPage); }

}  // namespace lobby
