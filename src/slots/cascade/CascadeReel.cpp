#include "slots/cascade/CascadeReel.h"

#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<CascadeReel> known;
float PlaceOn(const SymbolContainer& cell) { return cell.Host()->Rect().position.y; }
Object* Picture(const SymbolContainer& cell) { return cell.Host()->Child("Icon"); }
}  // namespace

CascadeReel::CascadeReel() : ReelBase(this) {}

// The reel has twice as many cells as the window, since old symbols still leave while new ones come in.
void CascadeReel::OnCreate() {
  Prepare();
  if (!config) return;
  for (int i = 0; i < 2 * RowCount(); ++i) cells.push_back(elementTemplate.Build<SymbolContainer>(contentTransform));
  pitch = cells.front()->Host()->Size().y + padding;
}

SymbolContainer* CascadeReel::GetTwinSymbol(int index) const {
  return index >= 0 && index < TwinCount() ? twinSymbols[index].Get() : nullptr;
}

void CascadeReel::ShowSymbols() {
  for (int row = 0; row < RowCount(); ++row) ShowSymbol(row);
}

void CascadeReel::Fill(const std::vector<int>& symbols) {
  for (int row = 0; row < RowCount(); ++row) {
    if (static_cast<size_t>(row) < symbols.size()) UpdateData(CellAt(row), Record(symbols[row]));
    CellAt(row)->SetSymbolIndex(row);
  }
  Settle();
}

void CascadeReel::Settle() {
  StopRoutines();
  KillTweens(this);
  falling = 0;
  isFed = isSkipping = false;
  reelState = ReelState::Stop;
  pitch = cells.front()->Host()->Size().y + padding;  // they may be taller now
  for (int i = 0; i < CellCount(); ++i) {
    SymbolContainer* cell = CellAt(i);
    KillTweens(cell->Host());
    KillTweens(Picture(*cell));
    Picture(*cell)->SetScale(1);
    cell->Host()->SetPosition({0, PlaceOf(i)});
    cell->SetVisible(i < RowCount());
    if (i >= RowCount()) cell->SetSymbolIndex(-1);
  }
}

// ---- falling

Routine CascadeReel::CoSpin(ReelCallback callback) {
  if (TakesResult()) {
    int rows = RowCount();
    std::ranges::rotate(cells, cells.begin() + rows);
    std::vector<Fall> falls;
    for (int row = 0; row < rows; ++row) {
      SymbolContainer *fresh = CellAt(row), *old = CellAt(rows + row);
      old->SetSymbolIndex(-1);
      UpdateData(fresh, FinalSymbol(row));
      fresh->SetSymbolIndex(row);
      fresh->SetVisible(true);
      fresh->Host()->SetPosition({0, PlaceOf(row) + Height()});
      if (fadeOut > 0) FadeTo(old->Group(), 0, fadeOut);
      else falls.push_back({old, -1, false});
      falls.push_back({fresh, row, true});
    }
    if (fadeOut > 0 && !isSkipping) co_await Seconds(fadeOut);
    co_await CoDrop(std::move(falls), spinDropInStartDelay);
  } else {
    co_await NextFrame();
  }
  FinishStop(callback);
}

Routine CascadeReel::CoRefill(std::vector<int> gone, std::vector<int> column, std::vector<std::string> texts) {
  auto stays = [&](const auto& cell) { return !Contains(gone, cell->SymbolIndex()); };
  std::vector window(cells.begin(), cells.begin() + RowCount());
  int fresh = RowCount() - static_cast<int>(std::ranges::count_if(window, stays));
  SortBy(window, stays);
  std::ranges::copy(window, cells.begin());
  std::vector<Fall> falls;
  for (int row = 0; row < RowCount(); ++row) {
    SymbolContainer* cell = CellAt(row);
    bool isNew = row < fresh;
    if (!isNew && cell->SymbolIndex() == row) continue;
    if (size_t at = static_cast<size_t>(row); isNew && at < column.size()) {
      UpdateData(cell, Record(column[at], At(texts, at)));
      cell->Host()->SetPosition({0, PlaceOf(row - fresh)});
      cell->SetVisible(true);
    }
    cell->SetSymbolIndex(row);
    falls.push_back({cell, row, isNew});
  }
  co_await CoDrop(std::move(falls), 0);
}

// The lowest symbol falls first. All fall at the same speed.
Routine CascadeReel::CoDrop(std::vector<Fall> falls, float newcomersWait) {
  SortBy(falls, [](const Fall& one) { return PlaceOn(*one.cell); });
  falling = static_cast<int>(falls.size());
  for (size_t i = 0; i < falls.size(); ++i) {
    const Fall& one = falls[i];
    float target = one.row < 0 ? -1.5f * Height() : PlaceOf(one.row);
    float way = std::abs(PlaceOn(*one.cell) - target);
    float wait = symbolDelay * static_cast<float>(i) + (one.isNew ? newcomersWait : 0);
    MoveYTo(one.cell->Host(), target, isSkipping ? 0 : way / Height() * dropDuration)
        .SetEase(dropEase)
        .SetDelay(isSkipping ? 0 : wait)
        .SetId(cascadeBoard)
        .OnComplete([this, one] { Land(one); });
  }
  while (falling > 0) co_await NextFrame();
}

void CascadeReel::Land(const Fall& fall) {
  if (fall.row < 0) {
    fall.cell->SetVisible(false);
    --falling;
    return;
  }
  SymbolLanded.Raise(reelIndex, fall.row, fall.isNew);
  Object *host = fall.cell->Host(), *picture = Picture(*fall.cell);
  float place = PlaceOf(fall.row);
  Sequence bounces(this);
  float left = 1;
  for (int i = 0; i < std::max(1, landing.bounces); ++i, left *= landing.damping) {
    const Vec2 pressed = Vec2{1, 1} + (landing.squash - Vec2{1, 1}) * std::clamp(left, 0.0f, 1.0f);
    bounces.Append(MoveYTo(host, place - left * landing.overshoot, 0.06f)).Join(ScaleTo(picture, pressed, 0.06f));
    bounces.Append(MoveYTo(host, place, 0.1f).SetEase(Ease::OutSine))
        .Join(ScaleTo(picture, 1, 0.1f).SetEase(Ease::OutSine));
  }
  bounces.SetId(cascadeBoard).OnComplete([this] { --falling; });
}

}  // namespace slots
