#include "features/battles/BetViewBattle.h"

#include <algorithm>

#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"
#include "features/battles/BattleController.h"
#include "play/BetGame.h"
#include "play/interfaces/ITurboGameManager.h"

namespace features::battles {
namespace {
const Component::Known<BetViewBattle> known;
constexpr float colorTime = 0.25f;
constexpr double fewSeconds = 10;
}  // namespace

void BetViewBattle::OnCreate() {
  BetView::OnCreate();
  battleController = GetController<BattleController>();
  battleAutoSpins->AutoSpinChanged.Subscribe(this, &BetViewBattle::OnAutoSpinChanged);
  emoji->EmojiClicked.Subscribe(this, &BetViewBattle::OnClickEmoji);
  SetActive(opponentStep, false);
}

void BetViewBattle::Init(Decimal defaultBet, const std::vector<play::Bet>& bets, bool) {
  Decimal wanted = battleController && battleController->Battle() ? battleController->Battle()->Bet : defaultBet;
  play::Bet own = Default<play::Bet>();
  for (const play::Bet& one : bets)
    if (one.amount == wanted) own = one;
  own.amount = wanted;
  BetView::Init(wanted, {own}, true);
  counters.clear();
  auto* game = GetInParents<play::BetGame>();
  if (!game) return;
  for (auto* one : game->GetAllBelow<play::SlotGameSpinCounter>(Inactive::Include)) {
    Object *title = one->Host()->Child("Title"), *number = one->Host()->Child("Number");
    if (title && number) counters.push_back({one, title->Get<Text>(), number->Get<Text>()});
  }
}

void BetViewBattle::OnFrame() {
  auto shown = std::ranges::find_if(counters, [](const Counter& one) { return one.own && one.own->IsActive(); });
  more->SetActive(shown != counters.end());
  if (shown == counters.end()) return;
  moreTitle->SetText(shown->title->GetText());
  moreSpins->SetText(shown->number->GetText());
}

// ---- whose turn it is

// Plays of the turbo mode's text are no steps of a battle: a game that opens offers them anew.
void BetViewBattle::LetPlay(bool isValid) {
  if (auto* turbo = FindController<play::ITurboGameManager>()) turbo->SetLockedState(true);
  isPlayable = isValid;
  BetView::LetPlay(isValid && battleController && battleController->CanPlay() && !IsAutoSpin());
}

void BetViewBattle::LetStop(bool isValid) {
  if (!isValid || !isOpponentStep) BetView::LetStop(isValid);
}

void BetViewBattle::ValidateOpponentStep(bool isOpponents) {
  if (std::exchange(isOpponentStep, isOpponents) != isOpponents)
    ColorTo(plate, isOpponents ? opponentColor : ownColor, colorTime);
  if (isOpponents) LetStop(false);
  titleResult->SetTerm(isOpponents ? "Battles_Feature_47" : "Battles_Feature_76");
  SetActive(opponentStep, isOpponents);
  LetPlay(isPlayable);
}

std::string BetViewBattle::WhoseWin() const { return isOpponentStep ? Term("Battles_Feature_47") : ""; }

void BetViewBattle::ShowStepTime(double seconds, int of, bool isMine) {
  const bool isEnding = seconds > 0 && seconds <= fewSeconds;
  const float part = static_cast<float>(seconds / std::max(1, of));
  for (const auto& player : players)
    player->ShowTime((player->Type() == TypeBattlePanel::MyPanel) == isMine ? part : 0, isEnding);
}

void BetViewBattle::SetSpins(int left, int max) {
  spinAmountText->SetText(std::to_string(left));
  battleAutoSpins->UpdateSlider(left, max);
}

void BetViewBattle::OnAutoSpinChanged(bool on) {
  LetPlay(isPlayable);
  if (battleController) battleController->OnAutoSpinChanged(on);
}

// ---- the two players

void BetViewBattle::SetPanels(const BattleLoadData& battle) {
  auto config = BattleRemoteConfigData::Current();
  battleAutoSpins->Host()->SetActive(config.UseAutoSpins);
  emoji->Offer(config.EmojiEnabled);
  for (const auto& player : players)
    player->SetPanel(player->Type() == TypeBattlePanel::MyPanel ? battle.Mine() : battle.Opponent());
  ShowLeader();
}

// A spin that won nothing flies nowhere.
void BetViewBattle::SetPanelScore(TypeBattlePanel type, long long cumScore, long long score) {
  auto player = std::ranges::find(players, type, [](const auto& one) { return one->Type(); });
  if (player == players.end()) return;
  auto land = [this, panel = *player, cumScore] {
    if (panel && panel->Score() != cumScore) panel->SetScore(cumScore);
    ShowLeader();
  };
  if (score == 0) return land();
  battleScoreFlyer->ShowAnimation(score, (*player)->Star(), land);
}

void BetViewBattle::ShowLeader() {
  long long best = 1;
  for (const auto& player : players) best = std::max(best, player->Score());
  for (const auto& player : players) player->ShowLead(player->Score() == best);
}

void BetViewBattle::OnClickEmoji(EmojiType type) {
  if (battleController) battleController->SendEmoji(type);
}

}  // namespace features::battles
