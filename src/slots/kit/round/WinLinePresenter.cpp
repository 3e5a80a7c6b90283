#include "slots/kit/round/WinLinePresenter.h"

#include <tuple>

#include "engine/base/Lists.h"
#include "engine/scene/StopAll.h"
#include "engine/ui/UIExtensions.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/ReelBase.h"

namespace slots {
namespace {
const Component::Known<WinLinePresenter> known;

constexpr float beforeMultiplier = 0.25f, multiplierFlight = 0.35f;

// Which of so many cells says the sum.
size_t Summed(IdleLine shows, size_t cells) {
  return shows == IdleLine::SumInside ? (cells - 1) / 2 : shows == IdleLine::SumFirst ? 0 : cells;
}

}  // namespace

void WinLinePresenter::Show(LineSlotView* on, SlotWinLines* with, std::vector<Win> shown, SlotWinLineAnimationType type,
                            std::function<void()> call) {
  Stop();
  view = on;
  drawer = with;
  wins = std::move(shown);
  done = std::move(call);
  Routine run = type == SlotWinLineAnimationType::Lazy ? CoOneByOne() : CoAll(type);
  if (!run.IsRunning()) End();  // the game is being closed
}

void WinLinePresenter::Stop() {
  StopAll(lines);
  StopRoutines();
  if (view) view->OnLineAlone({});
  done = nullptr;
}

void WinLinePresenter::Silence() {
  if (std::string played = std::exchange(tune, ""); !played.empty()) view->StopSound(played);
}

void WinLinePresenter::End() {
  if (auto call = std::exchange(done, nullptr)) call();
}

float WinLinePresenter::Duration(SlotWinLineAnimationType type) const {
  float seconds = view->Config()->GetWinTime(type, 0);
  Decimal sum;
  for (const Win& win : wins) sum += win.score;
  return type == SlotWinLineAnimationType::Lazy ? seconds : view->TimeAfter(sum, seconds);
}

// A giant stands for several cells.
std::vector<std::pair<ReelBase*, int>> WinLinePresenter::PlacesOf(const Win& win) const {
  std::vector<std::pair<ReelBase*, int>> places;
  for (int cell : win.cells)
    if (auto [reel, row] = view->ReelAndRow(cell); reel && reel->GetSymbolInfo(row))
      AddUnique(places, std::pair(reel, row));
  return places;
}

void WinLinePresenter::PlaySound(std::span<const Win> of) {
  std::vector<int> symbols;
  for (const Win& win : of)
    for (auto [reel, row] : PlacesOf(win)) symbols.push_back(reel->GetSymbolInfo(row)->Id);
  view->PlaySound(tune = view->LineSound(symbols));
}

void WinLinePresenter::Move(const Win& win, SlotWinLineAnimationType type) {
  for (auto [reel, row] : PlacesOf(win)) reel->ShowWinAnimationWithTwin(row, type, true);
}

void WinLinePresenter::Frame(const Win& win, IdleLine shows, bool isMultiplied) {
  auto places = PlacesOf(win);
  size_t summed = Summed(shows, places.size());
  Decimal score = isMultiplied ? win.score : win.Plain();
  for (size_t i = 0; i < places.size() && shows != IdleLine::Symbols; ++i)
    places[i].first->ShowMaskAndFrame(places[i].second, win.color, i == summed ? score : 0, false,
                                      isMultiplied ? win.times : 1);
}

// On symbols that say "x2": those of the line, or any that hold for all lines; else on a plate of the game's.
WinLinePresenter::Multipliers WinLinePresenter::MultipliersOf(const Win& win) const {
  Multipliers found;
  if (win.times <= 1 || win.score <= 0 || PlacesOf(win).empty()) return found;
  auto look = [&](ReelBase* reel, int row) {
    SymbolContainer* symbol = reel->GetSymbolOnReel(row);
    const auto* data = symbol && symbol->SymbolIconWithMeta() ? &*symbol->SymbolIconWithMeta() : nullptr;
    if (data && data->SlotMeta.starts_with("x"))
      found.emplace_back(symbol->Host()->WorldCenter(), data->SlotMeta.substr(1));
  };
  for (auto [reel, row] : PlacesOf(win)) look(reel, row);
  const int reels = found.empty() ? view->ReelsSpinner()->ReelsCount() : 0;
  for (int reel = 0; reel < reels; ++reel)
    for (int row = 0; row < view->RowsOn(reel); ++row) look(view->ReelsSpinner()->ReelAt(reel), row);
  if (found.empty() && multiplier && IsShown(multiplier))
    found.emplace_back(multiplier->WorldCenter(), win.times.Text());
  return found;
}

// One that lies nowhere stands beside the plain amount by now.
Routine WinLinePresenter::CoMultiply(Sum sum, Multipliers from) {
  co_await Seconds(beforeMultiplier);
  for (const auto& [place, by] : from)
    FlyAmount("×" + by, view->Host(), place, sum.reel->GetSymbolOnReel(sum.row)->Host()->WorldCenter(),
              multiplierFlight);
  co_await Seconds(multiplierFlight);
  sum.reel->ChangeSum(sum.row, sum.score);
}

// What each symbol has won stands in the middle of its longest win, on a reel of its own; apart from that what
// something multiplies.
std::vector<WinLinePresenter::Sum> WinLinePresenter::ShowSums(SlotWinLineAnimationType type) {
  constexpr size_t most = 3;
  struct Total : Win {
    Decimal plain;  // before anything multiplies it
    std::vector<Win> of;
  };
  std::vector<Total> sums;  // the longest win of each symbol, with what all of them bring
  for (const Win& win : wins) {
    auto same = std::ranges::find_if(
        sums, [&](const Total& one) { return one.symbol == win.symbol && (one.times > 1) == (win.times > 1); });
    if (same == sums.end()) same = sums.insert(same, {win});
    else if (same->score += win.score; same->cells.size() < win.cells.size()) same->cells = win.cells;
    same->plain += win.Plain();
    same->of.push_back(win);
  }
  std::erase_if(sums, [this](const Win& one) { return PlacesOf(one).empty(); });
  SortBy(sums, [](const Win& one) { return -one.score; });  // WIN holds the small ones, too
  if (sums.size() > most) sums.erase(sums.begin() + most, sums.end());
  SortBy(sums, [](const Win& one) { return one.cells.size(); });  // the shortest has the fewest places to choose from
  std::vector<ReelBase*> taken;
  std::vector<Sum> multiplied;
  for (const Total& one : sums) {
    auto places = PlacesOf(one);
    SortBy(places, [&, middle = places[(places.size() - 1) / 2].first->ReelIndex()](const auto& place) {
      return std::tuple(Contains(taken, place.first), place.first->GetSymbolInfo(place.second)->Id != one.symbol,
                        std::abs(place.first->ReelIndex() - middle));
    });
    auto [reel, row] = places.front();
    taken.push_back(reel);
    reel->ShowWinAnimationWithTwinAndCounter(row, type, view->wayColor, one.plain, true);
    if (one.plain != one.score) multiplied.push_back({reel, row, one.score, one.of});
  }
  return multiplied;
}

// Lines over the same cells look like one that comes again: they show once, with their sum.
std::vector<WinLinePresenter::Win> WinLinePresenter::Joined() const {
  auto place = [reels = view->Config()->reelsAmount](int cell) { return std::pair(cell % reels, cell); };
  std::vector<Win> joined;
  for (const Win& win : wins) {
    const bool isWay = joinsWays && win.symbol >= 0;
    auto same = std::ranges::find_if(joined, [&](const Win& one) {
      if (isWay) return one.symbol == win.symbol;
      return one.cells == win.cells && one.times == win.times;
    });
    if (same == joined.end() || win.cells.empty()) {
      joined.push_back(win);
      continue;
    }
    same->score += win.score;
    if (!isWay) continue;
    AddRangeUnique(same->cells, win.cells);
    SortBy(same->cells, place);
  }
  return joined;
}

void WinLinePresenter::Draw(const Win& win) {
  if (!drawer) return;
  drawer->ShowLine(win.line, false, false);
  SlotLine* line = drawer->GetLine(win.line);
  if (!line || win.cells.empty()) return;
  auto reelOf = [this](int cell) { return cell % view->Config()->reelsAmount; };
  auto [first, last] = std::ranges::minmax(win.cells, {}, reelOf);
  line->Light(reelOf(first), reelOf(last));
}

// All of forty lines are a net in which none can be followed. The highest lies on top.
void WinLinePresenter::DrawBest() {
  constexpr size_t most = 5;
  std::vector<Win> best = Joined();
  SortBy(best, [](const Win& one) { return -one.score; });
  for (size_t i = std::min(most, best.size()); i-- > 0;) Draw(best[i]);
}

void WinLinePresenter::HideCells(const Win& win) {
  for (int cell : win.cells) {
    auto [reel, row] = view->ReelAndRow(cell);
    if (!reel) continue;
    reel->StopWinAnimationWithTwin(row);
    reel->HideTwin(row, true);
    reel->HideMaskAndFrame(row);
  }
}

Routine WinLinePresenter::CoAll(SlotWinLineAnimationType type) {
  co_await NextFrame();
  lines = view->CoShowLines(type);
  co_await lines;
  End();
}

Routine WinLinePresenter::CoTell(SlotWinLineAnimationType type) {
  return tells == LinesTell::InTurn ? CoShowInTurn(type) : CoShowTogether(type);
}

Routine WinLinePresenter::CoShowTogether(SlotWinLineAnimationType type) {
  view->HideTwins();
  view->LinesShine.Raise();
  if (wins.empty()) co_return;
  view->Dim(true);
  for (const Win& win : wins) {
    Move(win, type);
    if (framed) Frame(win);
  }
  DrawBest();
  const std::vector<Sum> multiplied = framed ? std::vector<Sum>() : ShowSums(type);
  view->Steps().BeginWithLines(view->Output());
  PlaySound(wins);
  if (!multiplied.empty()) {
    std::vector<Routine> growing;
    for (const Sum& sum : multiplied) {
      Multipliers from;
      for (const Win& win : sum.of) AddRangeUnique(from, MultipliersOf(win));
      if (from.empty())  // it lies nowhere: it falls from above
        from.emplace_back(sum.reel->GetSymbolOnReel(sum.row)->Host()->World()({0, 100}),
                          std::ranges::max(sum.of, {}, &Win::times).times.Text());
      growing.push_back(CoMultiply(sum, std::move(from)));
    }
    for (const Routine& one : growing) co_await one;
    view->LinesGrow.Raise();
  }
  co_await Seconds(Duration(type));
  if (drawer) drawer->HideAllLines();
  if (view->StaysLit()) co_return;
  co_await view->CoBrighten();
}

Routine WinLinePresenter::CoOneByOne() {
  co_await Seconds(lazyDelay);
  if (view->ReelsSpinner()->State() == ReelState::Spin) {
    done = nullptr;
    co_return;
  }
  if (view->IsFreeSpins() || view->ShowsTotal() || wins.empty()) {
    End();
    co_return;
  }
  wins = Joined();
  view->Dim(true);
  do {
    for (size_t i = 0; i < wins.size(); ++i) co_await CoShowAlone(wins[i], SlotWinLineAnimationType::Lazy);
    co_await Seconds(lazyPause);
  } while (repeats);
  co_await view->CoBrighten();
  End();
}

Routine WinLinePresenter::CoKeepMoving(SlotWinLineAnimationType type) {
  for (;;) {
    for (const Win& one : wins) Move(one, type);
    co_await Seconds(std::max(0.1f, Duration(type)));
  }
}

Routine WinLinePresenter::CoShowInTurn(SlotWinLineAnimationType type, bool allCelebrate) {
  view->HideTwins();
  view->LinesShine.Raise();
  if (wins.empty()) co_return;
  view->Dim(true);
  view->Steps().BeginWithLines(view->Output());
  wins = Joined();
  float seconds = (allCelebrate ? 4 : inTurn) / static_cast<float>(wins.size());
  if (!allCelebrate) seconds = std::min(seconds, Duration(type));
  Routine feast = allCelebrate ? CoKeepMoving(type) : Routine();
  for (size_t i = 0; i < wins.size(); ++i) {
    PlaySound({&wins[i], 1});
    co_await CoShowAlone(wins[i], type, seconds, allCelebrate);
  }
  feast.Stop();
  co_await view->CoBrighten();
}

Routine WinLinePresenter::CoShowAlone(Win win, SlotWinLineAnimationType type, float seconds, bool allCelebrate) {
  IdleLine shows = type == SlotWinLineAnimationType::Lazy ? idle : IdleLine::SumInside;
  if (!allCelebrate) Move(win, type);
  float left = std::max(0.1f, seconds > 0 ? seconds : Duration(type));
  const bool grows = win.times > 1 && win.score > 0 && shows >= IdleLine::SumFirst && !PlacesOf(win).empty() &&
                     left > 2 * (beforeMultiplier + multiplierFlight);
  Multipliers multipliers = MultipliersOf(win);
  Frame(win, shows, !grows || multipliers.empty());
  view->OnLineAlone(win.cells);
  if (shows != IdleLine::Symbols) Draw(win);
  if (grows) {
    auto places = PlacesOf(win);
    auto [reel, row] = places.at(Summed(shows, places.size()));
    co_await CoMultiply({reel, row, win.score}, std::move(multipliers));
    view->LinesGrow.Raise();
    left -= beforeMultiplier + multiplierFlight;
  }
  co_await Seconds(left);
  if (drawer) drawer->HideLine(win.line, true);
  view->OnLineAlone({});
  if (allCelebrate) {
    for (auto [reel, row] : PlacesOf(win)) reel->HideMaskAndFrameImmediately(row);
    co_return;
  }
  HideCells(win);
  do co_await NextFrame();
  while (drawer && drawer->IsLineShown(win.line));
}

}  // namespace slots
