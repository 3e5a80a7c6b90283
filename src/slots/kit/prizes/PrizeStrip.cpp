#include "slots/kit/prizes/PrizeStrip.h"

#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {
namespace {
const Component::Known<PrizeStrip> known;
const Curve usual = Curve::Through({{0, 0}, {0.1f, -0.01f}, {0.35f, 0.4f}, {0.75f, 0.93f}, {0.93f, 1.008f}, {1, 1}});
}  // namespace

StripItem PrizeStrip::Draw() const {
  if (Passing.empty()) return {};
  int symbol = Random::Shared().Pick(Passing);
  if (!game->prizes.Shows(symbol) && !game->prizes.IsDrawn(symbol)) return {symbol, {}};
  auto* view = GetInParents<SlotView>();
  auto* lines = dynamic_cast<LineSlotView*>(view);
  Decimal bet = view ? view->PlayedBet() : 0;
  return {symbol, game->prizes.Draw(symbol, bet > 0 ? bet : 1,
                                    {.freeSpinKind = lines ? lines->FreeSpinKindNow() : std::nullopt, .when = When})};
}

bool PrizeStrip::AreAlike(const StripItem& a, const StripItem& b) const {
  return a == b || std::ranges::any_of(apart, [&](const std::vector<int>& group) {
           return Contains(group, a.symbol) && Contains(group, b.symbol);
         });
}

StripItem PrizeStrip::DrawFor(int number) const {
  auto isNeighbour = [=](int other) { return other == number - 1 || other == number + 1; };
  StripItem drawn = Draw();
  for (int tries = 0; tries < 20; ++tries, drawn = Draw())
    if (!(last && isNeighbour(*last) && AreAlike(decided, drawn)) && std::ranges::none_of(cells, [&](const Cell& cell) {
          return isNeighbour(cell.number) && AreAlike(cell.item, drawn);
        }))
      break;
  return drawn;
}

StripItem PrizeStrip::ItemAt(int number) const {
  int all = static_cast<int>(items.size());
  return all ? items[(number % all + all) % all] : DrawFor(number);
}

void PrizeStrip::Fill(std::vector<StripItem> all) {
  Halt();
  items = std::move(all);
  while (static_cast<int>(cells.size()) < count) cells.push_back({item.Build<SymbolContainer>(content), 0});
  for (Cell& cell : cells) cell.number = std::numeric_limits<int>::min();
  last.reset();
  MoveTo(0);
}

// A cell that has left the window is used again on the other side, for another item.
void PrizeStrip::MoveTo(float place) {
  at = place;
  int all = static_cast<int>(cells.size());
  for (int i = 0; i < all; ++i) {
    Cell& cell = cells[i];
    int number = i + all * static_cast<int>(std::lround((at - static_cast<float>(i)) / static_cast<float>(all)));
    if (std::exchange(cell.number, number) != number) {
      cell.item = number == last ? decided : ItemAt(number);
      SlotIconWithMeta data{config->GetIcon(cell.item.symbol), cell.item.prize};
      cell.symbol->UpdateData(data.SlotIcon ? &data : nullptr);
    }
    float passed = at - static_cast<float>(number);
    cell.symbol->Host()->SetPosition(step * passed);
    cell.symbol->Host()->SetScale(1 + (farScale - 1) * std::min(1.0f, std::abs(passed)));
  }
}

void PrizeStrip::Turn() {
  if (cells.empty()) Fill();
  Halt();
  last.reset();
  turning = CoTurn();
}

Routine PrizeStrip::CoTurn() {
  for (float time = 0;; time += Time().delta) {
    MoveTo(at + speed * std::min(1.0f, time / start) * Time().delta);
    co_await NextFrame();
  }
}

// A strip that turns already keeps its speed at first, and then slows down.
Routine PrizeStrip::CoRun(StripItem stop) {
  if (cells.empty()) Fill();
  bool isTurning = turning.IsRunning();
  Halt();
  decided = std::move(stop);
  last = static_cast<int>(std::ceil(at)) + (isTurning ? 2 * count : Random::Shared().Next(fewest, most + 1));
  for (size_t i = 0; i < items.size() && ItemAt(*last) != decided; ++i)
    ++*last;  // items in a fixed order: on to the next one that is `stop`
  float end = static_cast<float>(*last), time = isTurning ? 3 * (end - at) / speed : duration;
  Curve ease = isTurning ? Ease::OutCubic : Random::Shared().Pick(eases, usual);
  TweenValue(this, at, end, time, [this](float place) { MoveTo(place); }).SetEase(ease);
  co_await Seconds(time);  // or less, if a tap cuts it short
  KillTweens(this);
  MoveTo(end);
}

Routine PrizeStrip::CoTease() {
  if (cells.empty()) Fill();
  Halt();
  float from = std::round(at);
  TweenValue(this, 0, 1, teaseTime, [=, this](float part) { MoveTo(from + 1.35f * std::sin(part * part * 3.1416f)); });
  co_await Seconds(teaseTime);
  KillTweens(this);
  MoveTo(from);
}

void PrizeStrip::Halt() {
  turning.Stop();
  KillTweens(this);
}

SymbolContainer* PrizeStrip::Shown() const {
  for (const Cell& cell : cells)
    if (cell.number == static_cast<int>(std::lround(at))) return cell.symbol;
  return nullptr;
}

}  // namespace slots
