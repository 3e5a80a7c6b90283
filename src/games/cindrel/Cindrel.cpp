#include "games/cindrel/Cindrel.h"

#include "api/GameModule.h"
#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/text/NumberFormatHelper.h"

namespace games::cindrel {
namespace {

// Both pages play the same game of the casino's: its tile opens Ossavel.
const GameModule::Known ossavel({.game = GameName::Cindrel, .serverId = "cindrel", .root = "Ossavel"});
const GameModule::Known base({.game = GameName::CindrelBase, .serverId = "cindrel_base", .urlPrefix = "/cindrel/", .lobbyPath = "/lobby/cindrel", .lobbyRequest = RequestKey::Cindrel, .root = "Cindrel"});

const Component::Known<CindrelSlotView> view("CindrelSlotView");
const Component::Known<CindrelRespins> respins("CindrelRespins");
const Component::Known<CindrelRespinsReelPanel> panel("CindrelRespinsReelPanel");

constexpr int wild = 0, best = 1, prize = 11, inner = 12;
constexpr int upperHalf = 20, lowerHalf = 21;  // of a wild that the window's edge cuts

PrizeWindow Written(const std::vector<int>& symbols, const std::vector<std::string>& texts, const Prizes& prizes, double bet) {
  return {symbols, prizes.Read(texts, bet)};
}

}  // namespace

// ---- the reels

void CindrelSlotView::ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const {
  const auto* own = dynamic_cast<const PlayCindrelOutputParam*>(result);
  size_t at = static_cast<size_t>(reel);
  bool isMain = own && (at >= own->InnerConfig.size() || own->InnerConfig[at] != 0);
  int shown = own ? (isMain ? own->MainInner : own->AltInner) : -1;
  std::ranges::replace(strip, inner, shown > 0 ? shown : 1 + reel);
}

// Two wild cells in a column are one wild; one that is left over is what the window's edge leaves of another.
std::vector<int> CindrelSlotView::Landing(const LineOutput& output) const {
  std::vector<int> window = output.Window;
  size_t width = static_cast<size_t>(config->reelsAmount);
  for (size_t reel = 0; reel < width; ++reel)
    for (size_t cell = reel; cell < window.size(); cell += width) {
      size_t run = 0;
      while (cell + run * width < window.size() && window[cell + run * width] == wild) ++run;
      if (cell < width && run % 2 == 1) window[cell] = lowerHalf;
      else if (run == 1) window[cell] = upperHalf;
      else if (run > 1) cell += width;
    }
  return window;
}

std::vector<std::string> CindrelSlotView::TextsOf(const LineOutput& output) const {
  return Written({}, Of<PlayCindrelOutputParam>(output).WindowMisc, prizeGame->prizes, dataStorage->Bet()).prizes;
}

// From the top row on.
std::vector<std::string> CindrelSlotView::Multipliers(const PlayCindrelOutputParam& result) const {
  std::vector<int> landing = Landing(result);
  std::vector<std::string> texts(landing.size());
  size_t width = static_cast<size_t>(config->reelsAmount), next = 0;
  std::vector<bool> isLower(landing.size());
  for (size_t cell = 0; cell < landing.size(); ++cell) {
    if (landing[cell] != wild || isLower[cell]) continue;
    if (cell + width < landing.size()) isLower[cell + width] = true;
    if (next < result.WildMultipliers.size()) texts[cell] = "x" + std::to_string(result.WildMultipliers[next++]);
  }
  return texts;
}

// The build-up before a multiplied win. Nobody is in a hurry before he has seen the first.
Routine CindrelSlotView::CoReveal() {
  std::vector<std::string> texts = Multipliers(Of<PlayCindrelOutputParam>(*Output()));
  for (size_t cell = 0; cell < texts.size(); ++cell)
    if (!texts[cell].empty()) hidden.emplace_back(static_cast<int>(cell), texts[cell]);
  if (hidden.empty()) co_return;
  isWinAnimCancelable = false;
  co_await Seconds(multAnimationsDelay);
  while (!hidden.empty()) {
    auto [reel, row] = ReelAndRow(hidden.front().first);
    RevealNext();
    PlaySound("Multiplier");
    if (reel) reel->ShowWinAnimationWithTwin(row, SlotWinLineAnimationType::Short, true);
    isWinAnimCancelable = true;
    co_await Seconds(multAnimationDuration);
  }
}

void CindrelSlotView::RevealNext() {
  auto [cell, text] = hidden.front();
  hidden.pop_front();
  if (auto [reel, row] = ReelAndRow(cell); reel) reel->UpdateSymbolData(row, wild, text);
}

// ---- stacks

Routine CindrelSlotView::CoShowLines(SlotWinLineAnimationType type) {
  co_await CoReveal();
  const PlayCindrelOutputParam& result = Of<PlayCindrelOutputParam>(*Output());
  ShowStacks(result);
  lineSound = stacks->ChildCount() > 0 ? "Winline_Stack" : result.WildMultipliers.empty() ? "Winline" : "Winline_Multi";
  co_await LineSlotView::CoShowLines(type);
  HideStacks();
}

void CindrelSlotView::ShowStacks(const PlayCindrelOutputParam& result) {
  HideStacks();
  int width = config->reelsAmount, rows = config->symbolsPerReel;
  std::set<int> won;
  for (const LineWin& one : result.LineWins)
    for (int cell : one.WayPos)
      if (size_t at = static_cast<size_t>(cell); at < result.Window.size() && result.Window[at] == best) won.insert(cell);
  for (int reel = 0; reel < width; ++reel)
    for (int row = 0, count; row < rows; row += count + 1) {
      count = 0;
      while (row + count < rows && won.contains(reel + (row + count) * width)) ++count;
      if (count < 2) continue;
      ReelBase* shown = reelsSpinner->ReelAt(reel);
      Object *top = shown->GetTwinSymbol(row)->Host(), *bottom = shown->GetTwinSymbol(row + count - 1)->Host();
      Object* one = Object::New("Stack", stacks);
      one->SetSize({top->Size().x, top->Size().y * static_cast<float>(count)});
      one->SetWorldPosition((top->WorldCenter() + bottom->WorldCenter()) / 2);
      one->Add<Image>()->SetPictureName("games/" + game->id + "/symbols/stack_" + std::to_string(count));
      ScaleTo(one, 1.07f, 0.3f).SetEase(Ease::InOutSine).SetLoops(6, Loops::Yoyo);
    }
}

void CindrelSlotView::HideStacks() {
  for (Object* one : stacks->Children()) one->Destroy();
}

void CindrelSlotView::DestroyGame() {
  hidden.clear();
  HideStacks();
  LineSlotView::DestroyGame();
}

void CindrelSlotView::SkipWinLineAnimation(bool isFast) {
  while (!hidden.empty()) RevealNext();
  HideStacks();
  LineSlotView::SkipWinLineAnimation(isFast);
}

void CindrelSlotView::PlaySound(const std::string& name, bool isInterruptible, int reel) const {
  LineSlotView::PlaySound(name == "Winline" ? lineSound : name, isInterruptible, reel);
}

// ---- the columns

void CindrelRespinsReelPanel::Show(double amount) {
  shown = 0;
  text->SetText(services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(amount));
  canvasGroup->SetAlpha(1);
  motion->Play("show");
}

void CindrelRespinsReelPanel::Hide() {
  motion->StopAll();
  canvasGroup->SetAlpha(0);
  KillTweens(light);
  light->SetFill(0);
}

void CindrelRespinsReelPanel::ShowPrizes(int count, int rows) {
  if (std::exchange(shown, count) == count) return;
  KillTweens(light);
  FillTo(light, static_cast<float>(count) / static_cast<float>(rows), 0.4f).SetEase(Ease::OutCubic);
  if (count == rows) motion->Play("full");
  else if (count == rows - 1) motion->Play("near");
}

void CindrelRespinsReelPanel::Pay() { motion->Play("pay"); }

// ---- respins

RespinRound CindrelRespins::RoundOf(const LineOutput& given) const {
  const auto& result = Of<PlayCindrelOutputParam>(given);
  if (!result.HasRespins()) return {};
  const CindrelRespinWins& wins = *result.Respins;
  double bet = view->DataStorage()->Bet();
  const Prizes& prizes = game->prizes;
  auto fall = [&](const std::vector<FromTo>& drops, const std::vector<int>& symbols, const std::vector<std::string>& texts) {
    PrizeFall down{{}, Written(symbols, texts, prizes, bet)};
    for (const FromTo& one : drops) down.cells.emplace_back(one.From, one.To);
    return down;
  };
  RespinRound found{.start = Written(wins.Start.WindowBeforeDrop, wins.Start.WindowmiscBeforeDrop, prizes, bet),
                    .fall = fall(wins.Start.DropPos, wins.Start.WindowAfterDrop, wins.Start.WindowmiscAfterDrop), .left = result.RsLeft, .win = wins.Win};
  for (const CindrelRespin& one : wins.Respins)
    found.respins.push_back({.turning = one.NonPrizeSymbols, .landed = Written(one.WindowBeforeDrop, one.WindowMiscBeforeDrop, prizes, bet), .left = one.RespinsLeft,
                             .fall = fall(one.DropPos, one.WindowAfterDrop, one.WindowMiscAfterDrop)});
  const PrizeWindow& last = found.respins.empty() ? found.fall.after : found.respins.back().Settled();
  // Column by column from below, then what a full one pays.
  int width = view->Config()->reelsAmount, cells = static_cast<int>(std::min(last.symbols.size(), last.prizes.size()));
  for (int reel = 0; reel < width; ++reel) {
    for (int cell = cells - width + reel; cell >= 0; cell -= width)
      if (size_t at = static_cast<size_t>(cell); last.symbols[at] == prize) found.pays.push_back({cell, prizes.Worth(last.prizes[at], bet)});
    if (double column = wins.ReelsPrizes[static_cast<size_t>(reel)]; column > 0) found.pays.push_back({-1 - reel, column});
  }
  return found;
}

// Also when nothing falls: the light in a column follows its prizes.
Routine CindrelRespins::CoFall(PrizeFall fall) {
  if (!std::exchange(areShown, true)) {
    const auto& columns = game->respins.columns;
    for (int reel : Of<PlayCindrelOutputParam>(*view->Output()).Respins->Start.ActiveReels)
      if (size_t at = static_cast<size_t>(reel); at < panels.size() && at < columns.size()) panels[at]->Show(columns[at] * view->DataStorage()->Bet());
    co_await Seconds(0.4f);
  }
  co_await HoldAndWin::CoFall(std::move(fall));
  ShowColumns();
}

void CindrelRespins::ShowColumns() {
  int width = view->Config()->reelsAmount, rows = view->Config()->symbolsPerReel;
  for (int reel : Of<PlayCindrelOutputParam>(*view->Output()).Respins->Start.ActiveReels) {
    int count = 0;
    for (int row = 0; row < rows; ++row) count += HoldsPrize(reel + row * width);
    if (size_t at = static_cast<size_t>(reel); at < panels.size()) panels[at]->ShowPrizes(count, rows);
  }
}

void CindrelRespins::ShowPaid(const PrizePay& one) {
  if (one.cell >= 0) return HoldAndWin::ShowPaid(one);
  if (size_t at = static_cast<size_t>(-1 - one.cell); at < panels.size()) panels[at]->Pay();
}

void CindrelRespins::OnClose() {
  areShown = false;
  for (const auto& one : panels)
    if (one) one->Hide();
}

}  // namespace games::cindrel
