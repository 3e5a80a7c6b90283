#include "games/travessin/Travessin.h"

#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "games/travessin/Toys.h"
#include "play/page/FreeSpinsLeft.h"
#include "play/panel/BetView.h"
#include "services/text/NumberFormatHelper.h"

namespace games::travessin {
namespace {

const Component::Known<TravessinRules> rules;
const Component::Known<TravessinSlotView> view;
const Component::Known<TravessinReelsSpinner> spinner;
const Component::Known<TravessinRound> round;
const Component::Known<PrizeGiving> giving;

// Reads a spin's result, which the casino may have put into "meta" or into a second "output".
std::shared_ptr<PlayTravessinOutputParam> ResultOf(const Json& output) {
  const Json& inner = output[output.Has("meta") ? "meta" : "output"];
  Record record(inner.IsObject() ? inner : output);
  return std::make_shared<PlayTravessinOutputParam>();
}

const bool countsFreeSpins =
    play::OwnFreeSpins()
        .emplace("travessin",
                 [](const Json& output, int before) {
                   auto result = ResultOf(output);
                   return result->HasFreespinsLeft ? result->FsLeft : before + result->AwardedFreeSpins;
                 })
        .second;

}  // namespace

// ---- the result

std::shared_ptr<LineOutput> TravessinSlotView::NewRecord() const {
  const Json meta = raw("meta"), inner = meta.IsNull() ? raw("output") : meta;
  if (!inner.IsObject()) return std::make_shared<PlayTravessinOutputParam>();
  Record record(inner);
  return std::make_shared<PlayTravessinOutputParam>();
}

// Calculates what the casino has left out from the spins before.
void TravessinRules::Complete(LineOutput& result, const PlayedSpin& spin) const {
  auto& play = dynamic_cast<PlayTravessinOutputParam&>(result);
  if (!play.HasCumulWin) play.CumulWin = (spin.isFree ? spin.wonBefore : Decimal()) + play.ExactResultWin;
  if (!play.HasFreespinsLeft) play.FsLeft = std::max(0, spin.freeSpinsLeft) + play.AwardedFreeSpins;
}

void TravessinSlotView::UpdateDataOnRecover() {
  LineSlotView::UpdateDataOnRecover();
  LineOutputPtr result = Output();
  if (!result) return;
  prizes->InitializeFromSpecialGame(Of<PlayTravessinOutputParam>(*result).SpecialGame, PlayedBet());
  prizes->FinishMysteries();
}

// ---- life

void TravessinSlotView::Init(SlotDataStorage* storage, GameName name) {
  LineSlotView::Init(storage, name);
  prizes->ShowPreviewPrizes(ChosenBet());
}

void TravessinSlotView::OnBet(Decimal bet) {
  LineSlotView::OnBet(bet);
  prizes->UpdateBet(bet);
}

void TravessinSlotView::DestroyGame() {
  PresentingPrizes = false;
  for (Toy* toy : GetAllBelow<Toy>()) toy->Clear();
  effects->ResetAll();
  LineSlotView::DestroyGame();
}

// The music of free spins begins with the popup that announces them.
void TravessinSlotView::OnScatterPopup() {
  LineSlotView::OnScatterPopup();
  if (!IsFreeSpins()) music->Play(KindOf(*Output()).music);
}

void TravessinSlotView::ResetGame() {
  LineSlotView::ResetGame();
  prizes->CompletePrizeSwap();
}

void TravessinSlotView::OnFrame() {
  const Touch& touch = Touch::Current();
  if (PresentingPrizes && (touch.WasPressed() || touch.WasAnyKeyPressed())) effects->SetSkipping(true);
  LineSlotView::OnFrame();
}

// The sound of each reel comes from its side.
void TravessinSlotView::ReelStopping(int reel) {
  constexpr float pans[] = {-0.7f, -0.25f, 0.25f, 0.7f};
  CallLater(this, AnticipationController::soundDelay, [=, this] {
    if (IsActiveView()) audio->Play(TravessinSound::ReelStop, -1, 1, pans[reel]);
  });
}

// The popup shows what free spins have won with all decimals, as WIN does.
void TravessinSlotView::ShowResultPopup(Decimal value) {
  LineSlotView::ShowResultPopup(value);
  if (value > 0)
    freeSpinsTotal->SetText(
        Format(Term("CurrencyAndSum"), services::NumberFormatHelper::Instance().GetExactCurrencyFormat(value)));
}

void TravessinSlotView::SetExactWin(const Decimal& win, bool immediate) { winTracker->Reach(win, immediate); }

// ---- a spin

void TravessinSlotView::SpinReels() {
  firstReelAnticipation.Stop();
  PresentingPrizes = false;
  effects->SetSkipping(false);
  effects->ClearPrizeKeys();
  prizes->FadeOutPrizes();
  keys->Begin();
  spinStartTime = Time().game;
  audio->Play(TravessinSound::SpinStart);
  LineSlotView::SpinReels();
}

void TravessinSlotView::SetFinalSymbols(const Param& given, std::function<void(int)> callback) {
  if (const auto* result = given.Get<LineOutputPtr>(); result && *result) {
    const auto& own = Of<PlayTravessinOutputParam>(**result);
    prizes->InitializeFromSpecialGame(own.SpecialGame, PlayedBet());
    PlanOrder(own);
  }
  LineSlotView::SetFinalSymbols(given, std::move(callback));
  if (IsPrizeAnticipationReel(GetReelStoppingAt(0))) firstReelAnticipation = CoAnticipateFirstStoppingReel();
}

void TravessinSlotView::PlanOrder(const PlayTravessinOutputParam& result) {
  prizeAnticipationReels.clear();
  if (int reel = prizes->MysteryAnticipationReel(); reel >= 0) prizeAnticipationReels.push_back(reel);
  for (const TravessinPrize& prize : result.SpecialGame.Prizes)
    if (prize.Kind == PrizeKind::FreeSpins && !prizes->IsMystery(prize.Reel))
      prizeAnticipationReels.push_back(prize.Reel);
  reelStopOrder.clear();
  for (bool isAnticipated : {false, true})
    for (int reel = 0; reel < reelsSpinner->ReelsCount(); ++reel)
      if (IsPrizeAnticipationReel(reel) == isAnticipated) reelStopOrder.push_back(reel);
}

int TravessinSlotView::GetReelStoppingAt(int position) const {
  return position >= 0 && position < static_cast<int>(reelStopOrder.size()) ? reelStopOrder[position] : -1;
}

// A reel is usually lit up when the one before it stops. If the player waits for all reels, this lights up the first.
Routine TravessinSlotView::CoAnticipateFirstStoppingReel() {
  co_await Seconds(std::max(0.0, spinStartTime + firstReelAnticipationDelay - Time().game));
  if (reelsSpinner->LandedReels() == 0 && reelsSpinner->State() != ReelState::ForceStopping)
    Anticipate(GetReelStoppingAt(0));
}

int TravessinRules::Next(const LineOutput&, int) const {
  return Game().GetReelStoppingAt(View()->ReelsSpinner()->LandedReels());
}

bool TravessinRules::HasAnticipation(const LineOutput& output, int reel, bool) const {
  int seen = 0;
  for (int i = 0; Game().GetReelStoppingAt(i) != reel && Game().GetReelStoppingAt(i) >= 0; ++i)
    seen += View()->ScattersOn(output, Game().GetReelStoppingAt(i));
  return seen >= View()->AnticipationFrom() || Game().IsPrizeAnticipationReel(reel);
}

std::vector<float> TravessinRules::Stops(const LineOutput&, std::vector<float>) const {
  std::vector<float> stops = View()->ReelsSpinner()->StopTimeDelays(), sorted = stops;
  std::ranges::sort(sorted);
  float longer = 0;
  for (size_t i = 0; i < sorted.size(); ++i) {
    int reel = Game().GetReelStoppingAt(static_cast<int>(i));
    if (Game().IsPrizeAnticipationReel(reel)) longer += TimeFor(reel);
    stops[reel] = sorted[i] + longer;
  }
  return stops;
}

// ---- the prizes

bool TravessinRound::HasWin(const LineOutput& result) const {
  return HasLines(result) || HasBonus(result) ||
         !Of<PlayTravessinOutputParam>(result).SpecialGame.GetActivatedPrizesSorted().empty();
}

Decimal PrizeGiving::WinAmount(const LineOutput& output) const {
  bool isEmpty = Of<PlayTravessinOutputParam>(output).SpecialGame.GetActivatedPrizesSorted().empty();
  return isEmpty ? 0 : WinTracker::theRest;
}

// Gives out the prizes. Even if something fails on the way, the round goes on with the casino's win.
Routine PrizeGiving::CoPlay(LineOutputPtr result) {
  Game().PresentingPrizes = true;
  co_await CoGive(result);
  Game().PresentingPrizes = false;
  Game().Effects().SetSkipping(false);
  Game().Effects().HidePlaque();
  if (auto* panel = View()->Panel()) panel->UpdateWin(Game().DataStorage()->Win(), 0, true);  // WIN never stays empty
}

Routine PrizeGiving::CoGive(LineOutputPtr given) {
  const auto& result = Of<PlayTravessinOutputParam>(*given);
  TravessinSlotView& game = Game();
  std::vector<TravessinPrize> prizes = result.SpecialGame.GetActivatedPrizesSorted();
  if (prizes.empty()) co_return;
  Decimal before(game.Won().Before()), won = result.SumLineWinsExact, base, sum;
  if (!won.IsZero()) co_await game.Effects().Pause(0.4f);
  for (size_t i = 0; i < prizes.size(); ++i) {
    const TravessinPrize& prize = prizes[i];
    if (i > 0) co_await game.Effects().Pause(prize.Kind == prizes[i - 1].Kind ? 0.5f : 0.6f);
    bool isMultiplier = prize.Kind == PrizeKind::Multiplier && prize.Value > Decimal();
    bool isFirst = isMultiplier && sum.IsZero(),
         isLast = i + 1 == prizes.size() || prizes[i + 1].Kind != PrizeKind::Multiplier;
    if (isFirst) base = won;
    bool isIdle = isMultiplier && base.IsZero();  // there is nothing to multiply
    if (isIdle && inVain) inVain->Teach();
    co_await Need<PrizeKeys>()->CoOpenPrize(prize.Reel, isIdle ? 0.2f : 0.35f);
    if (!isIdle) co_await game.Effects().Pause(0.15f);
    if (isMultiplier) {
      sum += prize.Value;
      if (!isIdle) co_await CoMultiply(prize.Reel, prize.Value, sum, base, isFirst, isLast);
      won = base * sum;
      if (isLast) game.SetExactWin(before + won, true);
    } else if (prize.Kind == PrizeKind::Cash) {
      Decimal cash = result.GetCashForReelExact(prize.Reel);
      won += cash;
      game.Audio().Play(TravessinSound::Coins);
      co_await game.Effects().CoFlyCoins(game.Prizes().GetPanel(prize.Reel)->Host()->WorldCenter(), game.WinCounter(),
                                         GetCoinCount(cash), [=, &game] {
                                           if (game.PresentingPrizes) game.SetExactWin(before + won, false);
                                         });
    }
  }
  game.SetExactWin(result.CumulWin, false);
  if (!result.HasBonus()) co_await game.Effects().Pause(0.5f);
}

int PrizeGiving::GetCoinCount(const Decimal& cash) const {
  double bets = cash / View()->DataStorage()->PlayResponse()->BetAmount;
  return bets < 5 ? 4 : bets < 20 ? 8 : 14;
}

// Shows how the prize of one reel multiplies the win. With the first multiplier the win is lifted out of the panel, and
// with the last one it counts up and returns.
Routine PrizeGiving::CoMultiply(int reel, Decimal by, Decimal sum, Decimal base, bool isFirst, bool isLast) {
  TravessinSlotView& game = Game();
  TravessinFeatureFx& effects = game.Effects();
  if (isFirst) {
    game.Audio().Play(TravessinSound::MultiplierCountStart);
    if (auto* panel = View()->Panel()) panel->UpdateWin(game.Won().Before(), 0, false);
    co_await effects.CoLiftWin(game.WinCounter(), base);
  }
  game.Audio().Play(TravessinSound::MultiplierFly);
  co_await effects.CoFlyMultiplier(game.Prizes().GetPanel(reel)->Host()->WorldCenter(), by, sum);
  if (!isLast) co_return;
  co_await effects.Pause(0.2f);
  co_await effects.CoCountUpWin(base * sum, [&game, ticked = -1](float t) mutable {
    constexpr float ticks = 16;
    if (int tick = static_cast<int>(ticks * t); tick < ticks && tick > std::exchange(ticked, tick))
      game.Audio().Play(TravessinSound::MultiplierCount, -1, 1 + 0.6f * t);
  });
  game.Audio().Play(TravessinSound::MultiplierApply);
  co_await effects.CoDropWin(game.WinCounter());
  game.Audio().Play(TravessinSound::MultiplierLand);
}

}  // namespace games::travessin
