#include "features/tutorials/GameMoodBehaviour.h"

#include <numeric>

#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/IPlayer.h"
#include "core/events/ActionButtonEvent.h"
#include "core/events/NoScrollEvent.h"
#include "core/events/ProgressFloatEvent.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "lobby/filter/FavoritesButtonController.h"
#include "models/AllMoney.h"
#include "play/GamesManager.h"
#include "services/analytics/GameLocationEventData.h"
#include "services/popups/IPopupManager.h"
#include "shell/pages/PageNavigator.h"

namespace features::tutorials {
namespace {

const Component::Known<GameMoodBehaviour> known;
constexpr int enoughScrolls = 5;
constexpr size_t remembered = 30;

void Tell(double value, ProgressTypeEvent type) { EventBusController::Publish(ProgressFloatEvent(value, type)); }

void Remember(std::vector<double>& values, double value) {
  values.push_back(value);
  if (values.size() > remembered) values.erase(values.begin());
}
double Sum(const std::vector<double>& values) { return std::accumulate(values.begin(), values.end(), 0.0); }

bool IsSlot(PageId page) {
  auto slots = Default<GameLocationEventData>();
  slots.PageIdIsSlot = true;
  return slots == GameLocationEventData(page, SubPageId::None);
}

}  // namespace

void GameMoodBehaviour::OnStart() {
  if (auto* manager = GetController<GamesManager>())
    manager->CurrentGameSet.Subscribe(this, &GameMoodBehaviour::OnGameSet);
  auto* navigator = GetController<shell::PageNavigator>();
  if (!navigator) return;
  navigator->PageChanged.Subscribe(this, &GameMoodBehaviour::OnPageChanged);
  if (IPage* page = navigator->GetPage(navigator->CurrentPageId())) OnPageChanged(page);  // it was there before
}

std::vector<Button*> GameMoodBehaviour::BetButtons() const {
  std::vector<Button*> all;
  for (const char* path : {"HUD/Plate/Minus", "HUD/Plate/Plus"})
    if (const Object* one = game->Host()->Child(path)) all.push_back(one->Get<Button>());
  return all;
}

void GameMoodBehaviour::OnGameSet(BetGame* fresh) {
  if (game) {
    for (Button* one : BetButtons()) one->Clicked.Drop(this);
    game->PlaySent.Drop(this);
    game->WinChanged.Drop(this);
    game->RoundShown.Drop(this);
    game->GameReset.Drop(this);
  }
  game = fresh;
  if (!game) return;
  auto* navigator = GetController<IPageNavigator>();
  isSlot = !navigator || IsSlot(navigator->CurrentPageId());
  hasPlayed = false;
  wins = losses = games = 0;
  bets.clear();
  scores.clear();
  idleUntil = Time().real + thresholdTime;
  for (Button* one : BetButtons())
    one->Clicked.Subscribe(
        this, [] { EventBusController::Publish(ActionButtonEvent{TutorialEventActionButtonType::ChangeBet}); });
  game->PlaySent.Subscribe(this, &GameMoodBehaviour::OnPlaySent);
  game->WinChanged.Subscribe(this, &GameMoodBehaviour::OnWinChanged);
  game->RoundShown.Subscribe(this, &GameMoodBehaviour::OnRoundShown);
  game->GameReset.Subscribe(this, &GameMoodBehaviour::Send);
}

void GameMoodBehaviour::OnPlaySent() {
  hasPlayed = true;
  ++games;
}

void GameMoodBehaviour::OnWinChanged(Decimal win, float, bool) {
  Remember(scores, win.ToDouble());
  if (win <= 0) return;
  ++wins;
  losses = 0;
  if (isSlot) Send();
}

void GameMoodBehaviour::OnRoundShown(const BetGame::Finished& end) {
  Remember(bets, end.bet.ToDouble());
  if (end.winAmount > 0) return;
  ++losses;
  if (isSlot) Send();
}

void GameMoodBehaviour::Send() {
  Tell(wins, isSlot ? ProgressTypeEvent::WinCountSlot : ProgressTypeEvent::WinCountGame);
  Tell(losses, ProgressTypeEvent::LoseCountSlot);
  double staked = Sum(bets);
  if (games >= static_cast<int>(remembered) && staked > 0)
    Tell((staked - Sum(scores)) / staked * 100, ProgressTypeEvent::BetCount30LosePercents);
}

void GameMoodBehaviour::OnPageChanged(IPage* page) {
  if (list) list->Changed.Unsubscribe(this, &GameMoodBehaviour::OnScrolled);
  auto* shown = dynamic_cast<Component*>(page);
  list = shown && page->PageIdentifier() == PageId::GameSelector ? shown->GetBelow<ScrollView>() : nullptr;
  if (list) list->Changed.Subscribe(this, &GameMoodBehaviour::OnScrolled);
  stillUntil = Time().real + thresholdTime;
}

void GameMoodBehaviour::OnFrame() {
  double now = Time().real;
  // Who reads a hint, or another popup, isn't idle; nor is who has no money to play with.
  auto* popups = GetController<services::IPopupManager>();
  const bool isBroke = !IsDemo() && AllMoney() <= 0;
  if (isBroke || (popups && popups->CurrentPopup())) idleUntil = now + thresholdTime;
  if (game && !hasPlayed && now >= idleUntil) {
    hasPlayed = true;  // said once a game
    Tell(thresholdTime + now - idleUntil, isSlot ? ProgressTypeEvent::IdleSlot : ProgressTypeEvent::IdleGame);
  }
  if (list && IsLookingForGame()) stillUntil = now + thresholdTime;
  if (list && scrolls <= enoughScrolls && now >= stillUntil) {
    stillUntil = now + thresholdTime;
    EventBusController::Publish(NoScrollEvent{});
  }
}

}  // namespace features::tutorials
