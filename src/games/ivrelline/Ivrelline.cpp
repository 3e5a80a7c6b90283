#include "games/ivrelline/Ivrelline.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/audio/AudioManager.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/round/Combinations.h"

namespace games::ivrelline {
namespace {

const Component::Known<IvrellineSlotView> view;
const Results::Known<PlayIvrellineOutputParam> result("ivrelline");
const Component::Known<IvrellineRespins> respins;
const Component::Known<IvrellineSecret> secret;

constexpr int bronze = 10, open = 11, gold = 12, silver = 13;  // tickets; only an open one shows its prize
bool IsRare(int symbol) { return symbol == silver || symbol == gold; }

}  // namespace

// ---- the result

// Only the last reel with silver or gold tickets shows them as such. On the reels before it they look like bronze, so
// that the player doesn't know too early.
PlayIvrellineOutputParam::PlayIvrellineOutputParam() {
  Window = GameField;
  size_t last = 0, reels = 5;
  for (size_t i = 0; i < Window.size(); ++i)
    if (IsRare(Window[i])) last = std::max(last, i % reels);
  for (size_t i = 0; i < Window.size(); ++i)
    if (Window[i] == open || (IsRare(Window[i]) && i % reels < last)) Window[i] = bronze;
  LineWins = ReadCombinations(raw("win_combinations"));
  CumulWin = field("result_win");
}

const IvrellineFeature* PlayIvrellineOutputParam::Respins() const {
  bool has = !Features.empty() && Features.front().Respins.ActivationInfo;
  return has ? &Features.front().Respins : nullptr;
}

void IvrellineSlotView::DestroyGame() {
  if (secret) secret->Reset();
  LineSlotView::DestroyGame();
}

void IvrellineSlotView::OnFrame() {
  LineSlotView::OnFrame();
  auto* audio = core::GetController<services::AudioManager>();
  bool isAwaited = anticipation->IsShining() || respins->IsAnticipating();
  isAwaited &= IsActiveView() && audio && !audio->IsMuteSoundEffects();
  if (std::exchange(isSilent, isAwaited) == isAwaited) return;
  if (isAwaited) audio->GetMusicSourceController()->ChangeVolume(0);
  else if (secret && secret->IsActive()) secret->PlayAgain();
  else music->GoOn();
  if (!isAwaited) PlaySound("Anticipation_End");
}

// ---- the radio

void IvrellineSecret::OnStart() {
  button->Clicked.Subscribe(this, &IvrellineSecret::Toggle);
  for (size_t i = 0; i < tracks.size(); ++i)
    tracks[i]->Clicked.Subscribe(this, [this, i] { PlayTrack(static_cast<int>(i)); });
  Show(-1);
}

void IvrellineSecret::Activate() {
  if (isActive) return;
  isActive = true;
  view->Music().Hold();
  view->Music().Stop();
  view->Sounds().Stop("Background_Respins");
  for (size_t i = 0; i < tracks.size(); ++i) {
    auto track = view->Sounds().Find("Secret_Track_{0}", static_cast<int>(i));
    const long seconds = track ? std::lround(track->FirstClip().Length()) : 0;
    tracks[i]->Host()->NeedChild("Time")->Need<Text>()->SetText(fmt::format("{}:{:02}", seconds / 60, seconds % 60));
  }
  motion->Play("open");
  motion->Play("play");
  if (report) report->SendSecretAnalyticEventImmediately("lunamp_show", 1, "value");
  PlayTrack(0);
}

void IvrellineSecret::Deactivate() {
  if (!isActive) return;
  motion->Stop("open");
  motion->Stop("play");
  motion->Play("close");
  if (report) report->SendSecretAnalyticEventImmediately("lunamp_show", 0, "value");
  isActive = false;
  view->Sounds().Stop("Secret");
  Show(-1);
  view->Music().GoOn();
}

void IvrellineSecret::Reset() {
  if (report) report->SendAllSecretsAnalyticEvent();
  if (!std::exchange(isActive, false)) return;
  view->Sounds().Stop("Secret");
  motion->Stop("open");
  motion->Stop("play");
  motion->Play("close").Complete();
  Show(-1);
}

void IvrellineSecret::PlayTrack(int chosen) {
  if (!isActive) return;
  track = chosen;
  PlayAgain();
  if (report) report->SendSecretAnalyticEventImmediately("track", track, "value");
}

void IvrellineSecret::PlayAgain() {
  view->PlaySound("Secret_Track_{0}", true, track);
  Show(track);
}

void IvrellineSecret::Show(int track) {
  for (size_t i = 0; i < tracks.size(); ++i)
    tracks[i]->Host()->Need<Image>()->SetColor(Color::Parse(static_cast<int>(i) == track ? "#C2387A" : "#FFFFFF30"));
}

// ---- respins

std::vector<PrizePay> IvrellineRespins::PaysOf(const IvrellineRespinStep& step, Decimal bet) const {
  std::vector<PrizePay> pays;
  for (const IvrellinePayPrize& one : step.PayPrize) {
    const std::string prize = game->prizes.Read(one.WinValue, bet, PrizeUnit::Money);
    pays.push_back({one.SymbolId, game->prizes.Worth(prize, bet), prize});
  }
  return pays;
}

RespinRound IvrellineRespins::RoundOf(const LineOutput& output) const {
  const auto& result = Of<PlayIvrellineOutputParam>(output);
  const IvrellineFeature* feature = result.Respins();
  if (!feature) return {};
  const IvrellineActivation& begin = *feature->ActivationInfo;
  const std::vector<IvrellineRespinStep>& steps = feature->Respins2.RespinSteps;
  Decimal bet = view->PlayedBet();
  auto labels = [&](const IvrellineMeta& meta) { return game->prizes.Read(meta.Initial, bet); };
  RespinRound found{.start = {result.Window, labels(begin.FieldMeta)},
                    .left = begin.StartAmountOfRespins,
                    .win = feature->Respins2.RespinTotalWin,
                    .grand = feature->Respins2.GrandWin};
  const Decimal last = steps.empty() ? 0 : steps.back().CumulRespinWin - result.BaseGameWin;
  const bool holdSpin = last > 0 && (last == found.win || last == found.win - found.grand);
  Decimal sum = holdSpin ? result.BaseGameWin : 0;
  std::vector<int> held = begin.ActivatorPositions;
  for (int cell : held)
    if (size_t at = static_cast<size_t>(cell); at < found.start.symbols.size()) found.start.symbols[at] = open;
  for (size_t i = 0; i + 1 < steps.size(); ++i) {
    Respin respin{.landed = {std::vector(result.Window.size(), -1), labels(steps[i].FieldMeta)},
                  .left = steps[i].RespinsLeft,
                  .pays = PaysOf(steps[i], bet),
                  .win = steps[i].CumulRespinWin - std::exchange(sum, steps[i].CumulRespinWin)};
    for (int cell = 0; cell < static_cast<int>(result.Window.size()); ++cell)
      if (!Contains(held, cell)) respin.spinning.push_back(cell);
    for (int cell : steps[i].NewActivePrizeSymbols)
      if (size_t at = static_cast<size_t>(cell); at < respin.landed.symbols.size())
        respin.landed.symbols[at] = IsRare(begin.Symbol) ? begin.Symbol : bronze;
    AddRangeUnique(held, steps[i].NewActivePrizeSymbols);
    found.respins.push_back(std::move(respin));
  }
  if (!steps.empty()) found.pays = PaysOf(steps.back(), bet);
  return found;
}

// Turns the ticket on its edge (width 0) or its face (width 1).
void IvrellineRespins::Turn(SymbolContainer* ticket, float width) const {
  if (!ticket) return;
  ScaleTo(ticket->Host(), {width, 1}, turnTime).SetEase(width > 0 ? Ease::OutBack : Ease::InSine);
  const Vec2 place = ticket->Host()->WorldCenter();
  if (width > 0) Fly(shine, trailParent, place, place, turnTime * 2);
}

Routine IvrellineRespins::CoTurnAll(int into) {
  auto tickets = [this](auto act) {
    for (size_t cell = 0; cell < round.start.symbols.size(); ++cell)
      if (auto [reel, row] = view->Board().ReelAndRow(static_cast<int>(cell));
          reel && round.start.symbols[cell] == open)
        act(*reel, row, cell);
  };
  view->PlaySound("Prize_Transform");
  tickets([this](ReelBase& reel, int row, size_t) { Turn(reel.GetSymbolOnReel(row), 0); });
  co_await Seconds(turnTime);
  tickets([this, into](ReelBase& reel, int row, size_t cell) {
    reel.UpdateSymbolData(row, into, into == open && cell < round.start.prizes.size() ? round.start.prizes[cell] : "");
    Turn(reel.GetSymbolOnReel(row), 1);
  });
  co_await Seconds(turnTime * 2);
}

// If silver or gold was drawn, the tickets on the reels turn into those first. Then they turn over and show their
// prizes.
Routine IvrellineRespins::CoWelcome() {
  const IvrellineFeature* feature = Of<PlayIvrellineOutputParam>(*view->Output()).Respins();
  int drawn = feature ? feature->ActivationInfo->Symbol : bronze;
  if (IsRare(drawn)) {
    co_await CoTurnAll(drawn);
    co_await Seconds(0.6f);
  }
  co_await CoTurnAll(open);
  co_await HoldAndWin::CoWelcome();
}

Routine IvrellineRespins::CoRespin(Respin respin) {
  isAnticipating = respin.spinning.size() == 1;
  isCovered = true;
  co_await HoldAndWin::CoRespin(std::move(respin));
  isAnticipating = isCovered = false;
}

Routine IvrellineRespins::CoLanded(Respin respin, std::vector<int> fresh) {
  if (!fresh.empty()) {
    co_await Seconds(0.35f);
    view->PlaySound("Prize_Transform");
    for (int cell : fresh) Turn(reels->ReelAt(cell)->GetTwinSymbol(0), 0);
    co_await Seconds(turnTime);
    for (int cell : fresh) {
      size_t at = static_cast<size_t>(cell);
      reels->ShowCell(cell, open, at < respin.landed.prizes.size() ? respin.landed.prizes[at] : "");
      Turn(reels->ReelAt(cell)->GetTwinSymbol(0), 1);
    }
  }
  isCovered = false;
  ShowSum();
  if (!respin.pays.empty()) {  // a new ticket makes all tickets pay
    view->PlaySound("Prize_Win");
    for (int cell : PrizeCells()) reels->ReelAt(cell)->ShowTwinAnimation(0, SlotWinLineAnimationType::Short);
  }
  co_await HoldAndWin::CoLanded(respin, fresh);
}

}  // namespace games::ivrelline
