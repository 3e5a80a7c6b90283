#include "play/GamesManager.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/base/Format.h"
#include "engine/base/Memory.h"
#include "engine/data/Localization.h"
#include "play/AutoSpinsController.h"
#include "play/BetGameProxy.h"
#include "play/WaitingRounds.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/page/GamePage.h"
#include "services/text/MoneyText.h"
#include "shell/pages/WordsBeforeLeaving.h"
#include "shell/toppanel/TopPanelController.h"

namespace play {
namespace {
const Component::Known<GamesManager> known;
}

bool GamesManager::IsGameBusy() const { return currentGame && currentGame->IsBusy(); }

// A round that can't go on doesn't count: it waits at the casino, so the player loses nothing by leaving.
// Nor does an opponent's spin that the reels show: the battle asks for itself.
bool GamesManager::IsUnderway() const {
  if (!currentGame || WaitingRounds::IsUnfinished(currentGame->Name())) return false;
  auto* turbo = FindController<ITurboGameManager>();
  return (currentGame->IsBusy() && !currentGame->IsOpponents()) || (turbo && turbo->HasUnseenText());
}

bool GamesManager::IsRoundUntold() const {
  auto* totals = GetController<AutoSpinsController>();
  return IsUnderway() || (currentGame && totals && !totals->MayGoOn());
}

// The player isn't asked before a page that lies on top of the game, as the game stays open; nor during a replay, in
// which he plays no round.
std::optional<LeaveQuestion> GamesManager::AsksBefore(const Destination& where) const {
  auto* turbo = FindController<ITurboGameManager>();
  if (!IsUnderway() || where.subPage != SubPageId{} || where.isOnTop || (turbo && turbo->IsReplay())) return {};
  const int waiting = BetGameProxy::FreeSpinsWaiting(currentGame->Name());
  if (waiting && !currentGame->IsPaidRound())
    return LeaveQuestion{WithAutomaticSpins(Format(Term("BackButtonFreeSpins"), waiting))};
  return LeaveQuestion{WithAutomaticSpins(IsDemo() ? "" : Term("BackButtonRound"))};  // a guest's round is forgotten
}

BetView* GamesManager::Panel() const {
  auto* page = currentGame ? currentGame->GetInParents<GamePage>() : nullptr;
  return page ? page->Play().Panel() : nullptr;
}

std::string GamesManager::WithAutomaticSpins(const std::string& text) const {
  BetView* panel = Panel();
  if (!panel || !panel->HasAutomaticSpins()) return text;
  return text + (text.empty() ? "" : "\n") + Format(Term("BackButtonAutoSpins"), panel->Automatic().Left());
}

void GamesManager::TellRoundOver(const Decimal& won) const {
  if (IsDemo() || IsUnderway()) return;
  shell::TellEndBeforeLeaving(WithAutomaticSpins(won > 0 ? Format(Term("BackButtonRoundWon"), services::MoneyText(won))
                                                         : Term("BackButtonRoundOver")));
}

void GamesManager::EndAutoPlay(AutomaticSpins::Reason why) {
  BetView* panel = Panel();
  if (panel && panel->HasAutomaticSpins()) panel->StopAutomaticSpins(why);
}

void GamesManager::SetCurrentGame(BetGame* game) {
  if (currentGame) currentGame->BusyChanged.Unsubscribe(this, &GamesManager::OnBusyChanged);
  if (game) game->BusyChanged.Subscribe(this, &GamesManager::OnBusyChanged);
  else OnBusyChanged(false);
  currentGame = game;
  CurrentGameSet.Raise(game);
}

void GamesManager::OnBusyChanged(bool busy) {
  if (auto* panel = GetController<shell::TopPanelController>()) panel->SetButtonsBusy(busy);
}

void GamesManager::UpdateStack(GamePage* page) {
  std::erase_if(gamesStack, [](const auto& one) { return !one; });
  for (int i = static_cast<int>(gamesStack.size()) - allowedGamesAmount; i >= 0; --i) {
    GamePage* other = gamesStack[i];
    if ((other == page && !page->HasPortraitMode()) || !other->TryDispose()) continue;
    gamesStack.erase(gamesStack.begin() + i);
    WantMemoryBack();
  }
  RemoveGameFromStack(page);
  gamesStack.push_back(page);
}

void GamesManager::RemoveGameFromStack(GamePage* page) {
  std::erase_if(gamesStack, [&](const auto& one) { return !one || one->Name() == page->Name(); });
}

void GamesManager::RemoveAllGamesFromStack() {
  auto all = gamesStack;
  for (auto one = all.rbegin(); one != all.rend(); ++one) {
    if (!*one) continue;
    if ((*one)->IsShown()) CoRemoveWhenHidden(*one);
    else Remove(*one);
  }
}

Routine GamesManager::CoRemoveWhenHidden(Ref<GamePage> page) {
  co_await Until([page] { return !page || !page->IsShown(); });
  if (page) Remove(page);
}

void GamesManager::Remove(GamePage* page) {
  if (!page->TryDispose()) return;
  std::erase(gamesStack, page);
  WantMemoryBack();
}

}  // namespace play
