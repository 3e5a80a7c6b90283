#include "slots/kit/cells/ReelBoard.h"

#include "slots/kit/cells/LineSymbol.h"

namespace slots {
namespace {

// The row of the symbol that covers this cell. For a tall symbol it is that of its upper cell.
int RowOn(ReelBase& reel, int row) {
  auto* symbol = dynamic_cast<SymbolFlex*>(reel.GetSymbolOnReel(row));
  return symbol ? symbol->Head()->SymbolIndex() : row;
}

Vec2 CenterOf(const ReelBase* reel, int row, const Object* otherwise) {
  SymbolContainer* twin = reel ? reel->GetTwinSymbol(row) : nullptr;
  return (twin ? twin->Host() : otherwise)->WorldCenter();
}

}  // namespace

const Color ReelBoard::winColor = Color::Parse("#FFD25E");

void ReelBoard::Open(IReelsSpinner* on, Asset<SlotGameConfig> of) {
  reels = dynamic_cast<ReelsSpinner*>(on);
  config = std::move(of);
  changer = Host()->Add<CellChanger>();
}

void ReelBoard::Close() {
  changer->Finish();
  changer->StopRoutines();
  CalmSymbols();
  HideTwins();
}

// ---- places

std::pair<ReelBase*, int> ReelBoard::OwnReelAndRow(int cell) const {
  auto [reel, row] = reels->PlaceOf(cell);
  return {reels->ReelAt(reel), row};
}

std::pair<ReelBase*, int> ReelBoard::ReelAndRow(int cell) const {
  if (cell < 0) return {nullptr, 0};
  auto [at, row] = reels->PlaceOf(cell);
  ReelBase* reel = reels->ReelAt(at);
  if (ReelBase* shown = reels->ShownReel(at, row); shown != reel) return {shown, 0};  // a giant symbol covers the cell
  return reel && row < reel->RowCount() ? std::pair(reel, RowOn(*reel, row)) : std::pair<ReelBase*, int>();
}

Vec2 ReelBoard::PlaceOf(int cell) const {
  auto [reel, row] = ReelAndRow(cell);
  return CenterOf(reel, row, Host());
}

Vec2 ReelBoard::MiddleOf(int cell) const {
  auto [reel, row] = OwnReelAndRow(cell);
  return CenterOf(reel, row, Host());
}

int ReelBoard::RowsOn(int reel) const {
  const ReelBase* one = reels->ReelAt(reel);
  return one ? one->RowCount() : config->RowsOn(reel);
}

// ---- symbols

std::vector<int> ReelBoard::Window() const {
  int rows = config->symbolsPerReel;  // in some features a reel has more rows
  for (int reel = 0; reel < reels->ReelsCount(); ++reel) rows = std::max(rows, RowsOn(reel));
  std::vector<int> window;
  for (int cell = 0; cell < config->reelsAmount * rows; ++cell) {
    auto [reel, row] = ReelAndRow(cell);
    const SlotIcon* symbol = reel ? reel->GetSymbolInfo(row) : nullptr;
    window.push_back(symbol ? symbol->Id : -1);
  }
  return window;
}

void ReelBoard::ShowWindow(std::vector<int> symbols, std::vector<std::string> texts) {
  texts.resize(symbols.size());
  for (size_t cell = 0; cell < symbols.size(); ++cell) {
    auto [reel, place] = OwnReelAndRow(static_cast<int>(cell));
    if (!reel) continue;  // a shorter reel has no such cell
    if (symbols[cell] < 0) {
      SymbolContainer* stays = reel->GetSymbolOnReel(place);
      if (stays && stays->Symbol()) {
        symbols[cell] = stays->Symbol()->Id;
        texts[cell] = stays->SymbolIconWithMeta()->SlotMeta;
      }
      continue;
    }
    // Once a tall symbol has been replaced, its lower cells have symbols of their own.
    int row = RowOn(*reel, place);
    const SlotIcon* head = reel->GetSymbolInfo(row);
    if (!head || static_cast<int>(head->Size) < 2) row = place;
    reel->UpdateSymbolData(row, symbols[cell], texts[cell]);
  }
  reels->ShowGiant();
  reels->SetFinalSymbols(symbols);  // if the next spin is refused, the reels stop on these again
  reels->SetSymbolMeta(texts);
}

// ---- wins

void ReelBoard::Animate(int cell, SlotWinLineAnimationType type, Decimal pays) const {
  if (auto [reel, row] = ReelAndRow(cell); reel)
    reel->ShowWinAnimationWithTwin(row, type, winColor, pays, true, pays > 0);
}

// Also stops the animations. A hidden one that went on would have each frame drawn anew while the game is at rest.
void ReelBoard::HideTwins() {
  for (int i = 0; i < reels->ReelsCount(); ++i) reels->ReelAt(i)->StopWinAnimationsWithTwin();
  if (ReelBase* giant = reels->Giant()) giant->StopWinAnimationsWithTwin();
  reels->HideTwins();
}

void ReelBoard::HideFrames() {
  for (int i = 0; i < reels->ReelsCount(); ++i)
    for (int row = 0; row < RowsOn(i); ++row) reels->ReelAt(i)->HideMaskAndFrameImmediately(row);
}

void ReelBoard::CalmSymbols() {
  for (int i = 0; i < reels->ReelsCount(); ++i)
    for (int row = 0; row < RowsOn(i); ++row) {
      reels->ReelAt(i)->StopTwinSymbolSpecialAnimation(row, SpecialAnimationData{});
      reels->ReelAt(i)->ApplyVisualEffectOnSymbol(row, false);
    }
  HideFrames();
}

}  // namespace slots
